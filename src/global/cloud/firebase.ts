import type { Analytics } from 'firebase/analytics';
import { deleteApp, type FirebaseApp, initializeApp } from 'firebase/app';
import {
  type Auth,
  browserLocalPersistence,
  browserSessionPersistence,
  connectAuthEmulator,
  indexedDBLocalPersistence,
  initializeAuth,
  inMemoryPersistence,
} from 'firebase/auth';
import type { Database } from 'firebase/database';
import {
  CACHE_SIZE_UNLIMITED,
  connectFirestoreEmulator,
  doc,
  type Firestore,
  type FirestoreSettings,
  initializeFirestore,
  persistentLocalCache,
  persistentMultipleTabManager,
  setDoc,
} from 'firebase/firestore';
import type { Functions } from 'firebase/functions';
import type { RemoteConfig } from 'firebase/remote-config';
import type { FirebaseStorage } from 'firebase/storage';
import { deployment, hasPersistentCache, isEmulatorPage, keepsDocuments } from '../deployment/deployment';
import { isDeviceFull, lookForRoom } from '../deployment/full-device';
import { isInIframe } from './is-in-iframe';

/** A service that few pages need: the first call loads its code. */
type LazyService<Service> = () => Promise<Service>;

// The services of the cloud project. Each is absent until `initFirebase` ran, and always in a framed page.
export let firestoreDb: Firestore | undefined;
/** Comes without the code for provider popups: pass `browserPopupRedirectResolver` to `signInWithPopup`. */
export let firebaseAuth: Auth | undefined;
/** To call a function, `callCloudFunction` is shorter. */
export let cloudFunctions: LazyService<Functions> | undefined;
export let realtimeDb: LazyService<Database> | undefined;
export let cloudStorage: LazyService<FirebaseStorage> | undefined;
/** These two have no emulator and are absent in the local cloud too. */
export let firebaseAnalytics: LazyService<Analytics> | undefined;
export let remoteConfig: LazyService<RemoteConfig> | undefined;

/** A start on a slow network goes on with the values of the last one. */
const REMOTE_CONFIG_PATIENCE_MS = 5000;

const emulatedAuthUrl = `http://localhost:${deployment.emulators.authPort}`;

/** Starts the cloud services, before any component is loaded. */
export function initFirebase(): FirebaseApp | undefined {
  if (isInIframe()) return undefined;

  const app = initializeApp(deployment.firebase);
  const emulated = isEmulatorPage();

  const lasting = [indexedDBLocalPersistence, browserLocalPersistence];
  firebaseAuth = initializeAuth(app, {
    // The first one keeps the sign-in, and takes it over from where another start has left it.
    persistence: [...(isDeviceFull() ? lasting.reverse() : lasting), browserSessionPersistence],
  });
  limitAccountLookUp(firebaseAuth);
  if (keepsDocuments()) void lookForRoom();
  firestoreDb = initializeFirestore(app, firestoreSettings());
  // A page that the browser kept while it was left has lost its lines, which the database would notice seconds later.
  addEventListener('pageshow', ({ persisted }) => persisted && dispatchEvent(new Event('online')));

  cloudFunctions = once(async () => {
    const { connectFunctionsEmulator, getFunctions } = await import('firebase/functions');
    if (!emulated) return getFunctions(app, deployment.cloudFunctionsBaseUrl);
    const functions = getFunctions(app);
    connectFunctionsEmulator(functions, ...hostAndPort(deployment.emulators.functionsUrl));
    return functions;
  });
  realtimeDb = once(async () => {
    const { connectDatabaseEmulator, getDatabase } = await import('firebase/database');
    const database = getDatabase(app);
    if (emulated) connectDatabaseEmulator(database, ...hostAndPort(deployment.emulators.realtimeDatabaseUrl));
    return database;
  });
  cloudStorage = once(async () => {
    const { connectStorageEmulator, getStorage } = await import('firebase/storage');
    const storage = getStorage(app);
    if (emulated) connectStorageEmulator(storage, ...hostAndPort(deployment.emulators.storageBaseUrl));
    return storage;
  });

  if (emulated) {
    connectFirebaseEmulators(firebaseAuth, firestoreDb);
  } else {
    firebaseAnalytics = once(async () => (await import('firebase/analytics')).getAnalytics(app));
    remoteConfig = once(async () => {
      const config = (await import('firebase/remote-config')).getRemoteConfig(app);
      config.settings.fetchTimeoutMillis = REMOTE_CONFIG_PATIENCE_MS;
      return config;
    });
  }
  return app;
}

/** Then the member is who the device remembers, as without a network. */
const LOOK_UP_PATIENCE_MS = 4000;

/**
 * Before the library says who is signed in, it asks the cloud about the account, and gives a line that is silent half a
 * minute. Nothing of the member could be shown until then.
 */
function limitAccountLookUp(auth: Auth) {
  let isLookedUp = false;
  void auth.authStateReady().then(() => (isLookedUp = true));
  const { fetch } = window;
  window.fetch = (request, options) => {
    const isLookUp = !isLookedUp && /(identitytoolkit|securetoken)\.googleapis\.com/.test(String(request));
    return fetch(request, isLookUp ? { ...options, signal: AbortSignal.timeout(LOOK_UP_PATIENCE_MS) } : options);
  };
}

/** Works with another account while the page stays whose it is. Nothing of that sign-in outlasts the work. */
export async function withSeparateAuth<Result>(work: (auth: Auth) => Promise<Result>): Promise<Result> {
  const app = initializeApp(deployment.firebase, crypto.randomUUID());
  try {
    const auth = initializeAuth(app, { persistence: inMemoryPersistence });
    if (isEmulatorPage()) connectAuthEmulator(auth, emulatedAuthUrl, { disableWarnings: true });
    return await work(auth);
  } finally {
    await deleteApp(app);
  }
}

function hostAndPort(url: string): [string, number] {
  const { hostname, port } = new URL(url);
  return [hostname, Number(port)];
}

function firestoreSettings(): FirestoreSettings {
  const settings = { experimentalForceLongPolling: true, ignoreUndefinedProperties: true };
  if (!hasPersistentCache()) return settings;
  return {
    ...settings,
    localCache: persistentLocalCache({
      cacheSizeBytes: CACHE_SIZE_UNLIMITED,
      tabManager: persistentMultipleTabManager(),
    }),
  };
}

/** Turns to this machine. Nothing may have used the authentication service before. */
function connectFirebaseEmulators(auth: Auth, db: Firestore) {
  console.debug('running on Firebase emulator');
  connectAuthEmulator(auth, emulatedAuthUrl, { disableWarnings: true });
  connectFirestoreEmulator(db, 'localhost', deployment.emulators.firestorePort);
  Object.assign(window, {
    createDoc: (path: string, data: Record<string, unknown>) => setDoc(doc(db, path), data),
  });
}

/** One service for the page; a failed download is tried again with the next call. */
function once<Service>(start: LazyService<Service>): LazyService<Service> {
  let service: Promise<Service> | undefined;
  return () => {
    service ??= start().catch((error) => {
      service = undefined;
      throw error;
    });
    return service;
  };
}
