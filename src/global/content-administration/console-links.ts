/** Pages of the cloud's console; `openInAppBrowser` opens them. */
import { deployment } from '../deployment/deployment';

const { cloudConsoleHost, assetsBucket, firebase } = deployment;

/** Keeps the slashes of a path, and nothing else that means something in an address. */
export const encodePath = (path: string): string => path.split('/').map(encodeURIComponent).join('/');

export const storageFileConsoleUrl = (path: string, bucket = assetsBucket): string =>
  `${cloudConsoleHost}/storage/browser/_details/${bucket}/${encodePath(path)};tab=live_object?project=${firebase.projectId}`;
