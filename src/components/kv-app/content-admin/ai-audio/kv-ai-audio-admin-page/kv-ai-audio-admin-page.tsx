/*
 * Lists audio items by pairing two sources: scripts from Firestore, kept by language, and the
 * files found in storage. Either source may arrive first, and the list stays undefined until both
 * the English scripts and the files are there. English scripts are listened to live, while another
 * language is read when it is chosen and again whenever the English ones change. Files recorded
 * through a row or the add button are noted locally, without a new listing. Chips and search clear
 * each other, so one of them narrows the list at a time.
 */
import { Component, h, State } from '@stencil/core';
import { getAiAudioTranslation, listenAiAudio } from '../../../../../global/ai-audio/ai-audio-docs';
import { listAiAudioFiles } from '../../../../../global/ai-audio/ai-audio-files';
import {
  AI_AUDIO_FOLDER,
  type AiAudioByPath,
  type AiAudioItem,
  pairAiAudio,
  parseAiAudioPath,
} from '../../../../../global/ai-audio/ai-audio-item';
import { matchSubsequence } from '../../../../../global/catalogue/match-subsequence';
import { DEFAULT_AI_VOICE_ID } from '../../../../../global/media/ai-audio-folder';
import { PageReads } from '../../../../../global/pages/page-reads';
import { LANGUAGE_NAMES_EN } from '../../../../../global/translations/languages';
import { SelectField } from '../../../../shared/inputs/form/form';
import type { TypedSearch } from '../../../../shared/lists/search-list/kv-search-field/kv-search-field';
import { renderStaffList } from '../../kit/staff-list/staff-list';
import { showEditAudioModal } from '../edit-audio-modal/show-edit-audio-modal';
import { chipsOf, filterByChips } from './audio-chips';

/** Every spoken file with its script. The search and the chips each narrow the whole list: the last one used decides. */
@Component({
  tag: 'kv-ai-audio-admin-page',
  styleUrls: ['../../kit/staff-list/staff-list.css', 'kv-ai-audio-admin-page.css'],
})
export class KvAiAudioAdminPage {
  /** Scripts and files, paired. */
  @State() audioList?: AiAudioItem[];

  /**
   * May hold a language that no listed item has yet, so rendering narrows it to the chips that
   * exist.
   */
  @State() selectedChips: string[] = [];

  /** The language whose scripts were added last. */
  @State() filterLanguage = 'en';

  @State() search?: TypedSearch;

  private reads = new PageReads(this);
  /**
   * Keyed by the file's full path, and undefined until the first listing has arrived. It is not
   * state, so a change shows up after pairing.
   */
  private files?: AiAudioByPath;
  /** By language. */
  private scripts: Record<string, AiAudioItem[]> = {};

  connectedCallback() {
    this.listFiles();
    this.reads.live<AiAudioItem[]>(
      'scripts',
      (report, failed) => listenAiAudio([], (rows, error) => (error ? failed(error) : report(rows))),
      (rows) => {
        // Pairing comes before the translations are read, so the English rows need not wait for
        // them. The translations follow because they are looked up by the ids of these rows.
        this.scripts.en = rows;
        this.pair();
        this.readTranslations();
      },
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  private listFiles() {
    void this.reads.once(
      'files',
      () => listAiAudioFiles(AI_AUDIO_FOLDER),
      (files) => {
        this.files = files;
        this.pair();
      },
    );
  }

  /** Half of the two would offer to write scripts that exist, or to record over files that do. */
  private pair() {
    // Takes in all languages read so far, so the scripts of a language chosen earlier stay in the
    // list after switching to another.
    if (this.files && this.scripts.en) this.audioList = pairAiAudio(Object.values(this.scripts).flat(), this.files);
  }

  private readTranslations() {
    // Fixed here, so that an answer arriving after the filter has moved on is still stored under
    // its own language.
    const language = this.filterLanguage;
    if (language === 'en') return;
    // Catches each failure by itself: a translation that can't be read becomes undefined and the
    // others still arrive.
    const read = ({ id = '' }: AiAudioItem) => getAiAudioTranslation(id, language).catch(console.error);
    void this.reads.once(
      language,
      () => Promise.all((this.scripts.en ?? []).map(read)),
      (translations) => {
        // Drops missing translations and those without an id. If three are read and one of them
        // fails, two are stored.
        this.scripts[language] = translations.flatMap((item) => (item?.id ? item : []));
        this.pair();
      },
    );
  }

  /** The page takes note of what is recorded in its rows. */
  private noteFile({ filepath, hasGcsFile }: AiAudioItem = {}) {
    // Nothing to note without a listing, a path or a file, nor for a path already known. A closed
    // dialog without an answer ends here too, through the empty default.
    if (!this.files || !filepath || !hasGcsFile || filepath in this.files) return;
    // For 'a/b/intro.mp3' this gives 'intro.mp3'. Without a slash the index is -1 and the slice
    // starts at 0, which keeps the whole path.
    const name = filepath.slice(filepath.lastIndexOf('/') + 1);
    // Adds to the listing in place, which renders nothing by itself; the pairing that follows
    // assigns the new list.
    this.files[filepath] = { ...parseAiAudioPath({ fullPath: filepath, name }), hasGcsFile };
    this.pair();
  }

  private changeLanguage = (language: string) => {
    this.filterLanguage = language;
    // Choosing a language replaces whatever chips were selected and drops the search.
    this.selectChips([language]);
    // An English script's dialog may have recorded all its translations.
    this.listFiles();
    this.readTranslations();
  };

  private selectChips(chips: string[]) {
    this.selectedChips = chips;
    this.search = undefined;
  }

  private toggleChip(chip: string) {
    const others = this.selectedChips.filter((selected) => selected !== chip);
    // A shorter list means that the chip was selected and is now removed. From 'en' and 'fr',
    // tapping 'fr' leaves 'en', while tapping 'de' keeps the length at two and so appends it.
    this.selectChips(others.length < this.selectedChips.length ? others : [...others, chip]);
  }

  private searchFor(search: TypedSearch) {
    // The counterpart of selectChips: a search gives up the chips.
    this.selectedChips = [];
    this.search = search;
  }

  private addNewContent = async () =>
    this.noteFile(await showEditAudioModal({ voiceId: DEFAULT_AI_VOICE_ID, language: 'en' }));

  /**
   * The first strip toggles any chip there is; the second repeats the selected ones, where a tap
   * removes them.
   */
  private renderChips(chips: string[], selectedChips: string[]) {
    return [
      <div key="all" class="chips">
        {chips.map((chip) => (
          <ion-button
            key={chip}
            size="small"
            fill={selectedChips.includes(chip) ? 'solid' : 'outline'}
            onClick={() => this.toggleChip(chip)}
          >
            {chip}
          </ion-button>
        ))}
      </div>,
      selectedChips.length > 0 && (
        <div key="selected" class="chips">
          {selectedChips.map((chip) => (
            <ion-button
              key={chip}
              size="small"
              aria-label={`Remove filter ${chip}`}
              onClick={() => this.toggleChip(chip)}
            >
              {chip}
              <ion-icon slot="end" name="close" aria-hidden="true" />
            </ion-button>
          ))}
        </div>
      ),
    ];
  }

  render() {
    const { audioList, search } = this;
    const chips = chipsOf(audioList ?? []);
    // A language that was chosen may have nothing, or nothing yet.
    const selectedChips = this.selectedChips.filter((chip) => chips.includes(chip));
    // Stays undefined while the list is missing, so the staff list can tell that from an empty
    // one.
    const chosen = audioList && filterByChips(audioList, selectedChips);
    return renderStaffList({
      title: 'AI Audio Admin',
      backTo: '/settings',
      reads: this.reads,
      onAdd: this.addNewContent,
      controls: [
        <div key="search" class="controls">
          <SelectField
            label="Filter Language"
            value={this.filterLanguage}
            options={Object.entries(LANGUAGE_NAMES_EN)}
            onChange={this.changeLanguage}
          />
          <kv-search-field
            placeholder="Search AI Audio"
            value={search?.text}
            onKvSearch={({ detail }) => this.searchFor(detail)}
          />
        </div>,
        this.renderChips(chips, selectedChips),
      ],
      items: chosen && matchSubsequence(chosen, ['filename', 'slug', 'script'], search?.key, search?.text),
      renderItem: (item) => (
        <gcs-ai-audio-item
          key={item.filepath}
          audioItem={item}
          showMenu
          onFileStored={({ detail }) => this.noteFile(detail)}
        />
      ),
    });
  }
}
