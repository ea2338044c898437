/*
 * Drives AssessmentSetup through its steps with fake timers and mocked services. Each test starts
 * at the step it is about, so the countdown, the camera and the audio can be checked separately.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AssessmentSetup, type SetupStep } from './assessment-setup';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * By default the camera was granted before and nothing has to be waited for; a test overrides the
 * mock it needs.
 */
function setupAt(step: SetupStep) {
  const services = {
    wasCameraGranted: vi.fn(async () => true),
    startCamera: vi.fn(async () => {}),
    playAudio: vi.fn(),
    mustWait: vi.fn(() => false),
    changed: vi.fn(),
    begin: vi.fn(),
  };
  return { setup: new AssessmentSetup(step, services), ...services };
}

it('starts a camera that was allowed before without asking, once for two taps', async () => {
  const { setup, startCamera, playAudio } = setupAt('volume');
  // Both calls wait for wasCameraGranted at 'volume'. The first to resume changes the step, so the
  // other finds it changed and returns.
  await Promise.all([setup.nextSetupStep(), setup.nextSetupStep()]);
  expect(setup.currentStep).toBe('position-camera');
  expect(startCamera).toHaveBeenCalledOnce();
  expect(playAudio.mock.calls).toEqual([['fa-camera-setup-screen']]);
});

it('waits for the body however often NEXT is tapped', async () => {
  const { setup, begin } = setupAt('position-camera');
  // The first tap reaches 'walk-into-frame', which has no case in nextSetupStep, so the other two
  // do nothing.
  for (let tap = 0; tap < 3; tap++) await setup.nextSetupStep();
  vi.advanceTimersByTime(10_000);
  expect(setup.currentStep).toBe('walk-into-frame');
  expect(begin).not.toHaveBeenCalled();
});

it('gives three whole seconds, also to one who stood in the picture all along or comes back into it', async () => {
  const { setup, begin } = setupAt('position-camera');
  setup.setBodyInView(true);
  // These five seconds don't count, because no countdown runs before 'walk-into-frame'. After NEXT
  // it starts at 3, and two ticks leave 1.
  vi.advanceTimersByTime(5000);
  await setup.nextSetupStep();
  vi.advanceTimersByTime(2000);
  expect(setup.bodyInViewCountDown).toBe(1);

  setup.setBodyInView(false);
  vi.advanceTimersByTime(5000);
  setup.setBodyInView(true);
  // Coming back starts at 3 again: two ticks have passed by 2999 ms, and the third falls on 3000.
  vi.advanceTimersByTime(2999);
  expect(begin).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  setup.setBodyInView(false);
  setup.setBodyInView(true);
  vi.advanceTimersByTime(5000);
  expect(begin).toHaveBeenCalledOnce();
});

it('lets an instruction be spoken out before the run', () => {
  const { setup, begin, mustWait } = setupAt('walk-into-frame');
  mustWait.mockReturnValue(true);
  setup.setBodyInView(true);
  vi.advanceTimersByTime(6000);
  expect(begin).not.toHaveBeenCalled();
  mustWait.mockReturnValue(false);
  // The interval ended at zero, so no tick would ask again; the caller has to.
  setup.beginIfReady();
  expect(begin).toHaveBeenCalledOnce();
});

it('begins nothing without a camera, and starts it again', async () => {
  const { setup, startCamera, begin } = setupAt('walk-into-frame');
  setup.setBodyInView(true);
  vi.advanceTimersByTime(1000);
  setup.setBodyInView(false);
  setup.loseCamera();
  vi.advanceTimersByTime(5000);
  expect([setup.currentStep, begin.mock.calls.length]).toEqual(['video-error', 0]);
  await setup.nextSetupStep();
  expect([setup.currentStep, startCamera.mock.calls.length]).toEqual(['position-camera', 1]);
});

it('says and begins nothing after the page has left', async () => {
  const asking = setupAt('video-prompt');
  const answered = asking.setup.nextSetupStep();
  // The camera is already being started here, so what follows the await meets a stopped setup.
  asking.setup.stop();
  await answered;
  expect(asking.playAudio).not.toHaveBeenCalled();

  const counting = setupAt('walk-into-frame');
  counting.setup.setBodyInView(true);
  counting.setup.stop();
  vi.advanceTimersByTime(5000);
  expect(counting.begin).not.toHaveBeenCalled();
});
