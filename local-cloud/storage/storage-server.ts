import type { Auth } from 'firebase-admin/auth';
import { assetsBucket } from '../addresses';
import { type Handler, json } from '../server/http';
import type { AssetBucket } from './bucket';
import { deliver } from './deliver';
import { storageInterface } from './storage-interface';

/** The public address of the asset bucket, and the interface of Cloud Storage beside it. */
export function storageHandler(bucket: AssetBucket, auth: Auth): Handler {
  const answerLibrary = storageInterface(bucket, auth);
  const publicPath = `/${assetsBucket}/`;

  return async (request) => {
    if (request.path.startsWith('/v0/b/')) return answerLibrary(request);
    const file = request.path.startsWith(publicPath)
      ? await bucket.findOrSubstitute(request.path.slice(publicPath.length))
      : null;
    return file ? deliver(file, request.headers.range) : json({ error: 'There is no such file.' }, 404);
  };
}
