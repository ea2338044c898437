import { Capacitor } from '@capacitor/core';
import { Haptics, ImpactStyle } from '@capacitor/haptics';
import { prefersReducedMotion } from './reduced-motion';

export { ImpactStyle as HapticImpactStyle, NotificationType as HapticNotificationType } from '@capacitor/haptics';

const COLORS = ['#60BAF8', '#FF8614', '#EF4852', '#8E25AA', '#FFD914', '#27E573'];

/** How many strips a window of this width takes. */
export function particleCount(windowWidth: number): number {
  if (windowWidth > 1080) return 400;
  if (windowWidth > 760) return 300;
  return windowWidth > 520 ? 200 : 50;
}

/** One falling strip. Lengths in pixels, angles in radians a frame. */
export class ConfettiParticle {
  color = '';
  diameter = 0;
  tilt = 0;
  tiltAngle = 0;
  tiltAngleIncrement = 0;
  waveAngle = 0;
  x = 0;
  y = 0;
  finished = false;
  private repeating = false;
  private readonly particleSpeed = 4;

  constructor(
    private readonly width: number,
    private readonly height: number,
    private readonly vibrate: () => void,
  ) {
    this.reset();
  }

  /** Somewhere within a screen's height above the top edge. */
  private reset() {
    this.color = COLORS[Math.floor(Math.random() * COLORS.length)];
    this.x = Math.random() * this.width;
    this.y = Math.random() * this.height - this.height;
    this.diameter = Math.random() * 6 + 4;
    this.tilt = 0;
    this.tiltAngle = 0;
    this.tiltAngleIncrement = Math.random() * 0.1 + 0.04;
  }

  /** Falls on by a frame. Below the bottom edge it starts again, as long as more are wanted. */
  update(moreAreWanted: boolean) {
    if (this.finished) return;
    const wasAbove = this.y < 0;
    this.waveAngle += this.tiltAngleIncrement;
    this.tiltAngle += this.tiltAngleIncrement;
    this.tilt = Math.sin(this.tiltAngle) * 12;
    this.x += Math.sin(this.waveAngle);
    this.y += (Math.cos(this.waveAngle) + this.diameter + this.particleSpeed) * 0.4;
    if (wasAbove && this.y > 0 && !this.repeating) this.vibrate();
    if (this.y <= this.height + 20) return;
    this.vibrate();
    if (moreAreWanted) {
      this.repeating = true;
      this.reset();
    } else {
      this.finished = true;
    }
  }

  draw(context: CanvasRenderingContext2D) {
    const lean = this.x + this.tilt;
    context.beginPath();
    context.lineWidth = this.diameter;
    context.strokeStyle = this.color;
    context.moveTo(lean + this.diameter / 2, this.y);
    context.lineTo(lean, this.y + this.tilt + this.diameter / 2);
    context.stroke();
  }
}

const vibrate = () => {
  if (Capacitor.isNativePlatform()) Haptics.impact({ style: ImpactStyle.Medium });
};

/**
 * Lets confetti fall over the whole window, and resolves when the last strip has. Without a time it falls for ever; the
 * page below stays usable.
 */
export function showConfetti(stopAfterMs?: number): Promise<null> {
  if (prefersReducedMotion()) return Promise.resolve(null);
  const canvas = document.createElement('canvas');
  canvas.id = 'particle-canvas';
  canvas.width = window.innerWidth;
  canvas.height = window.innerHeight;
  canvas.ariaHidden = 'true';
  canvas.style.cssText = 'z-index: 1; position: relative; pointer-events: none';
  document.body.append(canvas);
  const context = canvas.getContext('2d') as CanvasRenderingContext2D;
  const particles = Array.from(
    { length: particleCount(canvas.width) },
    () => new ConfettiParticle(canvas.width, canvas.height, vibrate),
  );
  const began = performance.now();

  return new Promise((resolve) => {
    const drawFrame = () => {
      const moreAreWanted = !stopAfterMs || performance.now() - began < stopAfterMs;
      context.clearRect(0, 0, canvas.width, canvas.height);
      for (const particle of particles) {
        particle.update(moreAreWanted);
        particle.draw(context);
      }
      if (particles.some(({ finished }) => !finished)) {
        requestAnimationFrame(drawFrame);
        return;
      }
      canvas.remove();
      resolve(null);
    };
    requestAnimationFrame(drawFrame);
  });
}
