import { setDefaultResultOrder } from 'node:dns';
import { fileURLToPath } from 'node:url';
import { deployment } from '../src/global/deployment/deployment';

// The database emulator sends its events to 127.0.0.1, also where `localhost` is ::1 first.
setDefaultResultOrder('ipv4first');

const { emulators } = deployment;
const portOf = (url: string) => Number(new URL(url).port);

/** Every port of the local cloud; the application knows the same ones from its deployment settings. */
export const ports = {
  page: emulators.appPort,
  firestore: emulators.firestorePort,
  authentication: emulators.authPort,
  functions: portOf(emulators.functionsUrl),
  realtimeDatabase: portOf(emulators.realtimeDatabaseUrl),
  contentInterface: portOf(emulators.contentApiBaseUrl),
  storage: portOf(emulators.storageBaseUrl),
};

export const pageUrl = `http://localhost:${ports.page}`;
export const projectId = deployment.firebase.projectId;
export const assetsBucket = deployment.assetsBucket;
/** The path before a function's name. */
export const functionsPath = new URL(emulators.functionsUrl).pathname;

export const repositoryFolder = fileURLToPath(new URL('..', import.meta.url));
/** What the local cloud remembers between two starts, and its logs. */
export const stateFolder = fileURLToPath(new URL('../.local-cloud/', import.meta.url));
