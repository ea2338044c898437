import { type AnalyticsIds, KpiAnalytics } from './analytics';
import { AssetsApi } from './assets-api';
import { loadContentDataType } from './content-data';
import { type ContentDocuments, fetchFirestoreWorkout } from './content-documents';
import { type ContentVersions, readContentVersions, type TypeVersions } from './content-versions';
import { fetchCustomWorkout, fetchOldSharedWorkout, hydrateCustomWorkout } from './custom-workouts';
import { GoalsData, PlansApi } from './goals';
import { type SlugIndex, setupContentDataType } from './hydration';
import { getCategoryAllowances } from './option-tables';
import { PATIENCE, within } from './patience';
import {
  CONTENT_DATA_TYPES,
  type ContentAddresses,
  type ContentDataType,
  type ContentEnvironment,
  type ContentRecords,
  type ContentTypeEntry,
  type ContentWorkout,
  type CustomWorkoutRecord,
  type IndexedItem,
  type WorkoutAllowances,
} from './records';
import { Restfire } from './restfire';
import { contentDataKey, readStoredContent, type StoredContent } from './stored-content';

export interface KvApiOptions {
  addresses: ContentAddresses;
  /** Of the content API's client. */
  publicKey?: string;
  /** "web", "ios", "android" or "tvos". */
  platform?: string;
  env?: ContentEnvironment;
  language?: string;
  /** The customer whose content is served. */
  customDataKey?: string;
  /** Nothing comes from Cloud Firestore, even where it is available. */
  ignoreFirebase?: boolean;
  /** The documents of Cloud Firestore; nothing while it hasn't been started. */
  getDocuments?: () => Promise<ContentDocuments | undefined>;
  /** A custom workout that the device holds already, so that it opens and plays without a network. */
  findOwnWorkout?: (id: string) => CustomWorkoutRecord | undefined;
  /**
   * The first load doesn't wait for the learning library, which comes from a database that may be slow or silent. What
   * arrives later is followed by an `onDataRefresh` of its own. Nor does it wait long for the other types that few pages
   * need, once the rest is there.
   */
  libraryFollows?: boolean;
  /** By platform. */
  analytics?: Record<string, AnalyticsIds>;
  /** A load has ended and the content can be read. */
  onReady?: () => void;
  /** Follows `onReady` at once. */
  onDataRefresh?: () => unknown;
}

/** Without these there is nothing to do here. At a first start, another type that gets no answer keeps nobody out. */
const ESSENTIAL: readonly ContentDataType[] = ['exercises', 'workouts', 'uiTranslations'];

type ContentEntries = { [Type in ContentDataType]?: ContentTypeEntry<ContentRecords[Type]> };

/** A member for each data type, `workouts` for one, and one for its versions. A load sets them. */
const ContentFields = class {} as new () => ContentEntries & TypeVersions;

/**
 * Serves the content: every data type as a list and by slug, in one environment and language. A load asks which builds
 * are current, downloads those that the device lacks, and takes the others from the device. Several clients can run
 * side by side; they share what they downloaded.
 */
export class KvApi extends ContentFields {
  /** The signed-in member. */
  uid?: string;
  goal: GoalsData;
  plan: PlansApi;
  assets: AssetsApi;
  restfire?: Restfire;
  analytics?: KpiAnalytics;

  /** Milliseconds. Content released since then counts as new, see the release badges. */
  currentReleaseTimestamp = 0;
  previousReleaseTimestamp = 0;

  dataVersions: ContentVersions['dataVersions'] = {};
  customerDataVersions: ContentVersions['customerDataVersions'] = {};
  /** Every item but assessment exercises and texts by its slug. Those of earlier languages stay until replaced. */
  readonly searchKey: SlugIndex = Object.create(null);

  /** The first lessons are still on their way to this device, so nobody can say yet that one doesn't exist. */
  awaitsLibrary = false;

  readonly platform?: string;
  readonly publicKey?: string;
  readonly customDataKey: string;
  readonly ignoreFirebase: boolean;
  env: ContentEnvironment;
  language: string;
  /** Of the interface's texts: another one than the content's while they stand in for texts that can't be had. */
  textLanguage: string;
  onReady: KvApiOptions['onReady'];
  onDataRefresh: KvApiOptions['onDataRefresh'];

  private latestLoad = new AbortController();
  private latestInstallation: Promise<void> = Promise.resolve();
  /** Downloads on their way to the device. */
  private storing: Promise<void>[] = [];
  private vainLoads = 0;
  private vainLoad?: AbortSignal;

  /** Starts the first load. */
  constructor(readonly options: KvApiOptions) {
    super();
    this.platform = options.platform;
    this.publicKey = options.publicKey;
    this.customDataKey = options.customDataKey || 'kavora';
    this.ignoreFirebase = options.ignoreFirebase ?? false;
    this.env = options.env || 'prod';
    this.language = options.language || 'en';
    this.textLanguage = this.language;
    this.onReady = options.onReady;
    this.onDataRefresh = options.onDataRefresh;
    this.goal = this.createGoals();
    this.plan = new PlansApi(options.addresses.plans);
    this.assets = new AssetsApi(options.addresses.realtimeDatabase);
    void this.setupData();
  }

  isWeb = () => this.platform === 'web';
  isMobile = () => this.platform === 'ios' || this.platform === 'android';
  isTvOS = () => this.platform === 'tvos';

  /** Opens the realtime database for a member; the same member again brings a new token. */
  signIn(uid: string, idToken: string) {
    if (this.restfire && this.uid === uid) {
      this.restfire.updateToken(idToken);
      return;
    }
    this.restfire?.toggleOnline(false);
    this.uid = uid;
    this.restfire = new Restfire(this.options.addresses.realtimeDatabase, idToken);
  }

  initAnalytics() {
    const ids = this.options.analytics?.[this.platform ?? ''];
    if (ids) this.analytics = new KpiAnalytics(ids.trackingId, ids.appName, this);
  }

  /** The item of any type with a slug. */
  search(slug: string): IndexedItem | undefined {
    const missing = this.env === 'dev' ? [] : CONTENT_DATA_TYPES.filter((dataType) => !this[dataType]);
    for (const dataType of missing) console.error('not loaded:', dataType);
    if (missing.length) throw new Error('KvApi is not ready yet');
    return this.searchKey[slug];
  }

  /** Members' own workouts. */
  readonly customWorkout = {
    get: async (id: string): Promise<ContentWorkout | undefined> => {
      if (!id) return undefined;
      this.checkExercises();
      const own = this.options.findOwnWorkout?.(id);
      if (own) return this.hydrateCustomWorkout(own, id);
      return fetchCustomWorkout(id, this.searchKey, this.options.addresses.cloudFunctions);
    },
  };

  /** Workouts as they are stored now, released or not. */
  readonly firestoreWorkout = {
    get: async (slug: string): Promise<ContentWorkout | undefined> => {
      if (!slug) return undefined;
      this.checkExercises();
      return fetchFirestoreWorkout(await this.options.getDocuments?.(), this.searchKey, slug);
    },
  };

  private checkExercises() {
    if (!this.exercises?.data.length) {
      throw new Error('wait for kvApi data to be initialized before calling customWorkout.get');
    }
  }

  /** Any workout: ids of custom workouts begin with a hyphen. */
  async getKavoraWorkout(slug: string): Promise<ContentWorkout | undefined> {
    if (!slug) return undefined;
    if (slug.startsWith('-')) return this.customWorkout.get(slug);
    return this.workouts?.get(slug) ?? this.firestoreWorkout.get(slug);
  }

  hydrateCustomWorkout(record: CustomWorkoutRecord, slug?: string): Promise<ContentWorkout> {
    return hydrateCustomWorkout(this.searchKey, record, slug);
  }

  getOldSharedWorkout(id: string): Promise<ContentWorkout> {
    return fetchOldSharedWorkout(this.searchKey, id, this.options.addresses.oldContentApi);
  }

  getAllowancesFromCategory(category?: unknown): WorkoutAllowances {
    return getCategoryAllowances(category);
  }

  /** Loads everything in a language, also when it is the present one. */
  changeLanguage(language: string): Promise<void> {
    this.language = language;
    return this.updateData();
  }

  async changeEnvironment(requested?: ContentEnvironment | null): Promise<void> {
    const env = requested || 'prod';
    if (env === this.env) return;
    this.env = env;
    await this.updateData();
  }

  updateData(): Promise<void> {
    return this.setupData();
  }

  /**
   * Loads everything and says so. When loads overlap, the last one installs its content; the others are ready when it
   * is.
   */
  async setupData(): Promise<void> {
    this.latestLoad.abort();
    this.latestLoad = new AbortController();
    const { signal } = this.latestLoad;
    this.latestInstallation = new Promise((resolve) => {
      signal.addEventListener('abort', () => resolve());
      this.install(signal)
        .catch((error) => console.error('content not loaded', error))
        .then(resolve);
    });

    let installation: Promise<void>;
    do {
      installation = this.latestInstallation;
      await installation;
    } while (installation !== this.latestInstallation);

    this.onReady?.();
    if (!signal.aborted) this.onDataRefresh?.();
    // A change of the language ends in a reload of the page, which would cut the writes off.
    await Promise.all(this.storing.splice(0));
  }

  /** Everything is fetched side by side and then replaced in one go. What can't be had stays as it was. */
  private async install(signal: AbortSignal): Promise<void> {
    // The device's builds are read while the network answers which ones are current.
    const { env, language, customDataKey } = this;
    const reading = Promise.all(
      CONTENT_DATA_TYPES.map((dataType) =>
        readStoredContent(contentDataKey({ customDataKey, dataType, env, language })),
      ),
    );
    await this.getAllVersions(reading.then(([first]) => Boolean(first.items ?? this.exercises?.data.length)));
    const stored = await reading;
    if (signal.aborted) return;

    const loads = this.loadContent(stored, signal);
    const isFollower = CONTENT_DATA_TYPES.map((dataType, position) => this.mayFollow(dataType, stored[position]));
    const core = Promise.all(loads.filter((_, position) => !isFollower[position]));
    const inTime = (load: Promise<unknown[] | undefined>, position: number) => {
      if (!isFollower[position]) return load;
      const patience = CONTENT_DATA_TYPES[position] === 'learningLibrary' ? 0 : PATIENCE.dispensable;
      return core.then(() => within(patience, load));
    };
    const [lists] = await Promise.all([Promise.all(loads.map(inTime)), this.loadGoals(signal)]);
    if (signal.aborted) return;

    for (const [position, dataType] of CONTENT_DATA_TYPES.entries()) {
      const items = lists[position] ?? stored[position].items;
      if (items || !this[dataType]) setupContentDataType(this, dataType, items ?? []);
    }
    this.awaitsLibrary = false;
    for (const [position, dataType] of CONTENT_DATA_TYPES.entries()) {
      if (lists[position]) continue;
      if (isFollower[position]) void this.followUp(dataType, loads[position], signal);
      // The application may stay open for days. Pages with a client of their own are soon left.
      else if (this.options.libraryFollows && !this[dataType]?.data.length) this.askAgainLater(signal);
    }
  }

  /** Whether the first screen can do without a type that the device lacks. */
  private mayFollow(dataType: ContentDataType, { items }: StoredContent): boolean {
    if (!this.options.libraryFollows || ESSENTIAL.includes(dataType)) return false;
    return dataType === 'learningLibrary' ? !this.learningLibrary?.data.length : !items;
  }

  private async followUp(dataType: ContentDataType, load: Promise<unknown[] | undefined>, signal: AbortSignal) {
    const isMissing = !this[dataType]?.data.length;
    if (dataType === 'learningLibrary') this.awaitsLibrary = isMissing;
    const items = await load;
    if (signal.aborted) return;
    if (dataType === 'learningLibrary') this.awaitsLibrary = false;
    if (items) this.installLate(dataType, items);
    else if (isMissing) this.askAgainLater(signal);
    else return;
    this.onDataRefresh?.();
  }

  /** Each time later, and at once when the network is back; another load takes its place. */
  private askAgainLater(signal: AbortSignal) {
    // Several types may be missing.
    if (signal.aborted || this.vainLoad === signal) return;
    this.vainLoad = signal;
    const askAgain = () => void (signal.aborted || this.updateData());
    setTimeout(askAgain, Math.min(PATIENCE.missingContent * 2 ** this.vainLoads++, PATIENCE.betweenLoads));
    this.askAgainOnline(signal);
  }

  private askAgainOnline(signal: AbortSignal) {
    globalThis.addEventListener?.('online', () => void this.updateData(), { once: true, signal });
  }

  /** Collections hold the items that were there when they were set up, and categories hold collections. */
  private installLate(lateType: ContentDataType, items: unknown[]) {
    setupContentDataType(this, lateType, items);
    for (const dataType of ['collections', 'collectionCategories', 'superCategories'] as const) {
      setupContentDataType(this, dataType, this[dataType]?.data ?? []);
    }
  }

  /** Asks which builds are current, briefly where there is content to go on with. What stays unanswered is kept. */
  async getAllVersions(hasContent = Promise.resolve(false)): Promise<void> {
    const { signal: load } = this.latestLoad;
    const patience = new AbortController();
    const asking = readContentVersions(this.options.addresses, this.env, patience.signal);
    await within((await hasContent) ? PATIENCE.versionsWithContent : PATIENCE.versionsWithoutContent, asking);
    patience.abort();
    const versions = await asking;
    if (!load.aborted) Object.assign(this, versions);
  }

  private createGoals(signal?: AbortSignal): GoalsData {
    const { env, language, publicKey, dataVersions } = this;
    return new GoalsData({
      contentApi: this.options.addresses.contentApi,
      publicKey,
      env,
      language,
      dataVersions,
      signal,
    });
  }

  /** Plans that come late take their places then; until there are any, each is asked for by itself. */
  private async loadGoals(signal: AbortSignal): Promise<void> {
    const { dataVersions } = this;
    const goals = this.createGoals(signal);
    const take = () => {
      if (signal.aborted || (!goals.data.length && this.goal.data.length)) return;
      this.goal = goals;
      this.plan = new PlansApi(this.options.addresses.plans, goals.data);
    };
    const loading = goals.initializeData().then(() => goals.updateData(dataVersions));
    void loading.then(take);
    await within(this.standInPatience, loading);
    take();
  }

  /** Where nothing asks again, it is worth a longer wait. */
  private get standInPatience(): number {
    return this.options.libraryFollows ? PATIENCE.dispensable : PATIENCE.download;
  }

  private loadContent(stored: StoredContent[], signal: AbortSignal): Promise<unknown[] | undefined>[] {
    const { env, language, customDataKey, customerDataVersions, ignoreFirebase } = this;
    const { getDocuments, addresses, libraryFollows } = this.options;
    // Builds refer to each other: new workouts name exercises that only the new exercises hold.
    const onStandIn = async (until?: Promise<unknown>) => {
      await Promise.all([until, this.latestInstallation]);
      if (libraryFollows) this.askAgainLater(signal);
    };
    const versions = CONTENT_DATA_TYPES.map((dataType) => this[`${dataType}Versions`]);
    if (versions.some(Boolean) && versions.includes(undefined)) void onStandIn();
    // What the device holds may have been left half renewed by the visit before.
    else if (libraryFollows && versions.includes(undefined)) this.askAgainOnline(signal);

    this.textLanguage = language;
    const onStoring = (storing: Promise<void>) => void this.storing.push(storing);
    const source = {
      onStoring,
      ignoreFirebase,
      cloudFunctions: addresses.cloudFunctions,
      getDocuments,
      patience: this.standInPatience,
      signal,
    };
    return CONTENT_DATA_TYPES.map((dataType, position) => {
      const versions = this[`${dataType}Versions`];
      const build = { dataType, versions, customerDataVersions, env, language, customDataKey };
      const onItsStandIn = (until: Promise<unknown>, otherLanguage?: string) => {
        if (dataType === 'uiTranslations' && otherLanguage && !signal.aborted) this.textLanguage = otherLanguage;
        void onStandIn(until);
      };
      return loadContentDataType({ ...build, ...source, onStandIn: onItsStandIn }, stored[position]);
    });
  }
}
