import { type AnalyticsIds, KpiAnalytics } from './analytics';
import { AssetsApi } from './assets-api';
import type { ContentDataRequest } from './content-data';
import { type ContentDocuments, fetchFirestoreWorkout } from './content-documents';
import { type ContentInHand, ContentLoad, ESSENTIAL } from './content-load';
import {
  type ContentVersions,
  readContentVersions,
  type TypeVersions,
  type VersionAnswers,
  whenAllAnswered,
} from './content-versions';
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
import { contentDataKey, readStoredContent } from './stored-content';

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
   * The page may stay open for days: it is ready as soon as a first screen can be drawn, and goes on until it has
   * everything. Other clients are ready when all that can be had is there.
   */
  staysOpen?: boolean;
  /** By platform. */
  analytics?: Record<string, AnalyticsIds>;
  /** The content can be read. */
  onReady?: () => void;
  /** Follows `onReady` at once, and then everything that arrives later or is given up. */
  onDataRefresh?: () => unknown;
}

/** Their items hold those of earlier types. */
const HOLDERS: readonly ContentDataType[] = ['workouts', 'collections', 'collectionCategories', 'superCategories'];

type ContentEntries = { [Type in ContentDataType]?: ContentTypeEntry<ContentRecords[Type]> };

/**
 * A member for each data type, `workouts` for one, and one for its versions. A type has none while its first items are on
 * their way, and an empty one when they couldn't be had.
 */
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

  /** Each ends when it is known which builds are current, or that nobody tells. */
  latestVersions!: VersionAnswers;
  dataVersions: ContentVersions['dataVersions'] = {};
  customerDataVersions: ContentVersions['customerDataVersions'] = {};
  /** Every item but assessment exercises and texts by its slug. Those of earlier languages stay until replaced. */
  readonly searchKey: SlugIndex = Object.create(null);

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
    const missing = this.env === 'dev' ? [] : ESSENTIAL.filter((dataType) => !this[dataType]);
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

  /** What is there in time is set up in one go, and the rest as it arrives. What can't be had stays as it was. */
  private async install(signal: AbortSignal): Promise<void> {
    const requests = await this.prepareRequests(signal);
    if (signal.aborted) return;
    const load = new ContentLoad(requests);
    const hasLessons = !!this.learningLibrary?.data.length;
    const { staysOpen } = this.options;
    await Promise.all([staysOpen ? load.enough(hasLessons) : load.all(), this.loadGoals(requests[0])]);
    if (signal.aborted) return;
    const begun = new Map(load.inHand);
    this.setUp(begun);
    for (const request of requests) void this.follow(request, load, begun.get(request.dataType));
  }

  /** Takes a type's current build when it comes after the others, and asks again for one that doesn't come. */
  private async follow(request: ContentDataRequest, load: ContentLoad, begun?: ContentInHand) {
    const { dataType, stored, versions, signal } = request;
    const isCurrent = await load.arrivals.get(dataType);
    await this.latestInstallation;
    if (signal.aborted) return;
    const content = load.inHand.get(dataType);
    const isNews = content?.items !== begun?.items || !this[dataType];
    if (isNews) this.setUp(load.inHand, dataType);
    if (isNews) this.onDataRefresh?.();
    if (isCurrent || !this.options.staysOpen) return;
    // The others' answers tell whether there is a network.
    await whenAllAnswered(versions);
    if (!signal.aborted) this.askAgain(signal, !!stored.items && this.isOffline);
  }

  /** The device's builds are read while the network answers which ones are current. */
  private async prepareRequests(signal: AbortSignal): Promise<ContentDataRequest[]> {
    const { env, language, customDataKey, ignoreFirebase } = this;
    const { getDocuments, addresses } = this.options;
    const builds = CONTENT_DATA_TYPES.map((dataType) => ({ customDataKey, dataType, env, language }));
    void this.getAllVersions();
    const versions = this.latestVersions;
    const stored = await Promise.all(builds.map((build) => readStoredContent(contentDataKey(build))));
    return builds.map((build, position) => ({
      ...build,
      stored: stored[position],
      versions,
      cloudFunctions: addresses.cloudFunctions,
      ignoreFirebase,
      getDocuments,
      onStoring: (storing) => void this.storing.push(storing),
      signal,
    }));
  }

  /** All types that are in hand, or one that has come late or not at all, with those that hold its items. */
  private setUp(inHand: ReadonlyMap<ContentDataType, ContentInHand>, late?: ContentDataType) {
    for (const dataType of CONTENT_DATA_TYPES.slice(late && CONTENT_DATA_TYPES.indexOf(late))) {
      if (late && dataType !== late && !HOLDERS.includes(dataType)) continue;
      const content = inHand.get(dataType);
      if (content && dataType === 'uiTranslations') this.textLanguage = content.language;
      const isGivenUp = dataType === late || ESSENTIAL.includes(dataType);
      if (content || (isGivenUp && !this[dataType])) setupContentDataType(this, dataType, content?.items ?? []);
    }
  }

  private loadAgain = () => void this.updateData();

  /** At once when the network is back, and unless that will do, after a while that grows. Another load takes its place. */
  private askAgain(signal: AbortSignal, whenOnline: boolean) {
    globalThis.addEventListener?.('online', this.loadAgain, { once: true, signal });
    // Several types may be missing.
    if (whenOnline || this.vainLoad === signal) return;
    this.vainLoad = signal;
    const pause = Math.min(PATIENCE.missingContent * 2 ** this.vainLoads++, PATIENCE.betweenLoads);
    setTimeout(() => signal.aborted || this.loadAgain(), pause);
  }

  /** Nobody could say which builds are current. */
  private get isOffline(): boolean {
    return CONTENT_DATA_TYPES.every((dataType) => this[`${dataType}Versions`] === undefined);
  }

  /** Asks which builds are current. What stays unanswered is kept. */
  async getAllVersions(): Promise<void> {
    const { signal: load } = this.latestLoad;
    const patience = new AbortController();
    const keep = (versions: Partial<ContentVersions>) => (load.aborted ? versions : Object.assign(this, versions));
    this.latestVersions = readContentVersions(this.options.addresses, this.env, patience.signal, keep);
    await within(PATIENCE.versions, whenAllAnswered(this.latestVersions));
    patience.abort();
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
  private async loadGoals({ signal, stored, versions }: ContentDataRequest): Promise<void> {
    // The first download is kept with its version.
    if (!stored.items) await within(PATIENCE.versionsWithContent, versions.dataVersions);
    const goals = this.createGoals(signal);
    const take = () => {
      if (signal.aborted || (!goals.data.length && this.goal.data.length)) return;
      this.goal = goals;
      this.plan = new PlansApi(this.options.addresses.plans, goals.data);
    };
    const begun = goals.initializeData();
    const renewed = Promise.all([begun, versions.dataVersions]).then(() => goals.updateData(this.dataVersions));
    void renewed.then(take);
    await within(PATIENCE.dispensable, this.options.staysOpen ? begun : renewed);
    take();
  }
}
