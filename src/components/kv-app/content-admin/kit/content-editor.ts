import { forceUpdate } from '@stencil/core';
import { attempt } from '../../../../global/cloud/attempt';
import { ChangeQueue } from '../../../../global/cloud/change-queue';
import { newDocId } from '../../../../global/cloud/firestore-documents';
import { settleWrite } from '../../../../global/cloud/settle-write';
import {
  ADMIN_DATA_TYPES,
  type AdminDataTypeName,
  adminListPath,
} from '../../../../global/content-administration/admin-data-types';
import {
  deleteFirestoreDoc,
  getContentDocBySlug,
  getFirestoreDoc,
  saveFirestoreDoc,
  updateFirestoreDoc,
} from '../../../../global/content-administration/content-docs';
import { isSlugTaken } from '../../../../global/content-administration/slugs';
import { PageReads } from '../../../../global/pages/page-reads';
import { goTo } from '../../../../global/routing/go-to';
import { showErrorToast } from '../../../../global/toast/toast';
import { confirmAction } from '../../../../global/ui/alert';
import { closeModal } from '../../../../global/ui/modals';
import { deepEqual, removeUndefinedDeep } from '../../../../global/utils/records';
import { submitting } from '../../../shared/inputs/form/form';
import { followSlug } from './open-editor';

interface EditorPage {
  el: HTMLElement;
}

export interface EditorOptions<Doc> {
  /** Where a routed editor closes to; the data type's list unless given. */
  listPath?: string;
  /** Finds the document that an address names; by its `slug` unless given. A record without an id is a new one. */
  find?: (slug: string) => Promise<Doc | undefined>;
  /**
   * For a collection with a verb of its own for saving, which gets a new record whole and only the changes of a stored
   * one. It reports a refusal itself, and resolves to whether there was none.
   */
  store?: (fields: Partial<Doc>) => Promise<boolean>;
  /** The document is there. What this `set`s goes out with the first save. */
  onOpened?: (doc: Doc) => void;
}

export interface EditorSource<Doc> {
  /** A list's row or a new record. The editor works on a copy. */
  record?: Doc;
  /** From the address, where there is no record. */
  slug?: string;
  /** For a new record that brings its id along; any other is new when it has none. */
  isNew?: boolean;
}

const SLUG_TAKEN = 'Please use a unique slug, or unpublish from alpha, beta, prod, etc, not saving';

/**
 * One staff member's work on one document, from opening to closing. A new record is written whole; after that only the
 * changed fields are, one write after another, so what others store meanwhile stays. A refusal is reported, and what was
 * refused goes with the next save. Every change draws the page again.
 */
export class ContentEditor<Doc extends { id?: string | null }> {
  /** The document with its unsaved changes, a new record after each; nothing until it is open. Never write into it. */
  doc?: Readonly<Doc>;
  /** The document as far as this editor knows it to be stored; nothing while it is new. */
  stored?: Readonly<Doc>;
  /** The address names no document. */
  isMissing = false;
  /** A field holds an edit that it reports when it is left. */
  isBeingTyped = false;

  readonly reads: PageReads;
  readonly listPath: string;

  /** The changes that a save has asked for. */
  private queue = new ChangeQueue<Doc>();
  /** Those since the last save. */
  private waiting: Partial<Doc> = {};
  /** Every attempt to make the document aims at the same one. */
  private documentId?: string;
  private isDeleted = false;
  private openedSlug?: string;

  constructor(
    private readonly page: EditorPage,
    /** The name of the document's collection. */
    readonly dataType: string,
    private readonly options: EditorOptions<Doc> = {},
  ) {
    this.reads = new PageReads(page);
    this.listPath =
      options.listPath ?? (dataType in ADMIN_DATA_TYPES ? adminListPath(dataType as AdminDataTypeName) : '/settings');
  }

  open({ record, slug, isNew = !record?.id }: EditorSource<Doc>) {
    if (record || !slug) return this.begin(record, isNew);
    const find = this.options.find ?? ((wanted) => getContentDocBySlug<Doc>(this.dataType, wanted));
    void this.reads.once(
      'document',
      () => find(slug),
      (found) => this.begin(found, !found?.id),
    );
  }

  /** Changes fields; they are written with the next save. */
  set = (fields: Partial<Doc>): void => {
    const { doc } = this;
    if (!doc) return;
    const differing = Object.entries(fields).filter(([field, value]) => !deepEqual(value, doc[field as keyof Doc]));
    if (!differing.length) return;
    const changes = Object.fromEntries(differing) as Partial<Doc>;
    this.waiting = { ...this.waiting, ...changes };
    this.show({ ...doc, ...changes });
  };

  /** Changes fields and saves at once, with whatever else has changed. */
  commit = (fields: Partial<Doc>): void => {
    this.set(fields);
    void this.save();
  };

  /** Resolves to whether all changes are stored, or held on the device for later. Of a refusal staff have been told. */
  save = (): Promise<boolean> => {
    const { doc } = this;
    // Not what is changed while this save waits for an earlier one: "Cancel" may still drop that.
    this.queue.add(this.waiting);
    this.waiting = {};
    return this.queue.inTurn(() => this.write(doc));
  };

  /** Stays open when the write is refused. A double tap saves once: the second would ask the same question again. */
  saveAndClose = submitting(async () => {
    if (await this.save()) await this.close();
  });

  setBeingTyped(isBeingTyped: boolean) {
    if (this.isBeingTyped === isBeingTyped) return;
    this.isBeingTyped = isBeingTyped;
    forceUpdate(this.page);
  }

  /** Closes this editor's own modal, or leads from the routed page to the list. Unsaved changes are dropped. */
  close = async (): Promise<void> => {
    const { el } = this.page;
    if (el.closest('ion-modal')) await closeModal(el);
    else if (el.isConnected) await goTo(this.listPath, 'back');
  };

  /** Deletes the document and closes; stays open when that is refused. A record that was never saved just closes. */
  deleteAndClose = async (): Promise<void> => {
    const onRefused = () => showErrorToast('there was an error when trying to delete, check console');
    const isGone = await this.queue.inTurn(async () => {
      const outcome = this.stored && (await settleWrite(deleteFirestoreDoc(this.dataType, this.stored), { onRefused }));
      this.isDeleted = outcome !== 'failed';
      return this.isDeleted;
    });
    if (isGone) await this.close();
  };

  /** Whether no other deployed item has the slug. The document's own is always free. */
  isSlugFree(slug: string): boolean {
    return !isSlugTaken(slug, { id: this.doc?.id ?? undefined, dataType: this.dataType, slug: this.openedSlug });
  }

  /** The same for a slug that was typed: `refuse` says no, with a toast unless given. */
  acceptsSlug(slug: string, refuse: () => unknown = () => showErrorToast(SLUG_TAKEN)): boolean {
    const isFree = this.isSlugFree(slug);
    if (!isFree) refuse();
    return isFree;
  }

  private begin(record: Doc | undefined, isNew: boolean) {
    this.isMissing = !record;
    const doc = structuredClone(record);
    this.stored = isNew ? undefined : doc;
    this.openedSlug = slugOf(this.stored);
    this.show(doc);
    if (doc) this.options.onOpened?.(doc);
  }

  private async write(doc?: Readonly<Doc>): Promise<boolean> {
    const { stored } = this;
    if (!doc || this.isDeleted) return false;
    const { changes, putBack } = this.queue.take();
    if (stored && !Object.keys(changes).length) return true;
    if (stored && !(await this.mayReplaceLists(stored, changes))) {
      putBack();
      return false;
    }

    const takeBack = () => {
      putBack();
      this.stored = stored && this.stored && { ...this.stored, ...fieldsOf(stored, Object.keys(changes)) };
      forceUpdate(this.page);
    };
    // A new record takes along what later saves have asked for: they find nothing left to write.
    const fields: Partial<Doc> = stored ? changes : { ...doc, ...changes };
    if (!(await this.send(structuredClone(fields), takeBack))) return false;
    const id = this.documentId ?? doc.id;
    this.stored = { ...(stored ?? doc), ...changes, id };
    if (stored && 'slug' in changes) followSlug(this.dataType, slugOf(stored), slugOf(this.stored));
    // Only the id is taken over: more may have been typed since the write began.
    this.show({ ...(this.doc ?? doc), id });
    return true;
  }

  /** A list is stored whole, so it would undo what a colleague has added or removed since it was read. */
  private async mayReplaceLists(stored: Readonly<Doc>, changes: Partial<Doc>): Promise<boolean> {
    const lists = Object.keys(changes).filter((field) => Array.isArray(Reflect.get(changes, field)));
    if (!stored.id || !lists.length) return true;
    const { id } = stored;
    // A save must not hang on it.
    const current = await attempt('what others have stored', () => getFirestoreDoc<Doc>(this.dataType, id));
    const known = removeUndefinedDeep(structuredClone(fieldsOf(stored, lists)));
    const theirs = current && removeUndefinedDeep(fieldsOf(current, lists));
    if (!theirs || Object.keys(theirs).every((field) => deepEqual(theirs[field], known[field]))) return true;
    return confirmAction({
      header: 'Somebody else has changed this list',
      message: 'Replace their changes with yours? To keep theirs, cancel, close this editor and open it again.',
      confirm: 'Replace',
      isDestructive: true,
    });
  }

  /** Offline, the refusal may come long after the answer. */
  private async send(fields: Partial<Doc>, refused: () => void): Promise<boolean> {
    const { dataType, stored, options } = this;
    if (options.store) {
      const isStored = await options.store(fields);
      if (!isStored) refused();
      return isStored;
    }
    this.documentId ||= this.doc?.id || newDocId(dataType);
    const id = this.documentId;
    const write = (target: string) =>
      stored ? updateFirestoreDoc(dataType, target, fields) : saveFirestoreDoc(dataType, { ...fields, id: target });
    const onRefused = () => {
      refused();
      void showErrorToast('Your changes were not saved.');
    };
    return (await settleWrite(id ? write(id) : undefined, { onRefused })) !== 'failed';
  }

  private show(doc: Doc | undefined) {
    this.doc = doc;
    forceUpdate(this.page);
  }
}

const slugOf = (record?: object) => (record as { slug?: string } | undefined)?.slug;

const fieldsOf = (record: object, fields: string[]) =>
  Object.fromEntries(fields.map((field) => [field, Reflect.get(record, field)]));
