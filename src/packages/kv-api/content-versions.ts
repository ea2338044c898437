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

/** Each ends with what is known once its own request has ended: one that stays silent holds up no other. */
export type VersionAnswers = { [Field in keyof ContentVersions]-?: Promise<ContentVersions[Field] | undefined> };

/** Asks which builds are current. `keep` takes what could be read and returns all that is known. */
export function readContentVersions(
  addresses: ContentAddresses,
  env: ContentEnvironment,
  signal: AbortSignal,
  keep: (versions: Partial<ContentVersions>) => Partial<ContentVersions>,
): VersionAnswers {
  const read = async (field: keyof ContentVersions, url: string, name: string) => {
    let answer: Partial<ContentVersions> = {};
    try {
      const versions = await makeRequest<Record<string, unknown> | null>({ method: 'GET', url, signal });
      answer = { [field]: field === 'dataVersions' ? (versions?.[env] ?? versions ?? {}) : versions };
    } catch (error) {
      console.warn(`${name} error`, error);
    }
    return keep(answer)[field];
  };

  const { realtimeDatabase, developmentVersions } = addresses;
  const typeAddress = env === 'dev' ? developmentVersions : realtimeDatabase;
  const ofTypes = CONTENT_DATA_TYPES.map((type) => {
    const field = `${type}Versions` as const;
    return [field, read(field, `${typeAddress}/${type}DataVersions.json`, `${type}DataVersions`)];
  });
  return {
    dataVersions: read('dataVersions', `${realtimeDatabase}/dataVersions.json`, 'dataVersion'),
    customerDataVersions: read(
      'customerDataVersions',
      `${realtimeDatabase}/customerDataVersions.json`,
      'customerDataVersion',
    ),
    ...Object.fromEntries(ofTypes),
  };
}

export const whenAllAnswered = (versions: VersionAnswers): Promise<unknown[]> => Promise.all(Object.values(versions));
