/*
 * Lists the learning library with filters and a search, and brings its articles in line with the
 * blog while the page is open. The documents and the blog's posts are read independently, and
 * whichever arrives triggers the comparison, which does nothing until both are there. Each report
 * of the documents also rebuilds the rows, drops the search and lists the video folders again.
 * Writes made by the comparison come back as further reports, so the ids already sent are
 * remembered. Adding, editing and importing open in an editor modal, and the deploy button raises
 * the version of the chosen environment.
 */
import { Component, h, State } from '@stencil/core';
import { matchSubsequence } from '../../../../../global/catalogue/match-subsequence';
import { QUIETLY, settleWrite } from '../../../../../global/cloud/settle-write';
import { listStorageFolder } from '../../../../../global/cloud/storage-folder';
import { kvApi } from '../../../../../global/content/content-client';
import {
  listenFirestoreCollection,
  updateFirestoreDoc,
} from '../../../../../global/content-administration/content-docs';
import {
  nextVersion,
  readDataVersions,
  type Versions,
} from '../../../../../global/content-administration/data-versions';
import { type BlogPost, getAllWordPressPosts } from '../../../../../global/learning-library/blog';
import { articleChanges } from '../../../../../global/learning-library/blog-articles';
import type { LibraryDoc } from '../../../../../global/learning-library/library-doc';
import {
  filterLibraryRows,
  type LibraryFilters,
  toLibraryRows,
  videoFolderOf,
  videoPathOf,
  withLanguageHeadings,
} from '../../../../../global/learning-library/library-rows';
import { NUTRITION_DEFAULTS } from '../../../../../global/nutrition/nutrition';
import { PageReads } from '../../../../../global/pages/page-reads';
import { showErrorToast } from '../../../../../global/toast/toast';
import { getLanguageEnglishName, LANGUAGE_NAMES_EN } from '../../../../../global/translations/languages';
import { translate } from '../../../../../global/translations/translate';
import { presentActionSheet } from '../../../../../global/ui/action-sheet';
import { whileLoading } from '../../../../../global/ui/loading';
import { presentPopover } from '../../../../../global/ui/popover';
import { SelectField } from '../../../../shared/inputs/form/form';
import type { TypedSearch } from '../../../../shared/lists/search-list/kv-search-field/kv-search-field';
import { renderIconButton } from '../../../../shared/page-frames/back-header/back-header';
import { openEditor } from '../../kit/open-editor';
import { renderStaffList } from '../../kit/staff-list/staff-list';
import { alertDeployCurrent } from './deploy-library';
import { ROW_HEIGHT, renderLibraryRow } from './library-row';

const ENVIRONMENTS: [LibraryFilters['environment'], string][] = [
  ['all', 'All'],
  ['prod', 'Production'],
  ['beta', 'Beta'],
  ['alpha', 'Alpha'],
  ['dev', 'Dev'],
  ['kids', 'Kids'],
];
const MEDIA_TYPES: [LibraryFilters['mediaType'], string][] = [
  ['all', 'All'],
  ['article', 'Article'],
  ['video', 'Video'],
];
/**
 * "all" is no language code but the choice that stands for no filter, put in front of the real
 * ones.
 */
const LANGUAGES: [string, string][] = [['all', 'All'], ...Object.entries(LANGUAGE_NAMES_EN)];

const HELP = [
  "Create learningLibrary and learningLibrary collection data here. You'll have to name image and sound files accordingly and place them in the right folder on Google Cloud Storage. It's easy!",
  'Upload learning library card images at at gcs kavora-assets/images/learning-library/[language] with [slug].jpg as name',
  '[for future] Upload learning library videos at kavora-assets/learning-library/ with [slug].mp4 as name',
];

const showHelp = (event: MouseEvent) =>
  presentPopover('kv-popover', { kvPopoverOptions: HELP.map((message) => ({ message })) }, { event });

const openEditLearningLibrary = (learningLibrary: LibraryDoc) =>
  openEditor('kv-edit-learning-library', { learningLibrary });

/** Staff's list of nutrition videos and articles. While it is open it keeps the articles in step with the blog. */
@Component({
  tag: 'kv-learning-library-admin-page',
  styleUrls: ['../../kit/staff-list/staff-list.css', 'kv-learning-library-admin-page.css'],
})
export class KvLearningLibraryAdminPage {
  /** All rows. */
  @State() learningLibrary?: LibraryDoc[];

  @State() learningLibraryVersions?: Versions | null;

  /**
   * Starts with English alone, so the list isn't complete until staff choose "All" for the
   * language.
   */
  @State() fieldFilters: LibraryFilters = { environment: 'all', mediaType: 'all', language: 'en' };

  /** It holds until the filters or the rows change. */
  @State() search?: TypedSearch;

  /** The paths of the files in the videos' folders. */
  @State() videoFiles = new Set<string>();

  private reads = new PageReads(this);
  /**
   * By document id. An article's id is the number of its post written as a string, which is how
   * the two are matched.
   */
  private documents = new Map<string | undefined, LibraryDoc>();
  /**
   * Undefined until the posts have been read, unlike an empty list, which means that the blog has
   * none. The import relies on the difference.
   */
  private wordpressPosts?: BlogPost[];
  /**
   * Their write is under way, or was refused. The list hears of each write before the next has begun, and would send all
   * others again; a refused one is taken back, which would look like the next difference.
   */
  private sentArticles = new Set<string>();

  connectedCallback() {
    // The versions the app already holds, if any, are shown until those read just below replace
    // them.
    this.learningLibraryVersions = kvApi?.learningLibraryVersions;
    void this.reads.once(
      'versions',
      () => readDataVersions('learningLibrary'),
      (versions) => (this.learningLibraryVersions = versions),
    );
    void this.readPosts();
    this.reads.live<LibraryDoc[]>(
      'library',
      (report, failed) => listenFirestoreCollection('learningLibrary', report, failed),
      (documents) => {
        // Has to be replaced before syncArticles runs below, which compares the posts with this
        // map and would otherwise see the former documents.
        this.documents = new Map(documents.map((item) => [item.id, item]));
        this.learningLibrary = toLibraryRows(documents);
        this.search = undefined;
        this.listVideoFolders(documents);
        this.syncArticles();
      },
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  private readPosts() {
    return this.reads.once('posts', getAllWordPressPosts, (posts) => {
      this.wordpressPosts = posts;
      this.syncArticles();
    });
  }

  /** With every change of the documents: a video's file may be uploaded after them. */
  private listVideoFolders(documents: LibraryDoc[]) {
    const videos = documents.filter(({ mediaType }) => mediaType === 'video');
    // The set leaves one listing for each folder, however many videos share it: twenty videos in
    // two folders make two reads.
    for (const folder of new Set(videos.map(videoFolderOf))) {
      void this.reads.once(
        folder,
        () => listStorageFolder(folder),
        ({ items }) => {
          // Each folder answers on its own, so its paths are added to those of the others instead
          // of replacing them. The set is a new one because Stencil doesn't notice an addition to
          // the old.
          this.videoFiles = new Set([...this.videoFiles, ...items.map(({ fullPath }) => fullPath)]);
        },
      );
    }
  }

  private syncArticles() {
    for (const post of this.wordpressPosts ?? []) {
      const id = String(post.id);
      const article = this.documents.get(id);
      // A post without a document has not been imported and is passed over, as is an article whose
      // id is among those sent. Both yield an empty object, which the next line skips. Post 7 is
      // compared only if document "7" exists, and only the fields that differ are written.
      const changes = article && !this.sentArticles.has(id) ? articleChanges(post, article) : {};
      if (!Object.keys(changes).length) continue;
      // Marked before the write starts, since the list may report the change before the write is
      // confirmed.
      this.sentArticles.add(id);
      void settleWrite(updateFirestoreDoc('learningLibrary', id, changes), {
        ...QUIETLY,
        // Once written, the article may be sent again if its post changes later. Without this call
        // the id stays in the set for as long as this page exists, so a refused write isn't
        // repeated in a loop.
        onWritten: () => this.sentArticles.delete(id),
      });
    }
  }

  private updateFieldFilters(filters: Partial<LibraryFilters>) {
    // Only the filters given are replaced: choosing German passes the language alone and keeps the
    // environment and media type.
    this.fieldFilters = { ...this.fieldFilters, ...filters };
    this.search = undefined;
  }

  private openImportWordpressPosts = async () => {
    // The posts may still be on their way or may have failed to load when the page opened, so they
    // are read once more here. The check after it catches a second failure.
    if (!this.wordpressPosts) await whileLoading(() => this.readPosts());
    // The documents are needed as well: before they have come, every post would be marked as not
    // imported.
    if (!this.wordpressPosts || !this.learningLibrary) return showErrorToast('The posts could not be loaded.');
    const posts = this.wordpressPosts.map((post) => ({ ...post, imported: this.documents.has(String(post.id)) }));
    await openEditor('wordpress-posts', { posts });
  };

  /**
   * Each button carries the function to run as its data. It is called only after the sheet has
   * answered, and Cancel has none, so nothing follows.
   */
  private addNewContent = async () => {
    const add = await presentActionSheet<() => unknown>({
      buttons: [
        { text: 'Import Article From Wordpress', icon: 'logo-wordpress', data: this.openImportWordpressPosts },
        { text: 'New Video', icon: 'videocam', data: () => openEditLearningLibrary(NUTRITION_DEFAULTS) },
        { text: translate('CANCEL'), role: 'cancel' },
      ],
    });
    await add?.();
  };

  private renderItem(item: string | LibraryDoc) {
    // Strings are the headings that withLanguageHeadings puts between the rows. A code without an
    // English name is shown as it stands.
    if (typeof item === 'string') return <h2 class="language">{getLanguageEnglishName(item) ?? item}</h2>;
    // The second argument tells whether the video's expected path is among the files listed so
    // far; it turns true by itself when the listing of its folder arrives.
    return renderLibraryRow(item, this.videoFiles.has(videoPathOf(item)), () => openEditLearningLibrary(item));
  }

  private renderControls() {
    const { environment, mediaType, language } = this.fieldFilters;
    const isChosen = environment !== 'all';
    // The number that the button announces for the chosen environment. With "all" the button is
    // disabled and its label leaves the number out.
    const version = nextVersion(this.learningLibraryVersions, environment);
    return [
      <div key="filters" class="controls">
        <ion-button
          color={isChosen ? 'danger' : 'primary'}
          disabled={!isChosen}
          onClick={() => alertDeployCurrent(environment)}
        >
          {isChosen ? `Deploy ${environment} version ${version}` : 'Select Environment To Deploy Data'}
        </ion-button>
        <SelectField
          label="Environment"
          value={environment}
          options={ENVIRONMENTS}
          onChange={(value) => this.updateFieldFilters({ environment: value })}
        />
        <SelectField
          label="Media Type"
          value={mediaType}
          options={MEDIA_TYPES}
          onChange={(value) => this.updateFieldFilters({ mediaType: value })}
        />
        <SelectField
          label="Language"
          value={language}
          options={LANGUAGES}
          onChange={(value) => this.updateFieldFilters({ language: value })}
        />
      </div>,
      <kv-search-field key="search" placeholder="Search Content" onKvSearch={({ detail }) => (this.search = detail)} />,
    ];
  }

  render() {
    const { learningLibrary, search } = this;
    // Stays undefined until the first documents have come, and so do the results below, which
    // keeps "not loaded yet" apart from "nothing found".
    const rows = learningLibrary && filterLibraryRows(learningLibrary, this.fieldFilters);
    // The order matters: the filters narrow the rows, the search goes through what is left, and
    // the headings come last, because they are plain strings without the fields searched here.
    const found = rows && matchSubsequence(rows, ['name', 'description', 'content'], search?.key, search?.text);
    return renderStaffList({
      title: 'Learning Library Admin',
      backTo: '/data-admin',
      buttons: renderIconButton('help-circle-outline', 'Help', showHelp),
      reads: this.reads,
      onAdd: this.addNewContent,
      controls: this.renderControls(),
      items: found && withLanguageHeadings(found),
      renderItem: (item) => this.renderItem(item),
      rowHeight: ROW_HEIGHT,
    });
  }
}
