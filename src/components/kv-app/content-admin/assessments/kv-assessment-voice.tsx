/*
 * Joins two sources into one row: the file's details, looked up once, and its script, listened to
 * live. Both reads start on connecting, with the slug and kind of that moment, and both end in
 * `showFile`, which merges whatever has arrived so far. Without a slug nothing is read and a hint
 * is shown.
 */
import { Component, h, Prop, State } from '@stencil/core';
import { listenAiAudio } from '../../../../global/ai-audio/ai-audio-docs';
import { withGcsFileInfo } from '../../../../global/ai-audio/ai-audio-files';
import type { AiAudioItem } from '../../../../global/ai-audio/ai-audio-item';
import { DEFAULT_AI_VOICE_ID } from '../../../../global/media/ai-audio-folder';
import { PageReads } from '../../../../global/pages/page-reads';

/**
 * The prefix and the slug make the filename: kind 'name' with the slug 'squat' gives
 * "fa-ex-name-squat.mp3".
 */
const VOICES = {
  welcome: { prefix: 'fa-welcome', useType: 'assessments' },
  name: { prefix: 'fa-ex-name', useType: 'assessment-exercises' },
  instructions: { prefix: 'fa-ex-instructions', useType: 'assessment-exercises' },
};

/** The row of one English recording that the player speaks, with its script and its file as far as they exist. */
@Component({ tag: 'kv-assessment-voice' })
export class KvAssessmentVoice {
  /** Which of the recordings it is. */
  @Prop() kind!: 'welcome' | 'name' | 'instructions';

  /** Of the assessment or the exercise. For another slug, give the element another `key`. */
  @Prop() slug?: string;

  @State() audioItem?: AiAudioItem;

  private reads = new PageReads(this);
  private file?: AiAudioItem;
  private script?: AiAudioItem;

  connectedCallback() {
    const { slug } = this;
    if (!slug) return;
    const { prefix, useType } = VOICES[this.kind];
    const item = { slug, filename: `${prefix}-${slug}.mp3`, useType, voiceId: DEFAULT_AI_VOICE_ID, language: 'en' };
    // Fills the row before either read answers, and gives a script that arrives first something to
    // be merged with.
    this.showFile(item);
    void this.reads.once('file', () => withGcsFileInfo(item), this.showFile);
    this.reads.live<AiAudioItem[]>(
      'script',
      (report) => listenAiAudio([['slug', '==', slug]], report),
      (scripts) => {
        // The query returns scripts by slug alone, so the filename picks the one of this kind. If
        // it is gone from a later report, the row loses its script as well.
        this.script = scripts.find(({ filename }) => filename === item.filename);
        this.showFile(this.file);
      },
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  private showFile = (file?: AiAudioItem) => {
    this.file = file;
    // Where both have a field, the script's value wins. A missing script spreads to nothing.
    this.audioItem = { ...file, ...this.script, hasFirestoreEntry: Boolean(this.script) };
  };

  render() {
    if (this.audioItem) {
      return (
        <gcs-ai-audio-item audioItem={this.audioItem} showMenu onFileStored={({ detail }) => this.showFile(detail)} />
      );
    }
    return (
      <ion-item>
        <ion-label>
          <div class="kv-quiet">Available once there is a slug.</div>
        </ion-label>
      </ion-item>
    );
  }
}
