/*
 * Draws a list row that plays and pauses one stored sound and offers a menu leading to that file
 * in the storage console. The two props that name the file go through `takeFile` into one
 * `RowSound`, which is created with the component itself. `render` reads the playing state and the
 * address back from it, and both buttons stay disabled while it has no address.
 */
import { Component, h, Prop, Watch } from '@stencil/core';
import { storageFileConsoleUrl } from '../../../../../global/content-administration/console-links';
import { serviceAddresses } from '../../../../../global/deployment/deployment';
import { openInAppBrowser } from '../../../../../global/environment/environment';
import { translate } from '../../../../../global/translations/translate';
import { presentActionSheet } from '../../../../../global/ui/action-sheet';
import { RowSound } from '../row-sound';

/** A row that plays one sound file of a storage bucket. */
@Component({ tag: 'gcs-audio-item', styleUrl: 'gcs-audio-item.css' })
export class GcsAudioItem {
  /** The bucket's name. */
  @Prop() gcsBucket?: string;

  /** The file's path inside the bucket. */
  @Prop() gcsAudioFilename?: string;

  /** The row's heading. */
  @Prop() audioTitle?: string;

  private sound = new RowSound(this);

  componentWillLoad() {
    // Stencil doesn't call watchers for the values a component starts with, so the first file is
    // loaded here.
    this.takeFile();
  }

  disconnectedCallback() {
    this.sound.pause();
  }

  @Watch('gcsBucket')
  @Watch('gcsAudioFilename')
  takeFile() {
    const { gcsBucket: bucket, gcsAudioFilename: path } = this;
    // Without a bucket the second argument is empty too, even if a path is known, so the word
    // "undefined" in the first never gets paired with a file.
    this.sound.load(`${serviceAddresses.storage}/${bucket}`, bucket && path);
  }

  private showMenu = async () => {
    // Worked out before the sheet opens, so the handler can open it within the tap, and for the
    // file shown when the menu was called.
    const address = storageFileConsoleUrl(this.gcsAudioFilename ?? '', this.gcsBucket);
    await presentActionSheet({
      buttons: [
        // Safari opens a tab only during the tap.
        { text: 'Go to GCStorage', handler: () => void openInAppBrowser(address) },
        { text: translate('CANCEL'), role: 'cancel' },
      ],
    });
  };

  render() {
    const { audioTitle = '', sound } = this;
    const { isPlaying, address: publicUri } = sound;
    const control = isPlaying ? 'pause' : 'play';
    return (
      <ion-item>
        <ion-button
          slot="start"
          fill="clear"
          size="default"
          aria-label={`${isPlaying ? 'Pause' : 'Play'} ${audioTitle}`}
          disabled={!publicUri}
          onClick={sound.toggle}
        >
          <ion-icon slot="icon-only" name={publicUri ? control : 'alert-circle'} aria-hidden="true" />
        </ion-button>
        <ion-label class="ion-text-wrap">
          {audioTitle}
          <div class="kv-quiet">{this.gcsAudioFilename}</div>
        </ion-label>
        {sound.render()}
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
