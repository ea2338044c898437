import { platform } from '../global/environment/environment';
import { KavoraMobile } from '../global/native/kavora-mobile';

const isPhone = () => platform !== 'web';

/** The page's own cue player; the root renders it once. */
const cueAudio = () => document.querySelector('kv-audio');

/** Plays one sound, or several in a row, after those that already wait. Resolves at their end, never after a stop. */
export async function queueAndPlayAudio(urls: string | string[]): Promise<void> {
  console.debug('queue and play audio', urls);
  if (!isPhone()) await cueAudio()?.playAudio(urls);
  else await KavoraMobile.playAudio(Array.isArray(urls) ? { urls } : { url: urls });
}

export function pauseWorkoutAudio(): void {
  void (isPhone() ? KavoraMobile.pauseAudio() : cueAudio()?.pauseAudio());
}

export function resumeWorkoutAudio(): void {
  void (isPhone() ? KavoraMobile.resumeAudio() : cueAudio()?.resumeAudio());
}

/** Ends the current sound and forgets those that wait. */
export function stopWorkoutAudio(): void {
  if (isPhone()) {
    void KavoraMobile.stopAudio();
    return;
  }
  pauseWorkoutAudio();
  void cueAudio()?.clearAudio();
}
