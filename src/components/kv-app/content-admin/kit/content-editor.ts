import { forceUpdate } from '@stencil/core';
import { DocumentEdit, type DocumentEditOptions } from '../../../../global/cloud/document-edit';
import {
  ADMIN_DATA_TYPES,
  type AdminDataTypeName,
  adminListPath,
} from '../../../../global/content-administration/admin-data-types';
import { isSlugTaken } from '../../../../global/content-administration/slugs';
import { PageReads } from '../../../../global/pages/page-reads';
import { goTo } from '../../../../global/routing/go-to';
import { showErrorToast } from '../../../../global/toast/toast';
import { askBeforeDiscarding, keepTyping } from '../../../../global/ui/ask-before-discarding';
import { closeModal } from '../../../../global/ui/modals';
import { submitting } from '../../../shared/inputs/form/form';
import { followSlug, onAddressBack } from './open-editor';

interface EditorPage {
  el: HTMLElement;
}

interface EditorOptions<Doc> extends Pick<DocumentEditOptions<Doc>, 'idField' | 'shown' | 'create'> {
  /** Finds the document that an address names. Where there is none, the editor begins an empty one. */
  find?: (slug: string) => Promise<Doc | undefined>;
  /** The document is there, or has changed here or elsewhere. */
  onChanged?: (doc: Readonly<Doc>) => void;
}

interface EditorSource<Doc> {
  /** A list's row or a new record. The editor works on a copy. */
  record?: Doc;
  /** From the address, where there is no record. */
  slug?: string;
}

const SLUG_TAKEN = 'Please use a unique slug, or unpublish from alpha, beta, prod, etc, not saving';

/** The lists in content documents whose order means nothing, so that two people can change each at once. */
const SETS = [
  'customKeys',
  'active',
  'goals',
  'equipmentTypes',
  'avoidanceAreas',
  'careAreas',
  'bodyParts',
  'careArea',
  'bodyPart',
  'stance',
  'aliases',
  'links',
];

/**
 * What a staff member's page does around a `DocumentEdit`, from opening to closing: it finds the document, saves, says so
 * when that fails, closes, and keeps the address bar. Every change draws the page again.
 */
export class ContentEditor<Doc extends object> {
  /** A field holds an edit that it reports when it is left. */
  isBeingTyped = false;
  /** "Save" waits for the cloud. */
  isSaving = false;
  /** From the tap on: the page itself stays a moment longer. */
  isClosed = false;

  readonly reads: PageReads;
  readonly listPath: string;

  private edit?: DocumentEdit<Doc>;
  private openedSlug?: string;
  /** The one that the address bar may name: a former one as long as it names a page over the editor. */
  private shownSlug?: string;
  private stopListening?: () => void;
  private stopFollowing?: () => void;

  constructor(
    private readonly page: EditorPage,
    /** The name of the document's collection. */
    readonly dataType: string,
    private readonly options: EditorOptions<Doc> = {},
  ) {
    this.reads = new PageReads(page);
    this.listPath = dataType in ADMIN_DATA_TYPES ? adminListPath(dataType as AdminDataTypeName) : '/settings';
  }

  /** The document with its unsaved changes, a new record after each; nothing until it is open. Never write into it. */
  get doc(): Readonly<Doc> | undefined {
    return this.edit?.record;
  }

  /** The document as it is stored; nothing while it is new. */
  get stored(): Readonly<Doc> | undefined {
    return this.edit?.stored;
  }

  /** The document's id, once it is stored. */
  get id(): string | undefined {
    return this.edit?.id;
  }

  open({ record, slug }: EditorSource<Doc>) {
    const { find } = this.options;
    if (!find || !slug || record) return this.begin(record);
    // Where it names no document, it follows the one that is made.
    this.shownSlug = slug;
    void this.reads.once('document', () => find(slug), this.begin);
  }

  /** Stops following the document: for the page's `disconnectedCallback`. */
  end() {
    this.reads.end();
    this.stopListening?.();
    this.stopFollowing?.();
  }

  /**
   * Changes fields; they are written with the next save. Whoever made them from an older record, as a dialog does that
   * stood open, hands that over too. An unset value changes nothing.
   */
  set = (fields: Partial<Doc>, madeFrom?: Readonly<Doc>): void => {
    const given = Object.entries(fields).filter(([, value]) => value !== undefined);
    this.edit?.change(Object.fromEntries(given) as Partial<Doc>, madeFrom);
  };

  /** The same for fields that make sense together only, such as a list and what follows from it. */
  setTogether = (fields: Partial<Doc>, madeFrom?: Readonly<Doc>): void => {
    this.edit?.changeTogether(fields, madeFrom);
  };

  /** Takes a field out of the document with the next save. */
  clear = (field: keyof Doc): void => {
    this.edit?.change({ [field]: undefined } as Partial<Doc>);
  };

  /** Changes fields and saves at once, with whatever else has changed. */
  commit = (fields: Partial<Doc>, madeFrom?: Readonly<Doc>): void => {
    this.set(fields, madeFrom);
    void this.save();
  };

  /** Resolves to whether all changes are stored, or held on the device for later. Of a refusal staff have been told. */
  save = async (): Promise<boolean> => {
    const onRefused = () => showErrorToast('Your changes were not saved.');
    return !!this.edit && (await this.edit.save({ onRefused })) !== 'failed';
  };

  /** Stays open when the write is refused. A double tap saves once. */
  saveAndClose = submitting(async () => {
    this.showSaving(true);
    const isSaved = await this.save().finally(() => this.showSaving(false));
    if (isSaved) await this.close();
  });

  setBeingTyped(isBeingTyped: boolean) {
    if (this.isBeingTyped === isBeingTyped) return;
    this.isBeingTyped = isBeingTyped;
    forceUpdate(this.page);
  }

  /** Closes this editor's own modal, or leads from the routed page to the list. Unsaved changes are dropped. */
  close = async (): Promise<void> => {
    const { el } = this.page;
    this.isClosed = true;
    if (el.closest('ion-modal')) await closeModal(el);
    else if (el.isConnected) await goTo(this.listPath, 'back');
  };

  /** Deletes the document and closes; stays open when that is refused. A record that was never saved just closes. */
  deleteAndClose = async (): Promise<void> => {
    const onRefused = () => showErrorToast('there was an error when trying to delete, check console');
    if ((await this.edit?.delete({ onRefused })) !== 'failed') await this.close();
  };

  /** Whether no other deployed item has the slug. The document's own is always free. */
  isSlugFree(slug: string): boolean {
    return !isSlugTaken(slug, { id: this.id, dataType: this.dataType, slug: this.openedSlug });
  }

  /** The same for a slug that was typed: `refuse` says no, with a toast unless given. */
  acceptsSlug(slug: string, refuse: () => unknown = () => showErrorToast(SLUG_TAKEN)): boolean {
    const isFree = this.isSlugFree(slug);
    if (!isFree) refuse();
    return isFree;
  }

  private begin = (record = {} as Doc) => {
    const { dataType, changed } = this;
    const { idField, shown, create } = this.options;
    const settings = { collection: dataType, sets: SETS, idField, shown, create, changed };
    this.edit = new DocumentEdit(structuredClone(record), settings);
    this.openedSlug = slugOf(this.stored);
    this.stopListening = this.edit.listen();
    this.stopFollowing = onAddressBack(this.followAddress);
    // What is typed is a change of the document as soon as its field is left.
    keepTyping(this.page.el);
    askBeforeDiscarding(this.page.el, () => this.isBeingTyped || !!this.edit?.hasUnsaved);
    this.changed();
  };

  private showSaving(isSaving: boolean) {
    this.isSaving = isSaving;
    forceUpdate(this.page);
  }

  private followAddress = () => {
    const slug = slugOf(this.stored);
    this.shownSlug ||= slug;
    if (slug !== this.shownSlug && followSlug(this.dataType, this.shownSlug, slug)) this.shownSlug = slug;
  };

  private changed = () => {
    this.followAddress();
    if (this.doc) this.options.onChanged?.(this.doc);
    forceUpdate(this.page);
  };
}

const slugOf = (record?: object) => (record as { slug?: string } | undefined)?.slug;
