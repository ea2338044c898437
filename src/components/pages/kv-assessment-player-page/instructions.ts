/*
 * Queues spoken instructions and keeps a set of those not yet finished, from which isPlayingAudio
 * is derived. The callback reports each change to that set.
 */
import { queueAndPlayAudio, stopWorkoutAudio } from '../../../actions/workout-player-audio';
import { kvApi } from '../../../global/content/content-client';
import { AI_AUDIO_BASE_URL, DEFAULT_AI_VOICE_ID } from '../../../global/media/ai-audio-folder';

export const welcomeAudio = (assessmentSlug: string) => `${assessmentSlug}/fa-welcome-${assessmentSlug}`;

/** Speaks the setup's instructions one after the other, and knows whether any still sounds. */
export class Instructions {
  private unfinished = new Set<object>();

  constructor(private readonly changed: () => void) {}

  get isPlayingAudio() {
    return this.unfinished.size > 0;
  }

  playAudio = async (path: string) => {
    // A fresh object for each call, so the same path queued twice counts as two.
    const turn = {};
    this.unfinished.add(turn);
    this.changed();
    const url = `${AI_AUDIO_BASE_URL}/${kvApi.language}/${DEFAULT_AI_VOICE_ID}/assessments/${path}.mp3`;
    await queueAndPlayAudio(url).catch((error) => console.error('instruction not played', error));
    // After stopAudio the turn is already gone, so a late ending reports nothing more.
    if (this.unfinished.delete(turn)) this.changed();
  };

  stopAudio = () => {
    if (!this.isPlayingAudio) return;
    stopWorkoutAudio();
    this.unfinished.clear();
    this.changed();
  };
}
