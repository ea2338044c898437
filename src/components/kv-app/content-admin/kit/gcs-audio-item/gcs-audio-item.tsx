import { Component, h, Prop, State, Watch } from '@stencil/core';
import { now } from '../../../../../global/clock/clock';
import { encodePath, storageFileConsoleUrl } from '../../../../../global/content-administration/console-links';
import { serviceAddresses } from '../../../../../global/deployment/deployment';
import { openInAppBrowser } from '../../../../../global/environment/environment';
import { showErrorToast } from '../../../../../global/toast/toast';
import { translate } from '../../../../../global/translations/translate';
import { presentActionSheet } from '../../../../../global/ui/action-sheet';

/** A row that plays one sound file of a storage bucket. */
@Component({ tag: 'gcs-audio-item', styleUrl: 'gcs-audio-item.css' })
export class GcsAudioItem {
  /** The bucket's name. */
  @Prop() gcsBucket?: string;

  /** The file's path inside the bucket. */
  @Prop() gcsAudioFilename?: string;

  /** The row's heading. */
  @Prop() audioTitle?: string;

  @State() publicUri?: string;

  @State() isPlaying = false;

  private audio?: HTMLAudioElement;

  componentWillLoad() {
    this.takeFile();
  }

  disconnectedCallback() {
    this.audio?.pause();
  }

  /** The time in the address gets past the caches: staff want to hear the file that they have just replaced. */
  @Watch('gcsBucket')
  @Watch('gcsAudioFilename')
  takeFile() {
    const { gcsBucket: bucket, gcsAudioFilename: path } = this;
    this.audio?.pause();
    this.isPlaying = false;
    this.publicUri =
      bucket && path ? `${serviceAddresses.storage}/${bucket}/${encodePath(path)}?cb=${now()}` : undefined;
  }

  private toggle = async () => {
    if (this.isPlaying) return this.audio?.pause();
    await this.audio?.play().catch((error: Error) => {
      this.isPlaying = false;
      // A pause while the file is still loading is no failure.
      if (error.name !== 'AbortError') void showErrorToast('This file could not be played.');
    });
  };

  private showMenu = async () => {
    const address = await presentActionSheet<string>({
      buttons: [
        { text: 'Go to GCStorage', data: storageFileConsoleUrl(this.gcsAudioFilename ?? '', this.gcsBucket) },
        { text: translate('CANCEL'), role: 'cancel' },
      ],
    });
    if (address) await openInAppBrowser(address);
  };

  render() {
    const { audioTitle = '', isPlaying, publicUri } = this;
    const control = isPlaying ? 'pause' : 'play';
    return (
      <ion-item>
        <ion-button
          slot="start"
          fill="clear"
          size="default"
          aria-label={`${isPlaying ? 'Pause' : 'Play'} ${audioTitle}`}
          disabled={!publicUri}
          onClick={this.toggle}
        >
          <ion-icon slot="icon-only" name={publicUri ? control : 'alert-circle'} aria-hidden="true" />
        </ion-button>
        <ion-label class="ion-text-wrap">
          {audioTitle}
          <div class="kv-quiet">{this.gcsAudioFilename}</div>
        </ion-label>
        {/* biome-ignore lint/a11y/useMediaCaption: a voice file has no text track */}
        <audio
          ref={(audio) => {
            // Kept after the row has gone, which pauses it.
            this.audio = audio ?? this.audio;
          }}
          hidden
          preload="none"
          src={publicUri}
          onPlay={() => (this.isPlaying = true)}
          onPause={() => (this.isPlaying = false)}
        />
        <ion-button
          slot="end"
          fill="clear"
          aria-label={`More for ${audioTitle}`}
          disabled={!publicUri}
          onClick={this.showMenu}
        >
          <ion-icon slot="icon-only" name="ellipsis-vertical" aria-hidden="true" />
        </ion-button>
      </ion-item>
    );
  }
}
