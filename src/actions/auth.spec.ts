/*
 * Runs the real sign-in and sign-out actions with the real reducers, while the services around
 * them are fakes that share the `service` object. `startPage` loads the modules afresh and lets
 * them watch the authentication state; after that, `report` plays the authentication service and
 * hands a user, or null, to the observer. The tests then look at the store, at the fake database,
 * or at `service.events`, where actions and side effects stand in one list, so that their order
 * can be checked.
 */
import type { AuthCredential, User } from 'firebase/auth';
import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { type Action, ActionType } from '../reducers/action-types';
import type { AppStore } from '../stores/app-store';
// Read here, so that no test waits for the files that its pages load.
import './auth';

/**
 * Vitest moves `vi.mock` above the imports, so its factories can only reach a variable that
 * `vi.hoisted` has moved up as well.
 */
const service = vi.hoisted(() => ({
  auth: { currentUser: null as unknown, signOut: vi.fn(async () => {}) },
  observe: (_user: unknown): unknown => undefined,
  preferences: new Map<string, string>(),
  kvApi: {
    language: 'de',
    currentReleaseTimestamp: 0,
    signIn: vi.fn(),
    changeEnvironment: vi.fn(async () => {}),
    changeLanguage: vi.fn(async () => {}),
  },
  analytics: vi.fn(async () => {}),
  merge: vi.fn(async () => {}),
  hasUnsentWrites: vi.fn(async () => false),
  isAnotherTabAtWork: vi.fn(async () => false),
  confirmAction: vi.fn(async (_question: object) => false),
  /** What happened, in order: actions, and the steps that leave no action. */
  events: [] as string[],
}));

vi.mock('firebase/auth', () => ({
  // Keeps the latest observer, so after another `startPage` a report goes to the new page and no
  // longer to the old one.
  onAuthStateChanged: (_auth: unknown, observer: typeof service.observe) => {
    service.observe = observer;
  },
  onIdTokenChanged: vi.fn(),
  // The credential is itself a user here: whoever is passed in becomes the one who is signed in.
  signInWithCredential: (_auth: unknown, user: User) => report(user),
}));
vi.mock('firebase/firestore', () => import('../global/cloud/testing/fake-firestore'));
vi.mock('@ionic/core', () => ({}));
vi.mock('../global/ui/loading', () => ({
  presentLoading: async () => {},
  whileLoading: (work: () => unknown) => work(),
}));
vi.mock('../global/ui/alert', () => ({ confirmAction: service.confirmAction }));
vi.mock('../global/routing/go-to', () => ({ showAddress: (address: string) => service.events.push(address) }));
vi.mock('../global/environment/other-tabs', () => ({
  answerOtherTabs: () => {},
  isAnotherTabAtWork: service.isAnotherTabAtWork,
}));
vi.mock('../global/cloud/unsent-writes', () => ({
  hasUnsentWrites: service.hasUnsentWrites,
  clearDeviceCopy: async () => service.events.push('copy'),
}));
vi.mock('../global/cloud/firebase', () => ({ firebaseAuth: service.auth, firestoreDb: {} }));
vi.mock('../global/content/content-client', () => ({ kvApi: service.kvApi }));
vi.mock('../global/analytics/analytics', () => ({
  AnalyticsEvent: {},
  identifySignedInUser: service.analytics,
  logFirebaseEvent: vi.fn(),
  trackEvent: vi.fn(),
  trackPixelRegistration: vi.fn(),
}));
vi.mock('../global/cloud/call-cloud-function', () => ({ callCloudFunction: service.merge }));
vi.mock('./global-modal', () => ({ checkEmailVerificationRequired: () => () => service.events.push('e-mail gate') }));
vi.mock('./workout-player', () => ({ applyWorkoutSettings: vi.fn() }));
vi.mock('./workout-player-analytics', () => ({ getGymPassId: vi.fn(), trackWellhubEvent: vi.fn() }));
vi.mock('../stores/preferences', () => ({
  getPreference: async (key: string) => service.preferences.get(key),
  setPreference: async (key: string, value: string) => service.preferences.set(key, value),
  // Records the call before it deletes. Without a spared key nothing is left; removing entries
  // from a Map during the loop over its keys is allowed.
  clearPreferences: async (spared?: string) => {
    service.events.push('clear');
    for (const key of service.preferences.keys()) if (key !== spared) service.preferences.delete(key);
  },
}));

/**
 * The two times differ, as they do for somebody who has signed in before; the test of a newcomer
 * sets both to the same day.
 */
const account = (fields: Partial<User> = {}): User =>
  ({
    uid: 'anna',
    displayName: null,
    email: 'anna@example.com',
    emailVerified: true,
    providerData: [{ providerId: 'password' }],
    metadata: { creationTime: 'Monday', lastSignInTime: 'Tuesday' },
    // The claim is true so that a test can tell whether the claims arrived: without them
    // `kavoraAdmin` stays false.
    getIdTokenResult: async () => ({ token: 'token', claims: { kavoraAdmin: true } }),
    reload: async () => {},
    ...fields,
  }) as User;

let store: AppStore;
let database: typeof import('../global/cloud/testing/fake-firestore');
let subscription: typeof import('./subscription');
/**
 * Only types are taken from these modules up here. The values are set in `startPage`, because a
 * static import would belong to an older set of modules than the page under test.
 */
let auth: typeof import('./auth');

/** A page that has just started. */
async function startPage() {
  // The imports below evaluate their modules again, so variables at module level begin as on a
  // page just opened. `service` is not reset, so the preferences outlive the page as they would on
  // a device.
  vi.resetModules();
  const { rootReducer } = await import('../reducers');
  auth = await import('./auth');
  subscription = await import('./subscription');
  const { appStore } = await import('../stores/app-store');
  // Stands after `thunk` in the chain, so it sees plain actions and no functions. It notes the
  // type before the reducer runs.
  const record = () => (next: (action: unknown) => unknown) => (action: unknown) => {
    service.events.push((action as Action).type);
    return next(action);
  };
  store = createStore(rootReducer, undefined, applyMiddleware(thunk, record)) as AppStore;
  // Has to come before the watching starts, so that code which reads `appStore` finds this page's
  // store and not one from an earlier start.
  appStore.setStore(store);
  await store.dispatch(auth.watchAuthState());
}

/**
 * Merges, so a test changes just the fields it names and the rest of the document stays.
 */
const write = (path: string, fields: Record<string, unknown>) =>
  database.setDoc({ path, id: '' }, fields, { merge: true });

/** The authentication service tells who is signed in. */
async function report(user: User | null) {
  // Set before the observer is called, so that code reading `currentUser` sees the same user as
  // the observer was given.
  service.auth.currentUser = user;
  // Started without waiting for its result; `idle` then gives the promises behind it time to
  // settle.
  void service.observe(user);
  await idle();
}

/** Lets everything run that waits for no timer. */
const idle = () => new Promise((resolve) => setTimeout(resolve));

beforeEach(async () => {
  // A real `EventTarget`, so that the page's code can listen for "online" and a test can send that
  // event.
  const page = Object.assign(new EventTarget(), { location: { reload: () => service.events.push('reload') } });
  // The window is its own parent, as for a page that isn't inside a frame.
  vi.stubGlobal('window', Object.assign(page, { parent: page }));
  vi.stubGlobal('sessionStorage', { getItem: () => null, removeItem: () => {} });
  vi.stubGlobal('document', { querySelector: () => ({ reset: () => service.events.push('widget') }) });
  // Some tests provoke failures, and their logged errors would clutter the output.
  vi.spyOn(console, 'error').mockReturnValue();
  service.events.length = 0;
  service.preferences.clear();
  database = (await import('firebase/firestore')) as unknown as typeof database;
  // Emptied before the page starts, so that nothing the page sets up at its start is wiped again.
  // Tests that compare exact events also empty `service.events` themselves, since starting and
  // signing in leave entries there.
  database.resetFirestore();
  await startPage();
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

describe('signing in', () => {
  it('lets a visitor in, and in only once', async () => {
    await report(null);
    expect(store.getState().auth).toMatchObject({ authLoaded: true, isAuthenticated: false });

    await report(account());
    // The service may report the same user again. This must neither sign in a second time nor
    // count as a change of member.
    await report(account());
    expect(store.getState().auth).toMatchObject({ isAuthenticated: true, kavoraAdmin: true, user: { uid: 'anna' } });
    expect(service.events.filter((event) => event === ActionType.SIGN_IN)).toHaveLength(1);
    // Both are worked out for a member, not for a visitor.
    const afterSignIn = service.events.slice(service.events.indexOf(ActionType.SIGN_IN));
    expect(afterSignIn).toEqual(expect.arrayContaining([ActionType.SET_SUBSCRIPTION, 'e-mail gate']));
    // Nothing is dispatched by the test here: the store changes because the page listens to the
    // member's document.
    await write('users/anna', { account: { locale: 'fr' } });
    expect(store.getState().user.account.locale).toBe('fr');
  });

  it('keeps out members of a partner who have moved to a new provider', async () => {
    await report(account({ providerData: [{ providerId: 'oidc.virgin-pulse' }] as User['providerData'] }));
    // `authLoaded` is true although the account is refused, so the page can go on as for a visitor
    // instead of waiting.
    expect(store.getState().auth).toMatchObject({ authLoaded: true, isAuthenticated: false });
  });

  it('goes on without the services that fail, and fetches the claims when the network is back', async () => {
    // This one throws at once, while the analytics below reject a promise. Handling only
    // rejections would let the first failure stop the sign-in.
    service.kvApi.signIn.mockImplementationOnce(() => {
      throw new Error('no content client');
    });
    service.analytics.mockRejectedValueOnce(new Error('blocked script'));
    vi.stubGlobal('navigator', { onLine: false });
    // Only the first request fails; the one after the network's return gets the claims.
    const getIdTokenResult = vi.fn().mockRejectedValueOnce(new Error('token expired, network failed'));
    getIdTokenResult.mockResolvedValue({ claims: { kavoraAdmin: true } });

    await report(account({ getIdTokenResult }));
    expect(store.getState().auth).toMatchObject({ isAuthenticated: true, kavoraAdmin: false });

    vi.stubGlobal('navigator', { onLine: true });
    // `onLine` is already true when the event comes, as in a browser. The new request runs on its
    // own, hence the waiting for its result below.
    window.dispatchEvent(new Event('online'));
    await vi.waitFor(() => expect(store.getState().auth.kavoraAdmin).toBe(true));
  });

  it('writes names that the device remembers and the cloud never got', async () => {
    // Only the store knows these names, as after a start from the device's memory; the database
    // has no document for the member yet.
    store.dispatch({ type: ActionType.SET_USER_DOC, userDoc: { profile: { firstName: 'Anna', lastName: 'Smith' } } });
    await report(account({ displayName: 'Anna Smith' }));
    expect(database.documents.get('users/anna')).toMatchObject({ profile: { firstName: 'Anna', lastName: 'Smith' } });
  });

  it('gives a new account its language, the names it lacks and no old news, once', async () => {
    await write('users/anna', { profile: { firstName: 'Anna' } });
    const created = { creationTime: 'Monday', lastSignInTime: 'Monday' };
    // The first name in the database wins over "Ann". The last name is missing there, so
    // everything after the first space, "de la Cruz", fills it.
    const newcomer = account({ displayName: 'Ann de la Cruz', metadata: created });
    await report(newcomer);
    expect(store.getState().user.userJustSignedUp).toBe(true);
    expect(database.documents.get('users/anna')).toMatchObject({
      account: { locale: 'de', uid: 'anna' },
      meta: { lastFeatureAnnouncementSeen: expect.any(Number) },
      profile: { firstName: 'Anna', lastName: 'de la Cruz' },
    });

    // Same account, same equal times, new page: what the first sign-in left behind has to keep it
    // from being taken for new again.
    await startPage();
    await report(newcomer);
    expect(store.getState().user.userJustSignedUp).toBe(false);
  });

  it('takes a prepared account for new until somebody has been here, and leaves the language that it has', async () => {
    await write('users/anna', { currentAccountStatus: { source: 'solera' } });
    // The times of this account differ, yet it counts as new: the prepared document shows no sign
    // that its owner has been here.
    await report(account());
    expect(store.getState().user.userJustSignedUp).toBe(true);
    expect(database.documents.get('users/anna')).toMatchObject({
      account: { locale: 'de' },
      meta: { lastFeatureAnnouncementSeen: expect.any(Number) },
    });

    // On the next device.
    service.preferences.clear();
    // With the preferences gone, only the database can tell that the member isn't new.
    await startPage();
    await report(account());
    expect(store.getState().user.userJustSignedUp).toBe(false);

    await write('users/bob', { account: { locale: 'fr' } });
    await startPage();
    await report(account({ uid: 'bob' }));
    expect(store.getState().user.userJustSignedUp).toBe(true);
    // Being new doesn't overwrite a language: "fr" stays although the content client is set to
    // "de".
    expect(database.documents.get('users/bob')).toMatchObject({ account: { locale: 'fr' } });
  });
});

describe('signing out', () => {
  it('ends everything before it clears the device, and does nothing after', async () => {
    await report(account());
    // Leaves one more listener running, whose actions would show up in the exact list below if
    // signing out didn't end it.
    await store.dispatch((await import('./custom-workouts')).subscribeToCustomEditWorkouts(true));
    service.events.length = 0;
    // The observer hears of the sign-out while `signOut` is still waiting for it. The list holds a
    // single "reload", so the two paths must not both finish the page.
    service.auth.signOut.mockImplementationOnce(async () => {
      service.events.push('cloud');
      await report(null);
    });
    await store.dispatch(auth.signOut());
    // A listener still alive would turn this change into an action after "reload".
    await write('users/anna', { account: { locale: 'fr' } });

    // Stopping the assignments empties their list with an action of its own, which is left out
    // here because its place in the order doesn't matter.
    expect(service.events.filter((event) => event !== ActionType.GET_USER_ASSIGNMENT_DATA)).toEqual([
      'cloud',
      'widget',
      ActionType.SIGN_OUT,
      'clear',
      'copy',
      'reload',
    ]);
    // The device's own settings.
    expect([...service.preferences]).toEqual([['kv:state', expect.stringMatching(/^\{"localSettings":\{[^{}]+\}\}$/)]]);
  });

  it('asks first while something waits to be sent, and until then changes nothing', async () => {
    await report(account());
    service.events.length = 0;
    service.hasUnsentWrites.mockResolvedValue(true);
    await store.dispatch(auth.signOut('/welcome'));
    await store.dispatch(auth.chooseSignInMethod());
    // Both ways out ask, and both stop there, since `confirmAction` answers false unless a test
    // says otherwise.
    expect(service.confirmAction).toHaveBeenCalledTimes(2);
    expect(service.events).toEqual([]);

    service.confirmAction.mockResolvedValueOnce(true);
    await store.dispatch(auth.signOut('/welcome'));
    // The address changes before anything is cleared, and the reload comes last.
    expect([service.events[0], service.events.at(-1)]).toEqual(['/welcome', 'reload']);
    // Put back by hand: unlike the variants with `Once`, this answer stays until it is replaced.
    service.hasUnsentWrites.mockResolvedValue(false);
  });

  it('reaches its end when a step fails', async () => {
    await report(account());
    service.events.length = 0;
    service.auth.signOut.mockRejectedValueOnce(new Error('storage blocked'));
    await store.dispatch(auth.signOut());
    expect(service.events.slice(-3)).toEqual(['clear', 'copy', 'reload']);
  });

  it.each([
    ['token', () => auth.refreshUserAuth()],
    ['subscription', () => subscription.checkActiveSubscription()],
  ])('stores nothing of a %s that arrives after it', async (_, ask) => {
    await report(account());
    // The promise's executor runs at once, so `answer` is the real resolver by the time it is
    // called below.
    let answer = () => {};
    const late = new Promise<void>((resolve) => (answer = resolve));
    service.auth.currentUser = account({ reload: () => late });
    // Hangs on the same promise as `reload` above, so one call of `answer` releases whichever of
    // them the case waits for.
    vi.spyOn(database, 'getDoc').mockImplementation(() => late.then(() => Promise.reject(new Error('signed out'))));
    const asking = store.dispatch(ask());
    service.auth.signOut.mockImplementationOnce(() => report(null));
    await store.dispatch(auth.signOut());
    // Released only once signing out has finished, so that the answer finds a page that is already
    // done.
    answer();
    await asking;
    // Anything stored from the late answer would stand after "reload" and push "clear" out of the
    // last three.
    expect(service.events.slice(-3)).toEqual(['clear', 'copy', 'reload']);
  });

  it('lets the merge of an earlier account end before the reload for the new one', async () => {
    // Imported after `startPage`, so that it shares its modules with the page under test.
    const { signInAndMerge } = await import('../global/auth/account-merge');
    const earlier = account({ getIdToken: async () => 'proof' });
    await report(earlier);
    // Takes a turn of the event loop before it ends. A reload that didn't wait for the merge would
    // come before "merged" in the list.
    service.merge.mockImplementationOnce(async () => {
      await idle();
      service.events.push('merged');
    });
    await signInAndMerge(account({ uid: 'ben' }) as unknown as AuthCredential, { user: earlier });
    await idle();
    expect(service.events.slice(-4)).toEqual(['clear', 'copy', 'merged', 'reload']);
  });

  it('forgets at the next start a member whose session has ended by itself, but not their partner', async () => {
    await report(account());

    await startPage();
    // The store holds a member for whom the service then reports no session, without anybody
    // having called `signOut`.
    store.dispatch({ type: ActionType.SIGN_IN, user: {} as never, oAuthInitiated: null });
    for (const key of ['account-created', 'oauth-login']) service.preferences.set(key, 'personify');
    service.events.length = 0;
    await report(null);
    // What was never sent waits for them in the database's copy.
    expect(service.events.slice(-2)).toEqual(['clear', 'reload']);
    // `account-created` is gone and `oauth-login` was spared. A Map keeps the order of insertion,
    // so `kv:state` in the last place was written anew after the clearing.
    expect([...service.preferences.keys()]).toEqual(['oauth-login', 'kv:state']);

    await startPage();
    service.events.length = 0;
    // Nobody is remembered any more, so the same report changes nothing; otherwise each reload
    // would lead to the next.
    await report(null);
    expect(service.events).not.toContain('reload');
  });

  it.each([
    ['signed out', null],
    ['let somebody else in', account({ uid: 'ben' })],
  ])('reloads the page when another tab %s', async (_, user) => {
    await report(account());
    await write('users/anna', { profile: { firstName: 'Anna' } });
    // This page never called `signOut`; the report alone has to end the session. The other member
    // isn't let in here but after the reload.
    await report(user);
    expect(service.events.at(-1)).toBe('reload');
    expect(store.getState().auth.isAuthenticated).toBe(false);
    await write('users/anna', { profile: { firstName: 'Still Anna' } });
    // Null is the value of an empty profile: the store was reset, and the change written after
    // that no longer reaches it.
    expect(store.getState().user.profile.firstName).toBe(null);
  });
});
