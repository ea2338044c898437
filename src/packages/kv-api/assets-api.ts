import { makeRequest } from './request';

/** A file of the public assets bucket. */
export interface AssetListing {
  /** The full path in the bucket. */
  name: string;
  timeCreated: string | number;
}

/** The lists of files that the bucket holds, for those who keep copies on the device. */
export class AssetsApi {
  constructor(private readonly realtimeDatabase: string) {}

  /** A folder's list, or that of two levels further down. What comes back is the database's word: check it. */
  async getAssets(folder: string, first?: string, second?: string): Promise<unknown> {
    const path = first && second ? `${folder}/${first}/${second}` : folder;
    return makeRequest({ method: 'GET', url: `${this.realtimeDatabase}/assets/${path}.json` });
  }
}
