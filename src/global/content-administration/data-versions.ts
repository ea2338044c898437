/** The numbers that tell every content client which build is current. Everything here rejects when it fails. */
import { type ContentDataType, makeRequest } from '../../packages/kv-api';
import { realtimeDb } from '../cloud/firebase';
import { hasUnsentWrites } from '../cloud/unsent-writes';
import { serviceAddresses } from '../deployment/deployment';

/** By environment, or by customer. */
export type Versions = Partial<Record<string, number>>;

/** Offline the database holds a write back without a word. */
const PATIENCE_MS = 20_000;

async function read(node: string): Promise<Versions> {
  const url = `${serviceAddresses.realtimeDatabase}/${node}.json`;
  return ((await makeRequest({ method: 'GET', url, signal: AbortSignal.timeout(PATIENCE_MS) })) as Versions) ?? {};
}

async function write(path: string, version: number): Promise<void> {
  if (!realtimeDb) throw new Error('error, not deploying');
  const [database, { ref, set }] = await Promise.all([realtimeDb(), import('firebase/database')]);
  await new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('The database has not confirmed the new version.')), PATIENCE_MS);
    void set(ref(database, path), version)
      .then(resolve, reject)
      .finally(() => clearTimeout(timer));
  });
}

export const readDataVersions = (dataType: ContentDataType) => read(`${dataType}DataVersions`);

export const readCustomerDataVersions = () => read('customerDataVersions');

export const nextVersion = (versions: Versions | null | undefined, name: string): number => (versions?.[name] ?? 0) + 1;

/** Writes the named environments alone: somebody else may be deploying another. */
export async function setDataVersions(dataType: ContentDataType, versions: Record<string, number>): Promise<void> {
  await Promise.all(Object.entries(versions).map(([env, version]) => write(`${dataType}DataVersions/${env}`, version)));
}

/** A further customer has one number for all data types and environments. */
export const setCustomerDataVersion = (customer: string, version: number) =>
  write(`customerDataVersions/${customer}`, version);

/** After a lost network the edits may take longer to arrive than a deployment, which would lack them and pass for done. */
export async function expectEditsSent(): Promise<void> {
  if (await hasUnsentWrites()) throw new Error('Your latest changes have not been sent yet. Try again in a minute.');
}

/** Deploys a type that members read from its documents, without a build. */
export async function raiseDataVersion(dataType: ContentDataType, environment: string): Promise<void> {
  await expectEditsSent();
  await setDataVersions(dataType, { [environment]: nextVersion(await readDataVersions(dataType), environment) });
}
