/*
 * Loads customer data sets through signed addresses and keeps a copy of them on the device. A
 * start reads the stored text and unpacks it; a download first asks for the signed address, then
 * fetches the text, and replaces the data in memory and in the store only after the text could be
 * read. The version that the database reports decides whether a later download is due, and is
 * stored beside the text for the next comparison. Plans have no store of their own here: they are
 * drawn from the loaded goals, or requested while there are none.
 */
import { decodeBase64, inflateText } from './compressed-data';
import { fetchOnce } from './early-requests';
import { ContentCacheStore } from './key-value-store';
import { isRecord } from './nested-records';
import type { ContentEnvironment, ContentGoal, ContentPlan } from './records';
import { makeRequest } from './request';

interface SignedDataOptions {
  contentApi: string;
  /**
   * Needed for downloads only: getUrl throws without it, while a stored copy can still be read.
   */
  publicKey?: string;
  language?: string;
  env?: ContentEnvironment;
  /** The versions that the database reports, by data type. */
  dataVersions: Record<string, unknown>;
  signal?: AbortSignal;
}

/**
 * Typed as unknown so that includes accepts every environment. One that isn't listed is requested
 * as prod, though its copy has a key of its own.
 */
const SIGNED_ENVIRONMENTS: unknown[] = ['alpha', 'beta', 'dev', 'prod'];

/** A data set behind a signed address. The device keeps one copy for each environment, in the language loaded last. */
export class SignedDataSet<Item extends { slug: string }> {
  data: Item[] = [];
  /**
   * The number that goes into the store with the next download; undefined is stored as 0.
   */
  dataVersion?: number;
  readonly dataKey: string;
  readonly dataVersionKey: string;
  private readonly languageKey: string;

  constructor(
    readonly dataType: string,
    private readonly options: SignedDataOptions,
  ) {
    const { env, dataVersions } = options;
    // Gives kv:goals for prod or no environment, and kv:goals-beta for beta. The language isn't
    // part of the key, so it has to be stored and compared separately.
    this.dataKey = `kv:${dataType}${env && env !== 'prod' ? `-${env}` : ''}`;
    this.dataVersionKey = `${this.dataKey}:version`;
    this.languageKey = `${this.dataKey}:language`;
    this.dataVersion = memberVersion(dataVersions, dataType);
  }

  get language(): string {
    return this.options.language || 'en';
  }

  /** Takes the device's copy; downloads when there is none or when it speaks another language. */
  async initializeData(): Promise<void> {
    const cached = await readCached(this.dataKey);
    const data = cached && (await this.parseData(cached));
    if (data) this.data = data;
    // The copy in the other language is already in memory by now and stays there if the download
    // fails, because setNewDataInCache logs errors instead of throwing them.
    if (!data || (await readCached(this.languageKey)) !== this.language) await this.setNewDataInCache();
  }

  /** Downloads when the database reports another version than the device has. */
  async updateData(dataVersions: Record<string, unknown>): Promise<void> {
    if (await this.isNewDataVersion(dataVersions)) await this.setNewDataInCache();
  }

  async isNewDataVersion(dataVersions: Record<string, unknown>): Promise<boolean> {
    const latest = memberVersion(dataVersions, this.dataType);
    // Without a reported version there is nothing to compare, so the copy counts as current.
    if (latest === undefined) return false;
    const stored = Number((await readCached(this.dataVersionKey)) ?? 0);
    // Set before the download, because cacheData stores this number with the text. If the download
    // fails, the stored number stays old and the next comparison asks again.
    this.dataVersion = latest;
    // Any difference counts, a lower number too: stored 1 and reported 0 lead to a download.
    return stored !== latest;
  }

  /** Replaces the device's copy once the new data has arrived; until then, and after a failure, the old one stays. */
  async setNewDataInCache(): Promise<void> {
    try {
      await this.cacheData(await this.fetchData());
    } catch (error) {
      if (!this.options.signal?.aborted) console.error('fetchData failed ', error);
    }
  }

  async getSignedUrl(): Promise<Record<string, string>> {
    const { contentApi, publicKey = '', env, signal } = this.options;
    const query = new URLSearchParams({
      locale: this.language,
      env: env && SIGNED_ENVIRONMENTS.includes(env) ? env : 'prod',
    });
    return makeRequest({
      method: 'GET',
      url: `${contentApi}/v1/customers/get_signed_urls?${query}`,
      headers: { 'Api-Public-Key': publicKey },
      signal,
    });
  }

  async getUrl(): Promise<string> {
    if (!this.options.publicKey) throw new Error('set customer publicKey!');
    const url = (await this.getSignedUrl())?.[this.dataType];
    if (!url) throw new Error('something went wrong with your customer data, please contact support');
    return url;
  }

  /** The data as the device keeps it: compressed, in base64. */
  async fetchData(): Promise<string> {
    const response = await fetchOnce(await this.getUrl(), this.options.signal);
    // Without the address: its signature is a key to the data.
    if (response.status !== 200) throw new Error(`fetchData error ${response.status}`);
    return response.text();
  }

  /**
   * Gives undefined instead of throwing, so that the callers can fall back. Entries that aren't
   * records are dropped: a list of null and one goal becomes a list of one.
   */
  async parseData(text: string): Promise<Item[] | undefined> {
    try {
      const data: unknown = JSON.parse(await inflateText(decodeBase64(text)));
      if (Array.isArray(data)) return data.filter(isRecord) as Item[];
      throw new Error('not a list');
    } catch (error) {
      console.error('Failed to parse data:', error);
      return undefined;
    }
  }

  async cacheData(text: string): Promise<void> {
    const data = await this.parseData(text);
    if (!data) throw new Error('unreadable data');
    // The load may have been aborted while the text was being unpacked. Without this check its
    // outdated data would still replace what is there.
    this.options.signal?.throwIfAborted();
    this.data = data;
    await ContentCacheStore.setItems([
      [this.dataKey, text],
      [this.languageKey, this.language],
      [this.dataVersionKey, String(this.dataVersion ?? 0)],
    ]);
  }

  get(): Promise<Item[]>;
  get(slug: string): Promise<Item | undefined>;
  async get(slug?: string): Promise<Item[] | Item | undefined> {
    // An empty slug counts as none and gives the whole list.
    return slug ? this.getOne(slug) : this.getAll();
  }

  async getOne(slug: string): Promise<Item | undefined> {
    return this.find(slug);
  }

  /** Downloads when there is nothing yet. */
  async getAll(): Promise<Item[]> {
    if (!this.data.length) await this.setNewDataInCache();
    return this.data;
  }

  find(slug: string): Item | undefined {
    return this.data.find((item) => item.slug === slug);
  }
}

export class GoalsData extends SignedDataSet<ContentGoal> {
  constructor(options: SignedDataOptions) {
    super('goals', options);
  }

  getData(): ContentGoal[] {
    return this.data;
  }
}

/** The plans of all goals; without any on the device, the plans interface is asked. */
export class PlansApi {
  data: ContentPlan[] = [];

  constructor(
    private readonly plansAddress: string,
    goals: ContentGoal[] = [],
  ) {
    this.setData(goals);
  }

  setData(goals: ContentGoal[]) {
    // Goals without plans add nothing.
    this.data = goals.flatMap((goal) => goal.plans ?? []).filter(isRecord);
  }

  getData(): ContentPlan[] {
    return this.data;
  }

  find(slug: string): ContentPlan | undefined {
    return this.data.find((plan) => plan.slug === slug);
  }

  get(): Promise<ContentPlan[]>;
  get(slug: string): Promise<ContentPlan | undefined>;
  async get(slug?: string): Promise<ContentPlan[] | ContentPlan | undefined> {
    return slug ? this.getOnePlan(slug) : this.getAllPlans();
  }

  async getOnePlan(slug: string): Promise<ContentPlan | undefined> {
    // Once any plans are loaded, an unknown slug gives undefined and no request is made.
    if (this.data.length) return this.find(slug);
    // Encoded, so that a slug with a slash stays a single part of the path.
    return makeRequest({ method: 'GET', url: `${this.plansAddress}/v2/plans/${encodeURIComponent(slug)}` });
  }

  async getAllPlans(): Promise<ContentPlan[]> {
    return this.data.length ? this.data : makeRequest({ method: 'GET', url: `${this.plansAddress}/v2/plans` });
  }
}

function memberVersion(versions: Record<string, unknown>, dataType: string): number | undefined {
  const version = versions[dataType];
  // A version sent as text, such as '2', counts as not reported.
  return typeof version === 'number' ? version : undefined;
}

/**
 * A store that fails looks like one without the entry, so the callers go on to download.
 */
async function readCached(key: string): Promise<string | undefined> {
  try {
    return await ContentCacheStore.getItem<string>(key);
  } catch (error) {
    console.error('local storage get error', error);
    return undefined;
  }
}
