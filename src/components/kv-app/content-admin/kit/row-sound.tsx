import { forceUpdate, h } from '@stencil/core';
import { now } from '../../../../global/clock/clock';
import { encodePath } from '../../../../global/content-administration/console-links';
import { showErrorToast } from '../../../../global/toast/toast';

/** The stored file that a row plays. The row is drawn again whenever it starts or stops. */
export class RowSound {
  /** Nothing without a file. */
  address?: string;
  isPlaying = false;

  private audio?: HTMLAudioElement;
  private file: [bucketUrl: string, path?: string] = [''];

  constructor(private readonly row: object) {}

  /** The time in the address gets past the caches: a new recording has the path of the old one. */
  load(bucketUrl: string, path?: string) {
    this.pause();
    this.file = [bucketUrl, path];
    this.address = path ? `${bucketUrl}/${encodePath(path)}?cb=${now()}` : undefined;
  }

  pause() {
    this.audio?.pause();
    this.isPlaying = false;
  }

  toggle = async () => {
    if (this.isPlaying) return this.audio?.pause();
    await this.audio?.play().catch((error: Error) => {
      this.show(false);
      // A pause while the file is still loading is no failure.
      if (error.name !== 'AbortError') void showErrorToast('This file could not be played.');
    });
  };

  render() {
    return (
      // biome-ignore lint/a11y/useMediaCaption: a voice file has no text track
      <audio
        ref={(audio) => {
          // Kept after the row has gone, which pauses it.
          this.audio = audio ?? this.audio;
        }}
        hidden
        preload="none"
        src={this.address}
        onPlay={() => this.show(true)}
        onPause={() => this.show(false)}
        onEnded={this.loadAgain}
      />
    );
  }

  /** It may have been recorded anew while it played. */
  private loadAgain = () => {
    this.load(...this.file);
    this.show(false);
  };

  private show(isPlaying: boolean) {
    this.isPlaying = isPlaying;
    forceUpdate(this.row);
  }
}
