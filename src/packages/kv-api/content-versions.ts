import { CONTENT_DATA_TYPES, type ContentAddresses, type ContentDataType, type ContentEnvironment } from './records';
import { makeRequest } from './request';

export type VersionMap = Record<string, number>;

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
  const typeAddress = env === 'dev' ? addresses.developmentVersions : addresses.realtimeDatabase;
  const records = [
    { field: 'dataVersions', url: `${addresses.realtimeDatabase}/dataVersions.json` },
    { field: 'customerDataVersions', url: `${addresses.realtimeDatabase}/customerDataVersions.json` },
    ...CONTENT_DATA_TYPES.map((type) => ({ field: `${type}Versions`, url: `${typeAddress}/${type}DataVersions.json` })),
  ];
  const answers = await Promise.allSettled(records.map(({ url }) => makeRequest({ method: 'GET', url, signal })));

  const versions: Record<string, unknown> = {};
  const unread: string[] = [];
  for (const [position, answer] of answers.entries()) {
    const { field, url } = records[position];
    if (answer.status === 'fulfilled') versions[field] = answer.value;
    else unread.push(`${url} ${answer.reason}`);
  }
  if (unread.length) console.warn('content versions not read', unread);
  const all = versions.dataVersions as Record<string, Record<string, unknown>> | null | undefined;
  if (all !== undefined) versions.dataVersions = all?.[env] ?? all ?? {};
  return versions;
}
