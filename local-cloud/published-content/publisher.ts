import { createHash } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Firestore } from 'firebase-admin/firestore';
import { contentCustomerKeys } from '../../src/packages/kv-api/option-tables';
import { CONTENT_DATA_TYPES, type ContentDataType, type ContentGoal } from '../../src/packages/kv-api/records';
import { stateFolder } from '../addresses';
import { contentFolder } from '../content/read-content';
import { writeDocuments } from '../documents';
import type { DatabaseTree } from '../realtime/database-tree';
import { assetListings, contentAssetPaths } from '../storage/asset-paths';
import type { AssetBucket } from '../storage/bucket';
import { ContentBuilds } from './builds';
import { type ContentFiles, readContentFiles } from './content-files';
import type { ContentAudience, StoredContentItem } from './content-list';
import { readContentDocuments, replaceContentDocuments } from './content-store';
import { type KnownVersion, versionAtStart } from './versions';

/** Content that members wait for; "dev" is the staff's own. */
const ENVIRONMENTS = ['prod', 'beta', 'alpha'];
/** The application's own content has a version for each data type, further customers have one for everything. */
const [OWN_CUSTOMER, ...FURTHER_CUSTOMERS] = contentCustomerKeys;

/** Where the content comes from, and where its versions are kept between two starts. */
const OWN_PLACES = { contentFolder, versionsFile: join(stateFolder, 'versions.json') };

/** Seeds Firestore with the sample content, makes builds of it and tells browsers their versions. */
export class ContentPublisher {
  readonly builds = new ContentBuilds();
  /** By language. */
  goals: Record<string, ContentGoal[]> = {};

  /** Stays, or the first edit after midnight would move the dates of every data type. */
  private readonly seedingDay = new Date();
  private readonly known: Record<string, KnownVersion>;
  private readonly seeded = new Map<ContentDataType, StoredContentItem[]>();

  constructor(
    private readonly firestore: Firestore,
    private readonly tree: DatabaseTree,
    private readonly bucket: AssetBucket,
    private readonly places = OWN_PLACES,
  ) {
    this.known = readKnownVersions(places.versionsFile);
    tree.onWrite(() => this.noticeRaisedVersions());
  }

  /** Publishes what the files hold; of files that were published before, only data types that an edit changed. */
  async publishFiles(): Promise<ContentDataType[]> {
    const files = readContentFiles(this.seedingDay, this.places.contentFolder);
    const changed = CONTENT_DATA_TYPES.filter(
      (dataType) => digestOf(files.items[dataType]) !== digestOf(this.seeded.get(dataType)),
    );
    await Promise.all([
      ...changed.map((dataType) =>
        replaceContentDocuments(this.firestore, dataType, files.items[dataType], this.itemsOf(dataType)),
      ),
      writeDocuments(this.firestore, new Map(Object.entries(files.options))),
    ]);

    for (const dataType of changed) {
      const items = files.items[dataType];
      this.seeded.set(dataType, items);
      const version = this.nextVersion(dataType, items, files);
      this.addBuilds(dataType, OWN_CUSTOMER, version, items);
      this.tree.write(`${dataType}DataVersions`, Object.fromEntries(ENVIRONMENTS.map((name) => [name, version])));
    }
    for (const customer of changed.length > 0 ? FURTHER_CUSTOMERS : []) {
      const version = this.nextVersion(customer, files.items, files);
      for (const dataType of CONTENT_DATA_TYPES) this.addBuilds(dataType, customer, version, files.items[dataType]);
      this.tree.write(`customerDataVersions/${customer}`, version);
    }
    this.goals = files.goals;
    const goals = this.nextVersion('goals', files.goals, files);
    this.tree.write('dataVersions', Object.fromEntries(ENVIRONMENTS.map((name) => [name, { goals }])));

    this.bucket.setContentPaths(contentAssetPaths(files.items));
    for (const [folder, listing] of assetListings(this.bucket.list(''), files.changedAt)) {
      this.tree.write(`assets/${folder}`, listing);
    }
    return changed;
  }

  /** The documents of a data type as the files hold them. */
  itemsOf(dataType: ContentDataType): StoredContentItem[] {
    return this.seeded.get(dataType) ?? [];
  }

  /** Makes a build of the documents as they stand in Firestore. */
  async build(dataType: ContentDataType, audience: ContentAudience, version: number): Promise<void> {
    this.builds.add(dataType, audience, version, await readContentDocuments(this.firestore, dataType));
  }

  /** A workout in the form of the older sharing service. */
  findSharedWorkout(slug: string) {
    const workout = this.itemsOf('workouts').find(({ document }) => document.slug === slug)?.document;
    return workout && { name: workout.name, description: workout.description, exercises: workout.exercises };
  }

  private addBuilds(dataType: ContentDataType, customer: string, version: number, items: StoredContentItem[]): void {
    for (const environment of ENVIRONMENTS) this.builds.add(dataType, { customer, environment }, version, items);
  }

  private nextVersion(name: string, content: unknown, files: ContentFiles): number {
    const digest = digestOf(content);
    const version = versionAtStart(this.known[name], digest, files.changedAt);
    this.remember(name, { version, digest });
    return version;
  }

  /** Staff raise a version by writing it into the realtime database: for a customer, or for environments of a type. */
  private noticeRaisedVersions(): void {
    const notice = (name: string, path: string) => {
      const version = this.tree.read(path);
      const isRaised = typeof version === 'number' && version > (this.known[name]?.version ?? 0);
      if (isRaised) this.remember(name, { version, digest: null });
    };
    for (const customer of FURTHER_CUSTOMERS) notice(customer, `customerDataVersions/${customer}`);
    for (const dataType of CONTENT_DATA_TYPES) {
      for (const environment of ENVIRONMENTS) notice(dataType, `${dataType}DataVersions/${environment}`);
    }
  }

  private remember(name: string, version: KnownVersion): void {
    this.known[name] = version;
    writeFileSync(this.places.versionsFile, JSON.stringify(this.known, null, 2));
  }
}

const digestOf = (content: unknown): string =>
  createHash('sha1')
    .update(JSON.stringify(content) ?? '')
    .digest('hex');

function readKnownVersions(versionsFile: string): Record<string, KnownVersion> {
  try {
    return JSON.parse(readFileSync(versionsFile, 'utf8'));
  } catch {
    return {};
  }
}
