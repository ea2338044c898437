import { CONTENT_DATA_TYPES, type ContentAddresses, type ContentDataType, type ContentEnvironment } from './records';
import { makeRequest } from './request';

type VersionMap = Record<string, number>;

export interface ContentVersions extends TypeVersions {
  /** The versions of the environment by data type; only that of the goals is still used. */
  dataVersions: Record<string, unknown>;
  /** One version for everything in a customer's edition. */
  customerDataVersions: VersionMap | null;
}

/** The versions of each type by environment, `workoutsVersions` for one; null where the database has none. */
export type TypeVersions = { [Type in ContentDataType as `${Type}Versions`]?: VersionMap | null };

/** Asks which builds are current. What can't be read is missing from the answer. */
export async function readContentVersions(
  addresses: ContentAddresses,
  env: ContentEnvironment,
  signal: AbortSignal,
): Promise<Partial<ContentVersions>> {
  const versions: Record<string, unknown> = {};
  const read = async (field: string, url: string, name: string) => {
    try {
      versions[field] = await makeRequest({ method: 'GET', url, signal });
    } catch (error) {
      console.warn(`${name} error`, error);
    }
  };

  const { realtimeDatabase, developmentVersions } = addresses;
  const typeAddress = env === 'dev' ? developmentVersions : realtimeDatabase;
  await Promise.all([
    read('dataVersions', `${realtimeDatabase}/dataVersions.json`, 'dataVersion'),
    read('customerDataVersions', `${realtimeDatabase}/customerDataVersions.json`, 'customerDataVersion'),
    ...CONTENT_DATA_TYPES.map((type) =>
      read(`${type}Versions`, `${typeAddress}/${type}DataVersions.json`, `${type}DataVersions`),
    ),
  ]);

  const all = versions.dataVersions as Record<string, Record<string, unknown>> | null | undefined;
  if (all !== undefined) versions.dataVersions = all?.[env] ?? all ?? {};
  return versions;
}
