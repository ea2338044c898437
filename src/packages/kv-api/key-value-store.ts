import { clear, createStore, del, get, getMany, keys, set, setMany } from 'idb-keyval';

/** One table of the browser's database. */
export class KeyValueStore {
  private readonly table: ReturnType<typeof createStore>;

  constructor(database: string, table: string) {
    this.table = createStore(database, table);
  }

  async getItem<Value>(key: string): Promise<Value | undefined> {
    return get<Value>(key, this.table);
  }

  async setItem(key: string, value: unknown): Promise<void> {
    return set(key, value, this.table);
  }

  async getItems<Value>(names: string[]): Promise<(Value | undefined)[]> {
    return getMany<Value>(names, this.table);
  }

  /** Stores all of them or none. */
  async setItems(entries: [key: string, value: unknown][]): Promise<void> {
    return setMany(entries, this.table);
  }

  async removeItem(key: string): Promise<void> {
    return del(key, this.table);
  }

  async clear(): Promise<void> {
    return clear(this.table);
  }

  async keys(): Promise<string[]> {
    return keys<string>(this.table);
  }

  /** The key at a position of the table's order. */
  async key(position: number): Promise<string | undefined> {
    return (await this.keys())[position];
  }
}

/** The downloaded content, shared by every content client of the device. */
export const ContentCacheStore = new KeyValueStore('compressedStore', 'kavoraDataSmall');
