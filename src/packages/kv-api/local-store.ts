import { KeyValueStore } from './key-value-store';

/** Copies of database values and the writes that wait for a network. */
class DeviceStore extends KeyValueStore {
  /** Older versions kept these values in the page's own storage: each moves over when it is first read. */
  override async getItem<Value>(key: string): Promise<Value | undefined> {
    const older = globalThis.localStorage?.getItem(key);
    if (!older || older === 'null') return super.getItem<Value>(key);

    try {
      const value: Value = JSON.parse(older);
      await this.setItem(key, value);
      localStorage.removeItem(key);
      return value;
    } catch (error) {
      console.warn('older value not taken over', key, error);
      return super.getItem<Value>(key);
    }
  }

  override async removeItem(key: string): Promise<void> {
    globalThis.localStorage?.removeItem(key);
    return super.removeItem(key);
  }
}

export const LocalStore = new DeviceStore('kavoraLocalStore', 'values');
