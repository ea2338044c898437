/*
 * Edits one collection: its texts, type, release date, environments and customers, and the ordered
 * list of its items with their group headers. The record belongs to the ContentEditor, while
 * `rows` holds the list as it is shown. A change to the items goes through setRows, which shows
 * them and hands them to the editor; a record coming from the editor arrives in onChanged, which
 * rebuilds the rows when its items differ. A header without items exists in `rows` alone until an
 * item carries its key.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import {
  type CollectionDoc,
  type CollectionItem,
  collectionItemFields,
  LEGACY_COLLECTION_TYPES,
} from '../../../../../global/content-administration/collection-doc';
import { getCollectionDocBySlug } from '../../../../../global/content-administration/docs-by-type';
import { ENV_FLAG_BY_ENV } from '../../../../../global/content-administration/environments';
import { phraseStore, translate } from '../../../../../global/translations/translate';
import { askForText } from '../../../../../global/ui/ask-for-text';
import { deepEqual } from '../../../../../global/utils/records';
import {
  renderRemoveButton,
  renderReorderHandle,
  withItemMoved,
} from '../../../../shared/lists/reorder-list/reorder-list';
import {
  CustomerSection,
  type EnvironmentBox,
  EnvironmentSection,
  NameRows,
  ReleaseDateRow,
  renderDeleteUnpublishedSection,
} from '../../kit/base-form';
import { ContentEditor } from '../../kit/content-editor';
import { renderEditor } from '../../kit/editor-page';
import { renderTranslationsSection } from '../../kit/editor-parts';
import { FormSection, SelectField } from '../../kit/fields';
import { openEditor } from '../../kit/open-editor';
import { MemberList, renderMemberRow, renderSeriesImage } from '../collection-sections';
import { type CollectionRow, emptyHeadersOf, itemsOf, regrouped, rowsOf, withoutHeader } from './collection-rows';

/**
 * ENV_FLAG_BY_ENV leads from an environment to its flag, but a box takes the flag first, so the
 * pairs are turned round.
 */
const ENVIRONMENTS = Object.entries(ENV_FLAG_BY_ENV).map(([environment, flag]): EnvironmentBox => [flag, environment]);

/** Texts, the type and a drag are stored at once; everything else goes with the next of these, or with "Save". */
@Component({ tag: 'kv-edit-collection', styleUrl: '../collection-editor.css' })
export class KvEditCollection {
  @Element() el!: HTMLElement;

  /** A list's row, or a new record. */
  @Prop() collection?: CollectionDoc;

  /** From the address. */
  @Prop() slug?: string;

  /** The items, and the headers: also those that have none under them yet. */
  @State() rows: CollectionRow[] = [];

  private editor = new ContentEditor<CollectionDoc>(this, 'collections', {
    find: getCollectionDocBySlug,
    // Equal items leave the rows alone, so an empty header keeps its place while other fields
    // change. Otherwise empty headers move to the end: with X, a, Y on show and items a and b
    // under X coming in, the rows become X, a, b, Y.
    onChanged: ({ collectionItems = [] }) => {
      if (!deepEqual(collectionItems, itemsOf(this.rows)))
        this.rows = [...rowsOf(collectionItems), ...emptyHeadersOf(this.rows)];
    },
  });

  componentWillLoad() {
    this.editor.open({ record: this.collection, slug: this.slug });
  }

  disconnectedCallback() {
    this.editor.end();
  }

  /**
   * The rows are set before the editor gets the items, so that a call of onChanged finds them
   * equal and doesn't rebuild them.
   */
  private setRows(rows: CollectionRow[], madeFrom?: CollectionDoc) {
    this.rows = rows;
    this.editor.setTogether(collectionItemFields(itemsOf(rows)), madeFrom);
  }

  /**
   * Builds the rows from the items alone, so a header stays just where an item carries its key.
   */
  private setItems(items: CollectionItem[], madeFrom?: CollectionDoc) {
    this.setRows(rowsOf(items), madeFrom);
  }

  /**
   * Positions count headers as well as items. Regrouping comes before storing because the items
   * carry the keys: dragging header X above a first item without a key gives that item the key X.
   */
  private move = (from: number, to: number) => {
    this.setRows(regrouped(withItemMoved(this.rows, from, to)));
    void this.editor.save();
  };

  private pickItems = async () => {
    // Read before the wait: the editor may hold a changed record when the modal closes, and the
    // answer was made from this one.
    const collection = this.editor.doc;
    const picked = await openEditor<{ collection: CollectionDoc }>('kv-collection-add-content', { collection });
    if (picked) this.setItems(picked.collection.collectionItems ?? [], collection);
  };

  private addHeader = async () => {
    const question = { header: 'Add New Header', message: 'Use TRANSLATION_KEY' };
    const headerItem = await askForText(question, { placeholder: 'TRANSLATION_KEY' }, 'Create');
    // The editor isn't told, since no item stands under the header yet. Dragging one below it
    // stores the key.
    if (headerItem) this.rows = [...this.rows, { headerItem }];
  };

  private renderRow = (row: CollectionRow, position: number) => {
    if ('collectionItem' in row) {
      return renderMemberRow(row.collectionItem, () => this.setRows(this.rows.filter((_, at) => at !== position)));
    }
    const text = translate(row.headerItem);
    // Removal goes by key, not by position: with items under X, X and Y, removing Y puts the third
    // under X, while removing X leaves the first two without a key.
    return (
      <ion-item class="group-header">
        {renderRemoveButton(text, () => this.setItems(withoutHeader(itemsOf(this.rows), row.headerItem)))}
        <h3>{phraseStore.has(row.headerItem) ? text : [<span class="kv-form-error">Error</span>, ` ${text}`]}</h3>
        {renderReorderHandle(text)}
      </ion-item>
    );
  };

  render() {
    const { editor } = this;
    // Has to agree with the handlers below: fields that use `commit` are stored at once, those
    // that use `set` wait.
    const hint =
      'Texts, the type and a drag are stored at once. Everything else goes with the next of these, or with "Save".';
    return renderEditor(editor, { title: 'Collection Details', hint }, (doc) => [
      renderTranslationsSection(editor),
      renderSeriesImage(doc),
      <FormSection>
        <NameRows doc={doc} onChange={editor.commit} />
        <ReleaseDateRow doc={doc} onChange={editor.set} />
        <SelectField
          label="Collection Type (legacy)"
          value={doc.collectionType}
          options={Object.entries(LEGACY_COLLECTION_TYPES)}
          onChange={(collectionType) => editor.commit({ collectionType })}
        />
      </FormSection>,
      <EnvironmentSection doc={doc} boxes={ENVIRONMENTS} onChange={editor.set} />,
      <CustomerSection doc={doc} onChange={editor.set} />,
      renderDeleteUnpublishedSection(editor),
      <MemberList
        actions={{ 'Add Item': this.pickItems, 'Add Header': this.addHeader }}
        renderRows={() => this.rows.map(this.renderRow)}
        onMove={this.move}
      />,
    ]);
  }
}
