import { claim } from '../access/redeem';
import { identifyCaller } from '../caller';
import type { CloudServices } from '../cloud';
import { type CloudRequest, type CloudResponse, json } from './http';

export const TV_LINK_PATH = '/v1/tvos-auth/';

/** Gives the TV that shows a code, tvCodes/{code}, to the member who sends it, also again when the answer got lost. */
export async function linkTv({ method, path, headers }: CloudRequest, cloud: CloudServices): Promise<CloudResponse> {
  if (method !== 'POST') return json({ error: 'A link is made with POST.' }, 405);
  const [code, uid] = path.slice(TV_LINK_PATH.length).split('/');
  const caller = await identifyCaller(cloud.auth, headers.authorization?.replace(/^Bearer /i, ''));
  if (!caller) return json({ error: 'Sign in first.' }, 401);
  if (caller.uid !== uid) return json({ error: 'This is somebody else’s account.' }, 403);
  const isLinked = await claim(cloud.firestore, 'tvCodes', code, uid);
  return isLinked ? json({ success: true }) : json({ error: 'No TV shows this code.' }, 404);
}
