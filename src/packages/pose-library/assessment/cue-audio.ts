export interface SoundPlayer {
  /** Fetches the files, so that each can start on its second. */
  preload(urls: string[]): void;
  /** Plays the files one after the other, over whatever still sounds. */
  playAudioSequence(urls: string[]): void;
  /** Silences everything, and what would have followed it. */
  stop(): void;
}

/** Plays cues through audio elements, one for each file. */
export class CueAudio implements SoundPlayer {
  private readonly elements = new Map<string, HTMLAudioElement>();

  constructor(private readonly createAudio = (url: string) => new Audio(url)) {}

  /** Always new elements: one that failed to load for an earlier run would stay mute. */
  preload(urls: string[]) {
    for (const url of new Set(urls)) {
      const audio = this.createAudio(url);
      audio.preload = 'auto';
      this.elements.set(url, audio);
    }
  }

  playAudioSequence([url, ...rest]: string[]) {
    if (!url) return;
    const audio = this.elements.get(url);
    if (!audio) {
      console.error(`Audio file ${url} is not preloaded`);
      return;
    }
    const onEnded = () =>
      rest.length ? this.playAudioSequence(rest) : console.debug('All audio files have been played');
    audio.onended = onEnded;
    audio.currentTime = 0;
    audio.play().catch((error: unknown) => {
      // Stopping a file that was about to start refuses its `play` too, which is no failure.
      if (audio.onended === onEnded) console.error(`Failed to play audio: ${url}`, error);
    });
  }

  stop() {
    for (const audio of this.elements.values()) {
      audio.onended = null;
      audio.pause();
    }
  }
}
