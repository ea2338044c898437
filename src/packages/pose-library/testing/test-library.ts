/*
 * Drives a pose library in tests without a camera or a model. A test hands over detections as if
 * they were frames, and the fake detector returns each one unchanged, so what is shown is what
 * gets detected. Showing something also advances the fake timers, so these have to be installed
 * first.
 */
import { afterEach, beforeEach, vi } from 'vitest';
import { type Detection, type PoseEventEmitter, type PoseImage, systemClock, VoDoveVezida } from '..';
import { body, type Posture } from './synthetic-body';

export function useFakeClock() {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });
}

export const waitSeconds = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

/** A library whose detector sees what the test shows it. */
export function testLibrary() {
  const detect = vi.fn(async (image: PoseImage) => image as Detection);
  const loadDetector = vi.fn(async () => ({ detect }));
  const sounds = { preload: vi.fn(), playAudioSequence: vi.fn(), stop: vi.fn() };
  const library = new VoDoveVezida({
    loadDetector,
    clock: systemClock,
    sounds,
    voice: { baseUrl: '/audio', voiceId: 'ada' },
  });

  async function show(...detections: Detection[]) {
    for (const detection of detections) {
      library.sendPoseFrame(detection as PoseImage);
      // Zero seconds still lets pending promises and due timers run, so the library can work on a
      // frame before the next one comes.
      await waitSeconds(0);
    }
  }
  const pose = (...postures: Posture[]) => show(...postures.map((posture) => body(posture)));
  const bendKnees = (...angles: Posture['knee'][]) => pose(...angles.map((knee) => ({ knee })));

  return { library, loadDetector, detect, sounds, show, pose, bendKnees };
}

/** A list that fills with the payloads of an event. */
export function record<Events, Name extends keyof Events>(events: PoseEventEmitter<Events>, name: Name) {
  const payloads: Events[Name][] = [];
  events.on(name, (payload) => payloads.push(payload));
  return payloads;
}
