import { forceUpdate } from '@stencil/core';
import { doc } from 'firebase/firestore';
import { replacesList, saveChanges } from '../../../../global/cloud/changes';
import { firestoreDb } from '../../../../global/cloud/firebase';
import { newDocId } from '../../../../global/cloud/firestore-documents';
import { isOffline } from '../../../../global/cloud/is-offline';
import { listenTo, logFailure } from '../../../../global/cloud/listen-to';
import { RecordEdit, type Unsaved } from '../../../../global/cloud/record-edit';
import { settleWrite, type WriteOutcome } from '../../../../global/cloud/settle-write';
import {
  ADMIN_DATA_TYPES,
  type AdminDataTypeName,
  adminListPath,
} from '../../../../global/content-administration/admin-data-types';
import { deleteFirestoreDoc, saveFirestoreDoc } from '../../../../global/content-administration/content-docs';
import { isSlugTaken } from '../../../../global/content-administration/slugs';
import { PageReads } from '../../../../global/pages/page-reads';
import { goTo } from '../../../../global/routing/go-to';
import { showErrorToast } from '../../../../global/toast/toast';
import { mayDiscard } from '../../../../global/ui/ask-before-discarding';
import { whileLoading } from '../../../../global/ui/loading';
import { closeModal } from '../../../../global/ui/modals';
import { sleep } from '../../../../global/utils/sleep';
import { submitting } from '../../../shared/inputs/form/form';
import { followSlug, onAddressBack } from './open-editor';
import { askAboutOvertaken, replaceLists } from './overtaken-lists';

/** A silent database doesn't keep a new record from being stored on the device. */
const BEGUN_PATIENCE_MS = 3000;

interface EditorPage {
  el: HTMLElement;
}

export interface EditorOptions<Doc> {
  /** Where a routed editor closes to; the data type's list unless given. */
  listPath?: string;
  /** Finds the document that an address names. Where there is none, or one without an id, the editor begins a new one. */
  find?: (slug: string) => Promise<Doc | undefined>;
  /** The field with the document's id, where that isn't `id`. */
  idField?: string;
  /** The record as the editor shows it, with defaults for what it lacks: of a stored document these are no changes. */
  shown?: (record: Doc) => Doc;
  /**
   * For a collection with a verb of its own for a new document, which gives it its id. It reports a refusal itself, and
   * resolves to nothing then.
   */
  create?: (record: Doc) => Promise<unknown>;
  /** The document is there, or has changed here or elsewhere. */
  onChanged?: (doc: Readonly<Doc>) => void;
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
 * One staff member's work on one document, from opening to closing. The page follows what is stored, with the unsaved
 * changes over it. A new record is written whole; after that only what was changed is, one write after another. A refusal
 * is reported, and what was refused goes with the next save. Every change draws the page again.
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

  private edit?: RecordEdit<Doc>;
  private lastSave: Promise<unknown> = Promise.resolve();
  /** Every attempt to make the document aims at the same one. */
  private reservedId?: string;
  /** Of a record that brought its id along: ends when the database has said whether somebody else has begun it. */
  private whetherBegun: Promise<void> = Promise.resolve();
  private isDeleted = false;
  /** The last write found a list that somebody else had changed just before. */
  private isOvertaken = false;
  private openedSlug?: string;
  /** The one that the address bar may name: a former one as long as it names a page over the editor. */
  private shownSlug?: string;
  private stopFollowing?: () => void;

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
    return this.idOf(this.stored);
  }

  open({ record, slug, isNew = !this.idOf(record) }: EditorSource<Doc>) {
    const { find } = this.options;
    if (!find || !slug || record) return this.begin(record ?? ({} as Doc), isNew);
    void this.reads.once(
      'document',
      () => find(slug),
      (found = {} as Doc) => this.begin(found, !this.idOf(found)),
    );
  }

  /** Stops following the document: for the page's `disconnectedCallback`. */
  end() {
    this.reads.end();
    this.stopFollowing?.();
    this.page.el.removeEventListener('kvBack', this.leaveByKey);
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

  /**
   * Resolves to whether all changes are stored, or held on the device for later. Of a refusal staff have been told. A
   * cover over the page comes after the question that a save may ask.
   */
  save = ({ isCovered = false } = {}): Promise<boolean> => {
    const { edit } = this;
    if (!edit) return Promise.resolve(false);
    // Not what is changed while this save waits for an earlier one: "Cancel" may still drop that.
    edit.request();
    const saving = this.lastSave.then(() => this.saveRequested(edit, isCovered));
    this.lastSave = saving.catch(() => {});
    return saving;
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
    const isGone = await this.edit?.inTurn(async () => {
      const { id } = this;
      const outcome = id && (await settleWrite(deleteFirestoreDoc(this.dataType, { id }), { onRefused }));
      this.isDeleted = outcome !== 'failed';
      return this.isDeleted;
    });
    if (isGone) await this.close();
  };

  /** Whether no other deployed item has the slug. The document's own is always free. */
  isSlugFree(slug: string): boolean {
    return !isSlugTaken(slug, { id: this.idOf(this.doc), dataType: this.dataType, slug: this.openedSlug });
  }

  /** The same for a slug that was typed: `refuse` says no, with a toast unless given. */
  acceptsSlug(slug: string, refuse: () => unknown = () => showErrorToast(SLUG_TAKEN)): boolean {
    const isFree = this.isSlugFree(slug);
    if (!isFree) refuse();
    return isFree;
  }

  private get idField(): string {
    return this.options.idField ?? 'id';
  }

  private idOf(record: object = {}): string | undefined {
    return Reflect.get(record, this.idField) || undefined;
  }

  private begin(record: Doc, isNew: boolean) {
    this.page.el.addEventListener('kvBack', this.leaveByKey);
    this.stopFollowing = onAddressBack(this.followAddress);
    const { shown = (given) => given } = this.options;
    this.edit = new RecordEdit(shown(structuredClone(record)), { isNew, sets: SETS, changed: this.changed });
    this.openedSlug = slugOf(this.stored);
    // One that has nothing but its id yet may be begun by somebody else meanwhile.
    this.follow(Object.keys(record).length === 1 ? this.idOf(record) : this.id);
    this.changed();
  }

  /** A back button and the Escape key close the dialog, and ask first only where something isn't saved yet. */
  private leaveByKey = async (press: Event) => {
    const { el } = this.page;
    const stack = el.closest('ion-nav');
    if (stack && stack.querySelector('.ion-page') !== el) return;
    press.preventDefault();
    if (!(this.isBeingTyped || this.edit?.hasUnsaved) || (await mayDiscard())) await this.close();
  };

  private showSaving(isSaving: boolean) {
    this.isSaving = isSaving;
    forceUpdate(this.page);
  }

  /** Where the document is deleted or can't be read, the page goes on with what it has. */
  private follow(id = this.id) {
    const { dataType } = this;
    const document = id && firestoreDb && doc(firestoreDb, dataType, id);
    if (!document) return;
    let settle = () => {};
    this.whetherBegun = new Promise((resolve) => {
      settle = resolve;
    });
    this.reads.live<object | undefined>(
      'stored',
      (report) => listenTo(document, report, logFailure),
      (fields) => {
        settle();
        if (fields) this.take(fields);
      },
    );
  }

  private take(fields: object) {
    const { dataType, idField, edit } = this;
    const { shown = (stored) => stored } = this.options;
    edit?.follow(shown({ dataType, ...fields, [idField]: this.idOf(this.doc) } as unknown as Doc));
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

  private async saveRequested(edit: RecordEdit<Doc>, isCovered: boolean): Promise<boolean> {
    const write = () => this.write(edit);
    let isSaved = false;
    do {
      if (edit.overtaken.length) await askAboutOvertaken(edit);
      this.isOvertaken = false;
      isSaved = await (isCovered ? whileLoading(write) : write());
    } while (this.isOvertaken && edit.overtaken.length);
    return isSaved;
  }

  private async write(edit: RecordEdit<Doc>): Promise<boolean> {
    const isNew = !this.id;
    if (isNew) await Promise.race([this.whetherBegun, sleep(BEGUN_PATIENCE_MS)]);
    const step = () => (edit.stored || this.options.create ? {} : this.newId(edit.record));
    const send = async (unsaved: Unsaved<Doc>) => (this.isDeleted ? 'failed' : this.store(unsaved));
    const outcome = await edit.write(send, { step });
    if (isNew && outcome !== 'failed') this.follow();
    return outcome !== 'failed';
  }

  private newId(record: Doc): Partial<Doc> {
    this.reservedId ??= newDocId(this.dataType);
    return { [this.idField]: this.idOf(record) ?? this.reservedId } as Partial<Doc>;
  }

  private async store({ changes, created, onRefused }: Unsaved<Doc>): Promise<WriteOutcome> {
    const { dataType, id } = this;
    const { create } = this.options;
    if (created && create) return (await create(structuredClone(created))) ? 'written' : 'failed';
    const refuse = () => {
      onRefused();
      void showErrorToast('Your changes were not saved.');
    };
    if (created) return settleWrite(saveFirestoreDoc(dataType, structuredClone(created)), { onRefused: refuse });
    const document = id && firestoreDb ? doc(firestoreDb, dataType, id) : undefined;
    if (document && changes.some(replacesList) && !isOffline()) {
      const onOvertaken = (current: object) => {
        this.isOvertaken = true;
        this.take(current);
      };
      return replaceLists(document, changes, { refuse, onOvertaken });
    }
    return saveChanges(document, changes, { onRefused: refuse });
  }
}

const slugOf = (record?: object) => (record as { slug?: string } | undefined)?.slug;
