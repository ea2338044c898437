/*
 * Lists the stored UI texts and, above them, the keys of the source that have no stored text yet.
 * Two reads fill the state: the key index comes once, the texts come through a listener, and
 * either may arrive first or fail by itself. Each render narrows the texts by environment,
 * customer and search hits. Editing a row, beginning a missing key and adding a text all open the
 * same editor, which tells the cases apart by the fields it is handed.
 */
import { Component, h, State } from '@stencil/core';
import {
  type CustomerFilter,
  DEFAULT_CUSTOMER,
  type EnvironmentFilter,
} from '../../../../global/content-administration/environments';
import { matchesAdminListFilter } from '../../../../global/content-administration/list-filter';
import { PageReads } from '../../../../global/pages/page-reads';
import { copyToClipboard } from '../../../../global/share/copy-to-clipboard';
import { presentPopover } from '../../../../global/ui/popover';
import { fetchTranslationKeyIndex } from '../../../../global/ui-texts/translation-key-index';
import {
  listenUiTranslationDocs,
  type UiTranslationDoc,
  type UiTranslationRow,
} from '../../../../global/ui-texts/ui-translation-doc';
import { renderAddFab } from '../../../shared/lists/add-fab';
import { renderIconButton } from '../../../shared/page-frames/back-header/back-header';
import { editorPath, openEditor } from '../../content-admin/kit/open-editor';
import { renderStaffHeader } from '../../content-admin/kit/staff-header';
import { openTranslationEditor } from '../../content-admin/translations/open-translation-editor';

/**
 * Kept outside the class so that each render hands the searchbar the same array, not a new one.
 */
const SEARCH_KEYS = ['translation', 'id'];

/** Pixels, as in the styles. */
const ROW_HEIGHT = 108;

/**
 * The click event goes along so that the popover can stand at the button that was tapped.
 */
const showHelp = (event: MouseEvent) =>
  presentPopover('kv-translation-key-help', {}, { event, cssClass: 'kv-key-help' });

/**
 * Takes a whole row, an object with only an id, or a new record without one; the address is then
 * made from an undefined id.
 */
const openUiTranslationModal = (uiTranslation: UiTranslationDoc) =>
  openEditor('kv-edit-ui-translation', { uiTranslation }, { address: editorPath('uiTranslations', uiTranslation.id) });

/**
 * The icon is hidden from screen readers, so the label is the only name the button has.
 */
const renderButton = (icon: string, label: string, onClick: () => unknown) => (
  <ion-button fill="clear" aria-label={label} onClick={onClick}>
    <ion-icon slot="icon-only" name={icon} aria-hidden="true" />
  </ion-button>
);

const renderCopyButton = (key: string) =>
  renderButton('copy', `Copy ${key}`, () => copyToClipboard({ text: key, successMessage: `Copied ${key}` }));

/**
 * The object holds nothing but the id. The editor counts its fields, and for a single one looks
 * the key up again instead of opening the object as a record.
 */
const renderKeyToTranslate = (key: string) => (
  <div key={key} class="row">
    <div class="text">
      <span>{key}</span>
    </div>
    {renderCopyButton(key)}
    {renderButton('create', `Edit ${key}`, () => openUiTranslationModal({ id: key }))}
  </div>
);

/** The UI texts, to edit and deploy, held against the keys that the source uses. */
@Component({ tag: 'kv-ui-translation-admin-page', styleUrl: 'kv-ui-translation-admin-page.css' })
export class KvUiTranslationAdminPage {
  /**
   * Undefined until the listener first delivers; an empty array means that there are no texts.
   * Loading and failure are told from "No texts found" by this difference.
   */
  @State() uiTranslations?: UiTranslationRow[];
  @State() searchHits: UiTranslationRow[] = [];
  @State() selectedEnvironment: EnvironmentFilter = 'alpha';
  @State() selectedCustomer: CustomerFilter = DEFAULT_CUSTOMER;

  /** The files that use each key of the source. */
  @State() appTranslateKey?: Map<string, string[]>;

  /**
   * Reads go by name: 'index' and 'texts' here must be the names that hasFailed is asked for
   * below.
   */
  private reads = new PageReads(this);

  /**
   * Runs each time the element is attached, as the counterpart of disconnectedCallback, which ends
   * the reads.
   */
  connectedCallback() {
    void this.reads.once('index', fetchTranslationKeyIndex, ({ items }) => {
      // Assigned as a new Map because Stencil renders again on assignment, not when a Map is
      // changed in place.
      this.appTranslateKey = new Map(items.map(({ key, files }) => [key, files]));
    });
    this.reads.live('texts', listenUiTranslationDocs, (rows) => {
      this.uiTranslations = rows;
      // Set together with the rows, so the hits belong to the same delivery until the searchbar
      // reports again.
      this.searchHits = rows;
    });
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /**
   * Two fields and no id: the editor opens this as a new record without a lookup. The customer is
   * the one selected at the moment of the tap.
   */
  private addText = () => openUiTranslationModal({ customKeys: [this.selectedCustomer], dataType: 'uiTranslations' });

  /**
   * Takes the stored ids away from the keys of the source: with A, B and C in the source and A and
   * C stored, B is listed. The filters play no part, so a text hidden by environment, customer or
   * search doesn't make its key count as missing.
   */
  private renderKeysToTranslate() {
    if (this.reads.hasFailed('index')) {
      return <kv-load-failed labelText="The keys of the source could not be loaded" onRetry={this.reads.retry} />;
    }
    // Both reads must have answered; without the stored texts every key would seem to be missing.
    if (!this.uiTranslations || !this.appTranslateKey) return;
    const stored = new Set(this.uiTranslations.map(({ id }) => id));
    const missing = [...this.appTranslateKey.keys()].filter((key) => !stored.has(key));
    if (!missing.length) return;
    return (
      <section key="missing" class="rows">
        <h2>keys to translate</h2>
        {missing.map(renderKeyToTranslate)}
      </section>
    );
  }

  /**
   * The source mark waits for the index. Before that, a lookup without files would show each key
   * as not detected, which is only true to say once the index is there.
   */
  private renderText(text: UiTranslationRow) {
    const { id, dataType } = text;
    return (
      <div class="row">
        <div class="text">
          <strong title={text.translation}>{text.translation}</strong>
          <span class="kv-quiet">{id}</span>
          <env-chips baseItem={text} />
        </div>
        {this.appTranslateKey && <kv-source-mark textKey={id} files={this.appTranslateKey.get(id)} />}
        {renderCopyButton(id)}
        {renderButton('language', `Translations of ${id}`, () => openTranslationEditor({ dataType, docId: id }))}
        {renderButton('create', `Edit ${id}`, () => openUiTranslationModal(text))}
      </div>
    );
  }

  /** A listener that fails later leaves its last rows. */
  private renderTexts(texts: UiTranslationRow[]) {
    if (!this.uiTranslations) {
      return this.reads.hasFailed('texts') ? <kv-load-failed onRetry={this.reads.retry} /> : <kv-loading-items />;
    }
    // Reached with loaded texts only, so either none are stored or the filters leave none.
    if (!texts.length)
      return <kv-zero-state labelText="No texts found" labelSubtext="Try another environment, customer or search." />;
    // The arrow function keeps `this`, which renderText needs for the key index.
    return (
      <kv-virtual-scroll items={texts} approxItemHeight={ROW_HEIGHT} renderItem={(text) => this.renderText(text)} />
    );
  }

  render() {
    const { uiTranslations, searchHits, selectedEnvironment, selectedCustomer } = this;
    // One filtered list serves both the count in the searchbar and the rows, so the two agree.
    // Before the first delivery it is empty and the count is 0.
    const texts = (uiTranslations ?? []).filter((text) =>
      matchesAdminListFilter(text, searchHits, selectedEnvironment, selectedCustomer),
    );
    // The searchbar searches all texts, not the filtered ones, so a change of environment or
    // customer works on the same hits without a new search.
    return [
      renderStaffHeader('UI Translation Admin', '/settings', renderIconButton('help-circle-outline', 'Help', showHelp)),
      <ion-content>
        <div class="kv-staff-list">
          <kv-firestore-data-deployment
            dataType="uiTranslations"
            deploymentDataForValidation={uiTranslations}
            onEnvironmentChanged={({ detail }) => (this.selectedEnvironment = detail)}
            onCustomerChanged={({ detail }) => (this.selectedCustomer = detail)}
          />
          <kv-searchbar
            list={uiTranslations}
            searchKeys={SEARCH_KEYS}
            debounce={0}
            resultsCount={texts.length}
            onFilteredListChanged={({ detail }) => (this.searchHits = detail as UiTranslationRow[])}
          />
          {this.renderKeysToTranslate()}
          <section key="stored" class="rows">
            <h2>firestore translations</h2>
            {this.renderTexts(texts)}
          </section>
        </div>
        {renderAddFab('Add', this.addText)}
      </ion-content>,
    ];
  }
}
