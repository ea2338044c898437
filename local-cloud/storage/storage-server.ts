import type { Auth } from 'firebase-admin/auth';
import { deployment } from '../../src/global/deployment/deployment';
import { assetsBucket } from '../addresses';
import { type Handler, json } from '../server/http';
import type { AssetBucket } from './bucket';
import { deliver } from './deliver';
import { findPartnerLogo, isPartnerLogo } from './partner-logos';
import { storageInterface } from './storage-interface';

/** The public address of the asset bucket, and the interface of Cloud Storage beside it. */
export function storageHandler(bucket: AssetBucket, auth: Auth): Handler {
  const answerLibrary = storageInterface(bucket, auth);
  const publicPath = `/${assetsBucket}/`;

  return async (request) => {
    if (request.path.startsWith('/v0/b/')) return answerLibrary(request);
    if (isPartnerLogo(request.path)) {
      const logo = findPartnerLogo(request.path);
      return logo ? deliver(logo) : json({ error: 'This partner has no logo.' }, 404);
    }
    // The marketing bucket holds pictures only, which are drawn like those of workouts.
    const path = request.path.replace(`/${deployment.marketingBucket}/`, `${publicPath}images/workouts/`);
    const file = path.startsWith(publicPath) ? await bucket.findOrSubstitute(path.slice(publicPath.length)) : null;
    return file ? deliver(file) : json({ error: 'There is no such file.' }, 404);
  };
}
