/*
 * Shows an audio item as a list row whose leading button plays the file if there is one and
 * otherwise offers to record it. The script's line and the optional menu depend on what the item
 * already has. Recording and editing replace the row's own item, which makes the watcher consider
 * loading the sound again. They then emit the item if it has a file, so that a parent can update
 * its list. A script written from the row goes straight to saveAiAudio and leaves the row's item
 * as it was.
 */
import type { ActionSheetButton } from '@ionic/core';
import { Component, Event, type EventEmitter, h, Prop, Watch } from '@stencil/core';
import { aiAudioFirestoreConsoleLink, saveAiAudio } from '../../../../../global/ai-audio/ai-audio-docs';
import { recordAiVoice } from '../../../../../global/ai-audio/ai-audio-files';
import { AI_AUDIO_FOLDER, type AiAudioItem } from '../../../../../global/ai-audio/ai-audio-item';
import { storageFileConsoleUrl } from '../../../../../global/content-administration/console-links';
import { assetsBaseUrl, deployment } from '../../../../../global/deployment/deployment';
import { openInAppBrowser } from '../../../../../global/environment/environment';
import { showErrorToast } from '../../../../../global/toast/toast';
import { getLanguageEnglishName } from '../../../../../global/translations/languages';
import { translate } from '../../../../../global/translations/translate';
import { presentActionSheet } from '../../../../../global/ui/action-sheet';
import { confirmAction } from '../../../../../global/ui/alert';
import { askForText } from '../../../../../global/ui/ask-for-text';
import { deepEqual } from '../../../../../global/utils/records';
import { RowSound } from '../../kit/row-sound';
import { showEditAudioModal } from '../edit-audio-modal/show-edit-audio-modal';

const { cloudConsoleHost, assetsBucket, firebase } = deployment;
/**
 * Where the menu leads when an item has no file of its own to show.
 */
const FOLDER_LINK = `${cloudConsoleHost}/storage/browser/${assetsBucket}/${AI_AUDIO_FOLDER}?project=${firebase.projectId}`;

/** A row for one spoken file: plays it, shows its script, and offers to write the script and to have it spoken. */
@Component({ tag: 'gcs-ai-audio-item', styleUrl: 'gcs-ai-audio-item.css' })
export class GcsAiAudioItem {
  /** The row replaces it after an edit or a new recording. */
  @Prop({ mutable: true }) audioItem?: AiAudioItem;

  /** A button opens the row's menu, and a missing script can be written. */
  @Prop() showMenu = false;

  /** A chip with the language's code opens the menu. */
  @Prop() showLanguage = false;

  /** The item has a file, which a listing made before may lack. */
  @Event() fileStored!: EventEmitter<AiAudioItem>;

  private sound = new RowSound(this);

  /**
   * Stencil does not run a watcher for the first value, so the first sound is loaded here.
   */
  componentWillLoad() {
    this.updateAudioLink(this.audioItem);
  }

  /**
   * Without this a recording could go on playing after its row has left the page.
   */
  disconnectedCallback() {
    this.sound.pause();
  }

  /**
   * Loading is skipped in one case: a sound is playing and the new item equals the previous one.
   * If nothing plays, an equal item loads again, because the file behind an unchanged path may
   * have been replaced.
   */
  @Watch('audioItem')
  updateAudioLink(item?: AiAudioItem, previous?: AiAudioItem) {
    // An equal item may bring a new recording, but it is no reason to cut off the one that plays.
    if (!this.sound.isPlaying || !deepEqual(item, previous)) this.sound.load(assetsBaseUrl, item?.filepath);
  }

  private addScript = async () => {
    // Taken before the dialog opens, so the script goes to the item that was tapped even if the
    // row is given another one meanwhile.
    const item = this.audioItem;
    const script = await askForText(
      { header: 'Update Script?' },
      { placeholder: 'English Audio Script' },
      translate('SAVE'),
    );
    // A cancelled dialog and an empty text both save nothing.
    if (script) await saveAiAudio({ ...item, script });
  };

  private addVoice = async () => {
    const item = this.audioItem ?? {};
    // The question shows the script that would be spoken, so staff can check it before a recording
    // is made or replaced.
    const isWanted = await confirmAction({
      header: `Update ${getLanguageEnglishName(item.language ?? 'en') ?? item.language} audio?`,
      subHeader: `Script: ${item.script ?? ''}`,
      confirm: 'Generate',
    });
    if (!isWanted) return;
    if (!item.script) return showErrorToast('Write the script first.');
    const recorded = await recordAiVoice(item);
    if (!recorded) return;
    // Comes before the item is replaced: while a sound plays, the watcher ignores an equal item,
    // and a new recording under the same path can give just that.
    this.sound.pause();
    // Merges over the current item and not the one read at the start, so changes that arrived
    // during the recording survive.
    this.audioItem = { ...this.audioItem, ...recorded };
    this.fileStored.emit(this.audioItem);
  };

  /**
   * Takes over whatever the modal hands back, saved or not. An item without a file updates the row
   * but is not announced.
   */
  private edit = async () => {
    const edited = await showEditAudioModal(this.audioItem ?? {});
    if (!edited) return;
    this.audioItem = edited;
    if (edited.hasGcsFile) this.fileStored.emit(edited);
  };

  private openActionSheet = async () => {
    const item = this.audioItem ?? {};
    const fileLink = item.hasGcsFile && item.filepath ? storageFileConsoleUrl(item.filepath) : FOLDER_LINK;
    // Safari opens a tab only during the tap.
    const opening = (address: string) => ({ handler: () => void openInAppBrowser(address) });
    // Ways with data run after the sheet has closed, while links carry a handler that runs within
    // the tap. An item with neither script nor Firestore entry is offered the first two ways and
    // Cancel.
    const ways: [text: string, isOffered: unknown, way: ActionSheetButton][] = [
      ['Edit audio', true, { data: this.edit }],
      ['Go to GCStorage', true, opening(fileLink)],
      ['Regenerate Audio', item.script, { data: this.addVoice }],
      ['Go to Firestore Entry', item.hasFirestoreEntry && item.id, opening(aiAudioFirestoreConsoleLink(item))],
    ];
    const offered = ways.filter(([, isOffered]) => isOffered).map(([text, , way]) => ({ text, ...way }));
    const go = await presentActionSheet<() => unknown>({
      buttons: [...offered, { text: translate('CANCEL'), role: 'cancel' }],
    });
    // Links and Cancel carry no data, so there is nothing left to call for them.
    await go?.();
  };

  /**
   * A Firestore entry decides first, then the language, then the menu. With an entry, language
   * 'fr' and the script 'Bonjour', the line reads 'French: Bonjour', or just 'Bonjour' where the
   * chip already tells the language.
   */
  private renderScript({ hasFirestoreEntry, script, language = 'en' }: AiAudioItem) {
    if (hasFirestoreEntry) {
      // A translation's file has the name of the English one.
      const isNamed = language !== 'en' && !this.showLanguage;
      return <div class="kv-quiet">{isNamed ? `${getLanguageEnglishName(language)}: ${script ?? ''}` : script}</div>;
    }
    // A translation without an entry shows its language alone, since the row offers to write
    // English scripts and no others.
    if (language !== 'en') return <div class="kv-quiet language">{getLanguageEnglishName(language)}</div>;
    if (!this.showMenu) return <div class="missing">Missing script</div>;
    return (
      <button type="button" class="missing" onClick={this.addScript}>
        Missing script: Click to edit
      </button>
    );
  }

  render() {
    const item = this.audioItem ?? {};
    const { filename = '', hasGcsFile, language } = item;
    // Matters for an item with a file. Without one the button turns red, is labelled Generate and
    // starts a recording.
    const control = this.sound.isPlaying ? 'Pause' : 'Play';
    return (
      <ion-item>
        <ion-button
          slot="start"
          fill="clear"
          size="default"
          color={hasGcsFile ? 'primary' : 'danger'}
          aria-label={`${hasGcsFile ? control : 'Generate'} ${filename}`}
          onClick={hasGcsFile ? this.sound.toggle : this.addVoice}
        >
          <ion-icon
            slot="icon-only"
            name={hasGcsFile ? (this.sound.isPlaying ? 'pause' : 'play') : 'alert-circle'}
            aria-hidden="true"
          />
        </ion-button>
        <ion-label class="ion-text-wrap">
          {filename}
          <div>{this.renderScript(item)}</div>
        </ion-label>
        {this.sound.render()}
        {this.showLanguage && (
          <ion-button slot="end" class="chip" fill="outline" onClick={this.openActionSheet}>
            {language}
          </ion-button>
        )}
        {this.showMenu && (
          <ion-button slot="end" fill="clear" aria-label={`More for ${filename}`} onClick={this.openActionSheet}>
            <ion-icon slot="icon-only" name="ellipsis-vertical" aria-hidden="true" />
          </ion-button>
        )}
      </ion-item>
    );
  }
}
