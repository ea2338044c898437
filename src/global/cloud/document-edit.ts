import { type DocumentReference, doc } from 'firebase/firestore';
import { showErrorToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { confirmAction } from '../ui/alert';
import { whileUncovered } from '../ui/loading';
import { type Change, Overtaken, replacesList, saveChanges, saveUnlessOvertaken } from './changes';
import { firestoreDb } from './firebase';
import { deleteFirestoreDoc, newDocId, saveFirestoreDoc } from './firestore-documents';
import { isOffline } from './is-offline';
import { type Failed, listenTo, logFailure } from './listen-to';
import { RecordEdit, type Unsaved } from './record-edit';
import { settleWrite, type WriteOptions, type WriteOutcome } from './settle-write';

export interface DocumentEditOptions<Item> {
  /** The name of the document's collection. */
  collection: string;
  /** The field with the document's id, where that isn't `id`. */
  idField?: string;
  /** The fields whose lists are sets: two people can change each at once. Of any other list the order counts. */
  sets?: readonly string[];
  /** The record as the page shows it, with defaults for what it lacks: of a stored document these are no changes. */
  shown?: (record: Item) => Item;
  /** For a collection with a verb of its own for a new document, which has its id by then. */
  create?: (record: Item, options: WriteOptions) => Promise<WriteOutcome>;
  /** There is a new `record`, or `stored`. */
  changed?: () => void;
}

interface SaveOptions<Item> {
  /** Goes with this write alone: refused, it isn't tried again. */
  step?: () => Partial<Item>;
  /** What isn't ready waits for a later save. */
  isReady?: (change: Change) => boolean;
  /** Takes the place of the error toast, also for a refusal that comes after "pending". */
  onRefused?: () => unknown;
}

/**
 * One person's work on a document that others edit too. It shows what is stored with what was changed here and isn't
 * stored yet, and writes nothing else. What was refused goes with the next save. Of an ordered list that somebody else has
 * changed meanwhile, one of the two gets lost, so a save asks first.
 *
 *     edit = new DocumentEdit(record, { collection: 'assignments', changed });
 *     stop = edit.listen();
 *     edit.change({ title });
 *     await edit.save();
 */
export class DocumentEdit<Item extends object> extends RecordEdit<Item> {
  /** Every attempt to make the document aims at the same one. */
  private reservedId?: string;
  private lastTurn: Promise<unknown> = Promise.resolve();
  private isDeleted = false;
  /** The last write found a list that somebody else had changed just before. */
  private isOvertaken = false;
  /** While somebody listens: for the document that a new record gets. */
  private beginListening?: (id: string | undefined) => void;

  /** A record without an id is a new one, and so is one that has nothing else. */
  constructor(
    record: Item,
    private readonly settings: DocumentEditOptions<Item>,
  ) {
    const { idField = 'id', shown = (given) => given, sets, changed } = settings;
    const isNew = !Reflect.get(record, idField) || Object.keys(record).length === 1;
    super(shown(record), { isNew, sets, changed });
  }

  /** The document's id, once it is stored. */
  get id(): string | undefined {
    return this.idOf(this.stored);
  }

  /**
   * Follows the document, a new one from its first write on, until the returned function is called. Where it is deleted,
   * which answers nothing, or can't be read, the work goes on with what there is.
   */
  listen(answered: (stored: Item | undefined) => void = () => {}, failed: Failed = logFailure): () => void {
    let stop: (() => void) | undefined;
    this.beginListening = (id) => {
      if (stop || !id) return;
      stop = listenTo<Item>(
        this.document(id),
        (fields) => {
          if (fields) this.followFields(fields, id);
          answered(fields && this.stored);
        },
        failed,
      );
    };
    this.beginListening(this.idOf(this.record));
    return () => {
      this.beginListening = undefined;
      stop?.();
    };
  }

  /** Stores what was changed until now, after earlier saves. With nothing to store it resolves to nothing. */
  save({ step, isReady, onRefused = () => showErrorToast() }: SaveOptions<Item> = {}): Promise<WriteOutcome> {
    // Not what is changed while this save waits for its turn: that may still be dropped.
    this.request();
    const write = () =>
      this.write((unsaved) => this.send(unsaved, onRefused), { ...this.idOfNew(), ...step?.() }, isReady);
    return this.inTurn(async () => {
      let outcome: WriteOutcome;
      do {
        if (this.overtaken.length) this.settleOvertaken(await confirmReplacement());
        this.isOvertaken = false;
        outcome = await write();
      } while (this.isOvertaken && this.overtaken.length);
      this.beginListening?.(this.id);
      return outcome;
    });
  }

  /** Deletes the document, after which no save brings it back. One that was never stored is just given up. */
  delete(options?: WriteOptions): Promise<WriteOutcome> {
    return this.inTurn(async () => {
      const { id } = this;
      const write = () => settleWrite(deleteFirestoreDoc(this.settings.collection, { id }), options);
      const outcome = id ? await write() : undefined;
      this.isDeleted = outcome !== 'failed';
      return outcome;
    });
  }

  private idOf(record: object = {}): string | undefined {
    return Reflect.get(record, this.settings.idField ?? 'id') || undefined;
  }

  private document(id: string | undefined): DocumentReference | undefined {
    return id && firestoreDb ? doc(firestoreDb, this.settings.collection, id) : undefined;
  }

  private followFields(fields: object, id: string) {
    const { idField = 'id', shown = (stored) => stored } = this.settings;
    this.follow(shown({ ...fields, [idField]: id } as Item));
  }

  private idOfNew(): Partial<Item> {
    const { collection, idField = 'id' } = this.settings;
    if (this.stored) return {};
    this.reservedId ??= newDocId(collection);
    return { [idField]: this.idOf(this.record) ?? this.reservedId } as Partial<Item>;
  }

  /** Begins the work when all earlier work has ended, however that went. */
  private inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
    const turn = this.lastTurn.then(work);
    this.lastTurn = turn.catch(() => {});
    return turn;
  }

  private async send({ changes, created, onRefused }: Unsaved<Item>, tell: () => unknown): Promise<WriteOutcome> {
    if (this.isDeleted) return 'failed';
    const options = {
      onRefused: () => {
        onRefused();
        tell();
      },
    };
    if (created) {
      const { collection, create } = this.settings;
      const made = structuredClone(created);
      return create ? create(made, options) : settleWrite(saveFirestoreDoc(collection, made), options);
    }
    const document = this.document(this.id);
    if (document && changes.some(replacesList) && !isOffline()) return this.replaceLists(document, changes, options);
    return saveChanges(document, changes, options);
  }

  /** This device may not have heard yet of what somebody else did a moment ago. Without an answer, nothing is replaced. */
  private async replaceLists(
    document: DocumentReference,
    changes: Change[],
    { onRefused }: WriteOptions,
  ): Promise<WriteOutcome> {
    const write = saveUnlessOvertaken(document, changes).catch((error) => {
      if (!(error instanceof Overtaken)) throw error;
      this.isOvertaken = true;
      this.followFields(error.current, document.id);
    });
    const outcome = await settleWrite(write, { onRefused, onPending: onRefused });
    return this.isOvertaken || outcome === 'pending' ? 'failed' : outcome;
  }
}

const confirmReplacement = () =>
  whileUncovered(() =>
    confirmAction({
      header: translate('LIST_CHANGED_MEANWHILE'),
      message: translate('LIST_CHANGED_MEANWHILE_DESC'),
      confirm: translate('REPLACE'),
      cancel: translate('KEEP_THEIRS'),
      isDestructive: true,
      // Escape would mean "theirs", and the own list would be gone.
      backdropDismiss: false,
    }),
  );
