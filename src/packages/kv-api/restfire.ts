import { LocalStore } from './local-store';
import { type Fields, isRecord, mergeNested, readNested, withoutEmpty } from './nested-records';
import { PushIdGenerator } from './push-ids';
import { filterObjectByParams } from './query-filter';
import { makeRequest, RequestFailure } from './request';

/** A write that waits for a network. */
export interface OfflineUpdate {
  method: 'PUT' | 'PATCH' | 'DELETE';
  classMethod: 'set' | 'update' | 'delete';
  /** Where the local copy lies. */
  key: string;
  path: string;
  data?: unknown;
}

const pushIds = new PushIdGenerator();

const segmentsOf = (path: string) => path.split('/').filter(Boolean);

/** The form of a path that addresses and keys share: "/users/anna". */
const normalizePath = (path: string) => `/${segmentsOf(path).join('/')}`;

/** Whether a write to one path can change what lies at the other. */
const overlaps = (one: string, other: string) => {
  const [a, b] = [`${normalizePath(one)}/`, `${normalizePath(other)}/`];
  return a.startsWith(b) || b.startsWith(a);
};

/** Answers that stay the same however often the write is sent. */
const isPermanentRefusal = ({ status }: RequestFailure) =>
  status >= 400 && status < 500 && ![401, 408, 429].includes(status);

/**
 * Reads and writes the realtime database by path. The device keeps a copy of every value, so that reads work without a
 * network; writes made without one are queued, survive a restart, and are sent when the network is back.
 * The sign-in makes one and keeps its token fresh; no screen reads or writes through it so far.
 */
export class Restfire {
  static readonly makeRequest = makeRequest;

  readonly offlineUpdatesKey = 'kv:restfire:offlineUpdates';
  /** Oldest first. */
  offlineUpdates: OfflineUpdate[] = [];
  online: boolean;

  private readonly savedUpdatesRead: Promise<void>;
  private sending?: Promise<void>;
  private copiesChanged: Promise<unknown> = Promise.resolve();

  constructor(
    /** Without a trailing slash. */
    readonly fbBaseUrl: string,
    /** The member's ID token. */
    private token: string,
    online = false,
  ) {
    this.online = globalThis.navigator?.onLine ?? online;
    this.savedUpdatesRead = this.getSavedUpdates();
  }

  updateToken(token: string): string {
    this.token = token;
    if (this.online) void this.sendOfflineUpdates();
    return token;
  }

  toggleOnline(online: boolean) {
    this.online = online;
    if (online) void this.sendOfflineUpdates();
  }

  async get(path: string, query?: string): Promise<unknown> {
    if (!this.online) {
      const { item } = await this.getFromLocalStorage(path);
      return query && isRecord(item) ? filterObjectByParams(item, query) : item;
    }
    const answer = await this.request('GET', path, undefined, query);
    // While a write waits, the copy knows more than the database.
    if (!query && answer !== null && !this.isAwaited(path)) {
      await this.changeCopies(() => LocalStore.setItem(this.keyFromPath(path), answer));
    }
    return answer;
  }

  /** Adds a child under a new key, which it answers as `name`. */
  async push(path: string, value: unknown): Promise<{ name: string }> {
    let answer: { name: string };
    if (await this.canSend(path)) {
      answer = (await this.request('POST', path, value)) as { name: string };
    } else {
      answer = { name: pushIds.generate() };
      const child = `${path}/${answer.name}`;
      const update = { key: this.keyFromPath(child), path: child, data: value };
      await this.updateOfflineUpdates({ method: 'PUT', classMethod: 'set', ...update });
    }
    if (answer?.name) await this.mergeIntoCopy(path, { [answer.name]: value });
    return answer;
  }

  /** Answers the local copy after the write. */
  async set(path: string, value: unknown): Promise<unknown> {
    return this.write({ method: 'PUT', classMethod: 'set', key: this.keyFromPath(path), path, data: value });
  }

  /** Answers the local copy after the write. */
  async update(path: string, value: Fields): Promise<unknown> {
    return this.write({ method: 'PATCH', classMethod: 'update', key: this.keyFromPath(path), path, data: value });
  }

  async delete(path: string): Promise<void> {
    await this.sendOrQueue({ method: 'DELETE', classMethod: 'delete', key: this.keyFromPath(path), path });
    await this.changeCopies(() => this.removeLocalCopy(path));
  }

  private async write(update: OfflineUpdate): Promise<unknown> {
    await this.sendOrQueue(update);
    return this.mergeIntoCopy(update.path, update.data);
  }

  private async sendOrQueue(update: OfflineUpdate) {
    if (await this.canSend(update.path)) await this.request(update.method, update.path, update.data);
    else await this.updateOfflineUpdates(update);
  }

  /** A write never overtakes a queued one of the same path: the older value would win in the end. */
  private async canSend(path: string): Promise<boolean> {
    await this.savedUpdatesRead;
    if (this.online && this.isAwaited(path)) await this.sendOfflineUpdates();
    return this.online && !this.isAwaited(path);
  }

  private isAwaited(path: string): boolean {
    return this.offlineUpdates.some((queued) => overlaps(queued.path, path));
  }

  /** Sends what waits, one after the other, as long as there is a network. */
  sendOfflineUpdates(): Promise<void> {
    this.sending ??= this.replay().finally(() => {
      this.sending = undefined;
    });
    return this.sending;
  }

  private async replay() {
    await this.savedUpdatesRead;
    let { token } = this;
    // Refused with this token, perhaps those of another member: they wait, and so does what follows on their paths.
    let unauthorized: OfflineUpdate[] = [];
    while (this.online) {
      if (token !== this.token) {
        token = this.token;
        unauthorized = [];
      }
      const update = this.offlineUpdates.find(
        ({ path }) => !unauthorized.some((earlier) => overlaps(earlier.path, path)),
      );
      if (!update) return;
      try {
        await this.request(update.method, update.path, update.data);
      } catch (error) {
        if (error instanceof RequestFailure && error.status === 401) {
          unauthorized.push(update);
          continue;
        }
        console.error('Sending offline update failed! ', error);
        if (!(error instanceof RequestFailure && isPermanentRefusal(error))) return;
      }
      this.offlineUpdates = this.offlineUpdates.filter((queued) => queued !== update);
      await this.saveUpdates();
      if (update.method === 'DELETE') continue;
      await this.get(update.path).catch((error) => console.warn('local copy not refreshed', error));
    }
  }

  async updateOfflineUpdates(update: OfflineUpdate): Promise<void> {
    await this.savedUpdatesRead;
    this.offlineUpdates.push(update);
    await this.saveUpdates();
  }

  private async saveUpdates() {
    try {
      await LocalStore.setItem(this.offlineUpdatesKey, this.offlineUpdates);
    } catch (error) {
      console.error('queued updates not saved', error);
    }
  }

  private async getSavedUpdates() {
    try {
      const saved = await LocalStore.getItem<OfflineUpdate[] | Record<string, OfflineUpdate>>(this.offlineUpdatesKey);
      this.offlineUpdates = Object.values(saved ?? []);
    } catch (error) {
      console.error('queued updates not readable', error);
    }
  }

  private request(method: string, path: string, data?: unknown, query?: string): Promise<unknown> {
    const address = segmentsOf(path).map(encodeURIComponent).join('/');
    return makeRequest({
      method,
      url: `${this.fbBaseUrl}/${address}.json?auth=${encodeURIComponent(this.token)}${query ? `&${query}` : ''}`,
      params: data === undefined ? undefined : JSON.stringify(data),
    });
  }

  /** The local copy of a path, or its part of an ancestor's copy. */
  async getFromLocalStorage(path: string): Promise<{ item: unknown; path: string; key: string }> {
    const key = this.keyFromPath(path);
    const item = (await LocalStore.getItem(key)) ?? (await this.searchForStoredItem(path));
    return { item, path, key };
  }

  async searchForStoredItem(path: string): Promise<unknown> {
    const segments = segmentsOf(path);
    for (let length = segments.length - 1; length > 0; length--) {
      const ancestor = await LocalStore.getItem(this.keyFromPath(segments.slice(0, length).join('/')));
      if (isRecord(ancestor)) return readNested(ancestor, segments.slice(length));
    }
    return undefined;
  }

  /**
   * One change at a time, as each reads a copy before it writes it. A device that can't keep copies makes no request
   * fail that the database has answered.
   */
  private changeCopies(change: () => Promise<unknown>): Promise<unknown> {
    this.copiesChanged = this.copiesChanged.then(change).catch((error) => console.error('local copy not kept', error));
    return this.copiesChanged;
  }

  /** Answers the copy as it is afterwards. */
  private mergeIntoCopy(path: string, value: unknown): Promise<unknown> {
    return this.changeCopies(async () => {
      const { item, key } = await this.getFromLocalStorage(path);
      const copy = isRecord(value) ? mergeNested({}, item, value) : value;
      await LocalStore.setItem(key, copy);
      return copy;
    });
  }

  /** Removes the value from every copy that holds it: its own, those below it and those of its ancestors. */
  private async removeLocalCopy(path: string) {
    const key = this.keyFromPath(path);
    const below = (await LocalStore.keys()).filter((other) => other.startsWith(`${key}:`));
    await Promise.all([key, ...below].map((gone) => LocalStore.removeItem(gone)));

    const segments = segmentsOf(path);
    for (let length = segments.length - 1; length > 0; length--) {
      const ancestorKey = this.keyFromPath(segments.slice(0, length).join('/'));
      const ancestor = await LocalStore.getItem(ancestorKey);
      const names = segments.slice(length);
      if (!isRecord(ancestor) || readNested(ancestor, names) === undefined) continue;
      const gone = names.reduceRight<unknown>((value, name) => ({ [name]: value }), null);
      const rest = withoutEmpty(mergeNested(ancestor, gone));
      await (rest ? LocalStore.setItem(ancestorKey, rest) : LocalStore.removeItem(ancestorKey));
    }
  }

  keyFromPath(path: string): string {
    return `kv:1${normalizePath(path).replaceAll('/', ':')}`;
  }
}
