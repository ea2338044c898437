import { deepEqual } from '../utils/records';
import {
  type Change,
  changedTogether,
  changesSince,
  isOvertaken,
  madeKnowing,
  mergeChanges,
  movedOn,
  withChanges,
} from './changes';
import type { WriteOutcome } from './settle-write';

interface RecordEditOptions {
  /** There is no document yet: the first write stores the record whole. */
  isNew?: boolean;
  /** The fields whose lists are sets, as `changesSince` wants them. */
  sets?: readonly string[];
  /** `record` or `stored` is a new one. */
  changed?: () => void;
}

/** What a write carries away. */
export interface Unsaved<Item> {
  /** Never more than what was changed. */
  changes: Change[];
  /** The whole record, as long as there is no document. */
  created?: Item;
  /** For a refusal that comes long after the answer: what was refused goes with the next save. */
  onRefused: () => void;
}

/**
 * One person's work on a record that others change too: it follows what is stored, and lays over it only what was changed
 * here and isn't stored yet. It knows of no cloud: pages have a `DocumentEdit`.
 */
export class RecordEdit<Item extends object> {
  /** With the changes that aren't stored yet, and a new record after each. Never write into it. */
  record: Readonly<Item>;
  /** As it is stored, as far as this device knows; nothing while the record is new. */
  stored?: Readonly<Item>;

  /** What a write is carrying away, what waits for the next one, and what no save has asked for yet. */
  private sending: Change[] = [];
  private requested: Change[] = [];
  private latest: Change[] = [];

  constructor(
    private readonly opened: Item,
    private readonly options: RecordEditOptions,
  ) {
    this.record = opened;
    this.stored = options.isNew ? undefined : opened;
  }

  /** Somebody, perhaps this device, has stored the record so. */
  protected follow(stored: Item): void {
    if (deepEqual(stored, this.stored)) return;
    this.stored = stored;
    this.show();
  }

  /**
   * Takes over what differs, and answers whether anything does. For fields that were made from an older record, such as
   * those of a page that was open for a while, that record says what was changed.
   */
  change(fields: Partial<Item>, madeFrom: Partial<Item> = this.record): boolean {
    return this.add(changesSince(madeFrom, { ...madeFrom, ...fields }, this.options.sets));
  }

  /** The same for fields that make sense together only, the leading one first. */
  changeTogether(fields: Partial<Item>, madeFrom: Partial<Item> = this.record): boolean {
    return this.add(changedTogether(madeFrom, fields, this.options.sets));
  }

  /** Whether something would be lost if this ended here. */
  get hasUnsaved(): boolean {
    return this.latest.length + this.requested.length > 0;
  }

  /** The next write takes along all that was changed until now. */
  protected request(): void {
    this.requested = mergeChanges(this.requested, this.latest);
    this.latest = [];
  }

  /** The fields whose ordered lists a save would replace, though somebody else has changed them meanwhile. */
  protected get overtaken(): string[] {
    const known = withChanges(this.stored ?? {}, this.sending);
    const overtaken = this.stored ? this.requested.filter((change) => isOvertaken(change, known)) : [];
    return [...new Set(overtaken.map(leaderOf))];
  }

  /** Says what becomes of the overtaken lists: ours replace theirs, or theirs stay and everything else is saved. */
  protected settleOvertaken(replaceTheirs: boolean): void {
    const { overtaken, stored = {} } = this;
    this.requested = this.requested.flatMap((change) => {
      if (!overtaken.includes(leaderOf(change))) return change;
      return replaceTheirs ? madeKnowing(change, stored) : [];
    });
    this.show();
  }

  /**
   * Hands what was requested to a write, one at a time. What isn't ready waits for a later one. A step goes with this write
   * alone: refused, it isn't tried again. With nothing to write it resolves to nothing.
   */
  protected async write(
    send: (unsaved: Unsaved<Item>) => Promise<WriteOutcome>,
    step: Partial<Item>,
    isReady: (change: Change) => boolean = () => true,
  ): Promise<WriteOutcome> {
    const { stored } = this;
    const taken = this.requested.filter(isReady);
    const changes = [...taken, ...changesSince({}, step)];
    if (stored && !changes.length) return undefined;
    const whole = withChanges(stored ?? this.opened, changes);
    this.requested = this.requested.filter((change) => !taken.includes(change));
    this.sending = taken;

    let isRefused = false;
    const onRefused = () => {
      if (isRefused) return;
      isRefused = true;
      if (this.sending === taken) this.sending = [];
      this.requested = mergeChanges(taken, this.requested);
      this.stored = stored && movedOn(this.stored ?? stored, changes, whole, stored);
      this.show();
    };
    const outcome = await send({ changes, created: stored ? undefined : whole, onRefused });
    if (!outcome || outcome === 'failed') {
      onRefused();
      return 'failed';
    }
    this.sending = [];
    // The listener may not have told of it yet.
    this.stored = stored ? movedOn(this.stored ?? stored, changes, stored, whole) : whole;
    this.show();
    return outcome;
  }

  private add(changes: Change[]): boolean {
    if (!changes.length) return false;
    this.latest = mergeChanges(this.latest, changes);
    this.show();
    return true;
  }

  private show(): void {
    const record = withChanges(this.stored ?? this.opened, [...this.sending, ...this.requested, ...this.latest]);
    if (!deepEqual(record, this.record)) this.record = record;
    this.options.changed?.();
  }
}

const leaderOf = ({ leader, path }: Change): string => leader ?? path[0];
