import { deepEqual } from '../utils/records';

/**
 * What somebody types into a form. The store fills it once; from then on it belongs to the member, although every
 * action assigns the stored fields to the page anew.
 */
export class FormDraft<Fields extends object> {
  private filled?: Fields;
  private current?: Fields;

  /** `onChange` draws the page again. */
  constructor(private readonly onChange: () => void) {}

  /** The fields as they stand in the form, or nothing before the store knew them. */
  get fields(): Readonly<Fields> | undefined {
    return this.current;
  }

  /** What `changes` are changes of: the fields as the store had them, or as they were saved since. */
  get opened(): Partial<Fields> {
    return this.filled ?? {};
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
    const changed = (Object.keys(current) as (keyof Fields)[]).filter(
      (name) => !deepEqual(current[name], filled[name]),
    );
    return Object.fromEntries(changed.map((name) => [name, current[name]])) as Partial<Fields>;
  }

  /** These changes are stored now. What was typed while they were being saved is still a change. */
  settle(saved: Partial<Fields>) {
    if (this.filled) this.filled = { ...this.filled, ...saved };
  }
}
