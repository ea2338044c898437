import { type AnalyticsIds, KpiAnalytics } from './analytics';
import { AssetsApi } from './assets-api';
import { contentDataKey, loadContentDataType, readStoredVersion, type VersionMap } from './content-data';
import type { ContentDocuments } from './content-documents';
import { fetchCustomWorkout, fetchOldSharedWorkout, hydrateCustomWorkout } from './custom-workouts';
import { GoalsData, PlansApi } from './goals';
import { hydrateWorkout, installContentDataType, type SlugIndex } from './hydration';
import { getCategoryAllowances } from './option-tables';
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
  type StoredWorkout,
  type WorkoutAllowances,
} from './records';
import { makeRequest } from './request';
import { Restfire } from './restfire';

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
  /** By platform. */
  analytics?: Record<string, AnalyticsIds>;
  /** A load has ended and the content can be read. */
  onReady?: () => void;
  /** Follows `onReady` at once. */
  onDataRefresh?: () => unknown;
}

type ContentFields = { [Type in ContentDataType]?: ContentTypeEntry<ContentRecords[Type]> } & {
  [Type in ContentDataType as `${Type}Versions`]?: VersionMap | null;
};

/** A member for each data type, `workouts` for one, and one for its versions by environment. A load sets them. */
const ContentFieldsBase = class {} as new () => ContentFields;

/** With content on the device, a start doesn't wait long for a network that doesn't answer. Milliseconds. */
const VERSION_TIMEOUT = { withContent: 4_000, withoutContent: 30_000 };

/**
 * Serves the content: every data type as a list and by slug, in one environment and language. A load asks which builds
 * are current, downloads those that the device lacks, and takes the others from the device. Several clients can run
 * side by side; they share what they downloaded.
 */
export class KvApi extends ContentFieldsBase {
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

  dataVersions: Record<string, unknown> = {};
  customerDataVersions: VersionMap = {};
  /** Every item but assessment exercises and texts by its slug. Those of earlier languages stay until replaced. */
  readonly searchKey: SlugIndex = Object.create(null);

  readonly platform?: string;
  readonly publicKey?: string;
  readonly customDataKey: string;
  readonly ignoreFirebase: boolean;
  env: ContentEnvironment;
  language: string;

  private latestLoad = new AbortController();
  private latestInstallation: Promise<void> = Promise.resolve();

  /** Starts the first load. */
  constructor(readonly options: KvApiOptions) {
    super();
    this.platform = options.platform;
    this.publicKey = options.publicKey;
    this.customDataKey = options.customDataKey || 'kavora';
    this.ignoreFirebase = options.ignoreFirebase ?? false;
    this.env = options.env || 'prod';
    this.language = options.language || 'en';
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
    if (ids) this.analytics = new KpiAnalytics(ids, this.language);
  }

  /** The item of any type with a slug. */
  search(slug: string): IndexedItem | undefined {
    const missing = this.env === 'dev' ? [] : CONTENT_DATA_TYPES.filter((dataType) => !this[dataType]);
    if (missing.length) {
      for (const dataType of missing) console.error(`${dataType} is not loaded`);
      throw new Error('KvApi is not ready yet');
    }
    return this.searchKey[slug];
  }

  /** Members' own workouts. */
  readonly customWorkout = {
    get: async (id: string): Promise<ContentWorkout | undefined> => {
      if (!id) return undefined;
      this.checkExercises();
      return fetchCustomWorkout(id, this.searchKey, this.options.addresses.cloudFunctions);
    },
  };

  /** Workouts as they are stored now, released or not. */
  readonly firestoreWorkout = {
    get: async (slug: string): Promise<ContentWorkout | undefined> => {
      if (!slug) return undefined;
      this.checkExercises();
      const documents = await this.options.getDocuments?.();
      const stored = await documents?.readDocument(`workouts/${slug}`);
      if (!stored) throw new Error(`workout ${slug} not found`);
      return hydrateWorkout(this.searchKey, stored as unknown as StoredWorkout);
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

  async changeEnvironment(env: ContentEnvironment | null = 'prod'): Promise<void> {
    if ((env ?? 'prod') === this.env) return;
    this.env = env ?? 'prod';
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
    const load = new AbortController();
    this.latestLoad = load;
    this.latestInstallation = this.install(load.signal);

    let installation: Promise<void>;
    do {
      installation = this.latestInstallation;
      await installation;
    } while (installation !== this.latestInstallation);

    this.options.onReady?.();
    if (!load.signal.aborted) this.options.onDataRefresh?.();
  }

  /** Never fails: what can't be loaded stays as it was. */
  private async install(signal: AbortSignal): Promise<void> {
    await this.getAllVersions();
    if (signal.aborted) return;
    await Promise.all([this.installGoals(signal), this.installContent(signal)]);
  }

  /** Asks which builds are current. A version that can't be had stays as it was. */
  async getAllVersions(): Promise<void> {
    const { realtimeDatabase, developmentVersions } = this.options.addresses;
    const exercises = contentDataKey(this.customDataKey, 'exercises', this.env, this.language);
    const hasContent = (await readStoredVersion(exercises)) >= 0;
    const timeout = hasContent ? VERSION_TIMEOUT.withContent : VERSION_TIMEOUT.withoutContent;
    const read = async (record: string, take: (versions: never) => void, address = realtimeDatabase) => {
      try {
        take(await makeRequest<never>({ method: 'GET', url: `${address}/${record}.json`, timeout }));
      } catch (error) {
        console.warn(`${record} error`, error);
      }
    };

    const typeAddress = this.env === 'dev' ? developmentVersions : realtimeDatabase;
    await Promise.all([
      read('dataVersions', (versions: Record<string, Record<string, unknown>> | null) => {
        this.dataVersions = versions?.[this.env] ?? versions ?? {};
      }),
      read('customerDataVersions', (versions: VersionMap | null) => {
        this.customerDataVersions = versions ?? {};
      }),
      ...CONTENT_DATA_TYPES.map((dataType) =>
        read(
          `${dataType}DataVersions`,
          (versions: VersionMap | null) => {
            this[`${dataType}Versions`] = versions;
          },
          typeAddress,
        ),
      ),
    ]);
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

  private async installGoals(signal: AbortSignal) {
    const goals = this.createGoals(signal);
    await goals.initializeData();
    await goals.updateData(this.dataVersions);
    if (signal.aborted) return;
    this.goal = goals;
    this.plan = new PlansApi(this.options.addresses.plans, goals.data);
  }

  private async installContent(signal: AbortSignal) {
    const { env, language, customDataKey, customerDataVersions, ignoreFirebase } = this;
    const { getDocuments, addresses } = this.options;

    // All types are fetched at once. They are installed in their order, since a type refers to those before it.
    const loading = CONTENT_DATA_TYPES.map((dataType) =>
      loadContentDataType({
        dataType,
        versions: this[`${dataType}Versions`],
        customerDataVersions,
        env,
        language,
        customDataKey,
        ignoreFirebase,
        cloudFunctions: addresses.cloudFunctions,
        getDocuments,
        signal,
      }),
    );
    for (const [position, dataType] of CONTENT_DATA_TYPES.entries()) {
      const items = await loading[position];
      if (signal.aborted) return;
      // Without a network, the member goes on with what was loaded before.
      if (items || !this[dataType]) installContentDataType(this, dataType, items ?? []);
    }
  }
}
