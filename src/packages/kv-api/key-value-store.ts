import { clear, createStore, del, get, getMany, keys, set, setMany } from 'idb-keyval';
import { PATIENCE, within } from './patience';

/**
 * One table of the browser's database. Now and then a browser never answers: each call then fails when its time is up,
 * and those that follow wait a moment only, until an answer comes.
 */
export class KeyValueStore {
  private readonly table: ReturnType<typeof createStore>;
  private isSilent = false;

  constructor(database: string, table: string) {
    this.table = createStore(database, table);
  }

  private async answer<Result>(work: Promise<Result>): Promise<Result> {
    const answered = work.then(
      (result) => ({ result }),
      (error: unknown) => ({ error }),
    );
    void answered.then(() => (this.isSilent = false));
    // That moment is everybody's: on a phone that was put away, the time is up before the answer that waits is heard.
    const answer =
      (!this.isSilent && (await within(PATIENCE.device, answered))) || (await within(PATIENCE.silentDevice, answered));
    this.isSilent = !answer;
    if (!answer) throw new Error("the browser's database doesn't answer");
    if ('error' in answer) throw answer.error;
    return answer.result;
  }

  async getItem<Value>(key: string): Promise<Value | undefined> {
    return this.answer(get<Value>(key, this.table));
  }

  async setItem(key: string, value: unknown): Promise<void> {
    return this.answer(set(key, value, this.table));
  }

  async getItems<Value>(names: string[]): Promise<(Value | undefined)[]> {
    return this.answer(getMany<Value>(names, this.table));
  }

  /** Stores all of them or none. */
  async setItems(entries: [key: string, value: unknown][]): Promise<void> {
    return this.answer(setMany(entries, this.table));
  }

  async removeItem(key: string): Promise<void> {
    return this.answer(del(key, this.table));
  }

  async clear(): Promise<void> {
    return this.answer(clear(this.table));
  }

  async keys(): Promise<string[]> {
    return this.answer(keys<string>(this.table));
  }

  /** The key at a position of the table's order. */
  async key(position: number): Promise<string | undefined> {
    return (await this.keys())[position];
  }
}

/** The downloaded content, shared by every content client of the device. */
export const ContentCacheStore = new KeyValueStore('compressedStore', 'kavoraDataSmall');
