import type { WriteOutcome } from '../cloud/settle-write';
import { deepEqual } from '../utils/records';

/**
 * What somebody types into a form. The store fills it once; from then on it belongs to the member, although every
 * action assigns the stored fields to the page anew.
 */
export class FormDraft<Fields extends object> {
  /** What `changes` are changes of: the fields as the store had them, or as they were saved since. */
  private filled?: Fields;
  private current?: Fields;
  private runningSaves = 0;
  /** What the fields of the running saves held before the first of them. */
  private unsaved: Partial<Fields> = {};

  /** `onChange` draws the page again. */
  constructor(private readonly onChange: () => void) {}

  /** The fields as they stand in the form, or nothing before the store knew them. */
  get fields(): Readonly<Fields> | undefined {
    return this.current;
  }

  /** Takes the stored fields the first time they are known. */
  fillOnce(stored: Fields | undefined) {
    if (this.current || !stored) return;
    this.filled = structuredClone(stored);
    this.current = this.filled;
    this.onChange();
  }

  change(fields: Partial<Fields>) {
    if (!this.current) return;
    this.current = { ...this.current, ...fields };
    this.onChange();
  }

  /** Only what the member changed, so that saving leaves the rest as it is stored by now. */
  changes(): Partial<Fields> {
    const { filled, current } = this;
    if (!filled || !current) return {};
    return pick(
      current,
      keysOf(current).filter((name) => !deepEqual(current[name], filled[name])),
    );
  }

  /**
   * Gives the changes to `write`, with the fields as they were before. They count as stored ahead of the answer: a tap
   * that takes one back meanwhile is a change. After a refusal they are changes again.
   */
  async save(
    write: (changes: Partial<Fields>, before: Partial<Fields>) => Promise<WriteOutcome>,
  ): Promise<WriteOutcome> {
    const changes = this.changes();
    const before: Partial<Fields> = this.filled ?? {};
    const names = keysOf(changes);
    this.unsaved = { ...pick(before, names), ...this.unsaved };
    this.filled = this.filled && { ...this.filled, ...changes };
    this.runningSaves += 1;
    this.onChange();
    const outcome = await write(changes, before);
    this.runningSaves -= 1;
    if (outcome === 'failed') this.filled = this.filled && { ...this.filled, ...pick(this.unsaved, names) };
    if (!this.runningSaves) this.unsaved = {};
    this.onChange();
    return outcome;
  }
}

const keysOf = <Fields extends object>(fields: Fields) => Object.keys(fields) as (keyof Fields)[];

const pick = <Fields extends object>(fields: Partial<Fields>, names: (keyof Fields)[]) =>
  Object.fromEntries(names.map((name) => [name, fields[name]])) as Partial<Fields>;
