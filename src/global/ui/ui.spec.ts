/*
 * Checks the numbers behind the picture header and the confetti by calling their code directly,
 * frame by frame where something moves.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { ConfettiParticle, particleCount } from './confetti';
import { headerMotion } from './scroll-away-header';

// Vitest lifts this above the imports, so whatever loads the haptics plugin gets these empty
// objects.
vi.mock('@capacitor/haptics', () => ({ Haptics: {}, ImpactStyle: {}, NotificationType: {} }));

describe('a picture header under a toolbar of 44 pixels', () => {
  // The header is gone after 236 - 44 = 192 pixels. Halfway, at 96, it has shifted by 48 and its
  // opacity is 1 - 96 / 192 = 0.5.
  it.each([
    [-75, { shift: 0, scale: 1.5, opacity: 1 }],
    [0, { shift: 0, scale: 1, opacity: 1, showToolbar: false }],
    [96, { shift: 48, scale: 1, opacity: 0.5, showToolbar: false }],
    [192, { shift: 96, scale: 1, opacity: 0, showToolbar: true }],
    [900, { shift: 96, scale: 1, opacity: 0, showToolbar: true }],
  ])('scrolled by %d', (scrollTop, motion) => {
    expect(headerMotion(scrollTop, 44)).toEqual(motion);
  });
});

describe('confetti', () => {
  afterEach(() => void vi.restoreAllMocks());

  it('comes in the amount that fits the window', () => {
    expect([520, 521, 761, 1081].map(particleCount)).toEqual([50, 200, 300, 400]);
  });

  it('falls once, taps on the way in and out, and ends', () => {
    vi.spyOn(Math, 'random').mockReturnValue(0.5);
    const vibrate = vi.fn();
    const particle = new ConfettiParticle(400, 800, vibrate);
    expect(particle.y).toBe(-400);
    // The limit turns a strip that never ends into a failed expectation instead of an endless
    // loop.
    for (let frame = 0; frame < 1000 && !particle.finished; frame++) particle.update(false);
    expect(particle.finished).toBe(true);
    expect(vibrate).toHaveBeenCalledTimes(2);
  });
});
