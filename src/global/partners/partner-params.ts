import { callCloudFunction } from '../cloud/call-cloud-function';

/** What a partner's link says about the visitor. */
export interface PartnerParams {
  email?: string;
  wellhubId?: string;
}

/** Only the backend can read what the partner encrypted. A link that it can't read rejects. */
export const decodePartnerParams = (params: PartnerParams): Promise<PartnerParams | undefined> =>
  callCloudFunction<PartnerParams>('decodeParams', params);
