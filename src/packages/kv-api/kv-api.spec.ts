/*
 * Runs whole clients against a local content server and a database in memory, and checks what they
 * serve and what they download. A test sets the server's builds, versions and switches, starts a
 * client, and reads its entries or the server's list of requests. Starting a second client in the
 * same test plays the next visit, because the store keeps its copies in between. Server, store and
 * PATIENCE are shared by all tests, so beforeEach and onTestFinished put them back and the tests
 * can't run side by side. What arrives after the start is awaited by polling.
 */
import 'fake-indexeddb/auto';
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { ContentCacheStore, type ContentDocuments, KvApi, type KvApiOptions } from './index';
import { PATIENCE } from './patience';
import { CONTENT_DATA_TYPES } from './records';
import { startFakeContentServer } from './testing/fake-content-server';

let server: Awaited<ReturnType<typeof startFakeContentServer>>;

/**
 * The goals that the server came with, kept because some tests replace them.
 */
let goals: typeof server.goals;

beforeAll(async () => {
  server = await startFakeContentServer();
  goals = server.goals;
});

afterAll(() => server.stop());

beforeEach(async () => {
  // Many cases provoke warnings and errors on purpose, which would fill the output.
  for (const level of ['debug', 'warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  // The store belongs to the module and not to a client; without this, a test would start with the
  // copies of the one before.
  await ContentCacheStore.clear();
  // A hold that returns undefined lets the answer go out at once; a promise delays it until it
  // settles.
  Object.assign(server, { isDown: false, refused: '', hold: () => undefined, goals, goalsVersion: 1, records: {} });
  // All types begin at version 1, so a test announces a newer build by setting 2.
  server.versions = Object.fromEntries(CONTENT_DATA_TYPES.map((type) => [type, 1]));
  server.requests.length = 0;
  // Meditations and the learning library have no build here; the tests that need them add one.
  server.builds = {
    exercises: (language) => [
      { slug: 'plank', name: `plank ${language}`, difficulty: 1 },
      { slug: 'squat', name: `squat ${language}` },
    ],
    // Has both a plain list and one with options, of which the second must win. No build contains
    // the exercise called gone, so it must disappear from the workout.
    workouts: () => [
      {
        slug: 'core',
        name: 'Core',
        exercises: ['plank'],
        exercisesWithOptions: [
          { slug: 'squat', timing: 'rep', repCount: 12 },
          { slug: 'gone', timing: 'default' },
        ],
        warmupExercises: ['plank'],
        internalNote: 'not for members',
      },
    ],
    assessments: () => [{ slug: 'balance', name: 'Balance' }],
    // The slug plank belongs to an exercise as well, which shows whether the two types are kept
    // apart.
    assessmentExercises: () => [{ slug: 'plank', name: 'Camera plank' }],
    // The second reference leads nowhere and must leave a gap instead of moving the others up.
    collections: () => [{ slug: 'basics', name: 'Basics', collectionItems: [{ slug: 'core' }, { slug: 'gone' }] }],
    collectionCategories: () => [{ slug: 'start', name: 'Start', collectionSlugs: ['basics'] }],
    uiTranslations: (language) => [{ id: 'PLAY', translation: `play ${language}` }],
  };
});

afterEach(() => void vi.restoreAllMocks());

/** A client whose first load has ended. */
async function start(options: Partial<KvApiOptions> = {}): Promise<KvApi> {
  // Never rejects: a client that doesn't become ready shows up as a test that runs out of time.
  return new Promise((resolve) => {
    const client = new KvApi({
      addresses: server.addresses,
      publicKey: 'public',
      // Called again after later loads too, where resolving a second time has no effect.
      onReady: () => resolve(client),
      ...options,
    });
  });
}

/**
 * Gives undefined while the exercises aren't set up, and an empty list when they are but there are
 * none.
 */
const exerciseNames = (client: KvApi) => client.exercises?.data.map(({ name }) => name);

/** Keeps the answers to some requests back. `asked` settles at the first such request. */
function holdBack(isHeld: (url: URL) => boolean) {
  // Filled in at once, since a promise runs its function while it is being created; the function
  // returned below is therefore the real one.
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  const asked = new Promise<void>((resolve) => {
    server.hold = (url) => {
      if (!isHeld(url)) return undefined;
      resolve();
      // All held requests wait for the same promise, so one release lets all of them go, and later
      // ones pass without a delay.
      return released;
    };
  });
  return { asked, release };
}

describe('where the content comes from', () => {
  it('downloads at the first start and serves from the device afterwards, with and without a network', async () => {
    await start();
    expect(server.requests.filter(({ pathname }) => pathname === '/goals')).toHaveLength(1);
    // Types without a build are asked for as well, hence one download for each type. Taking the
    // list also empties it for the checks that follow.
    expect(server.takeDownloads()).toHaveLength(CONTENT_DATA_TYPES.length);

    // The first round could still reach the server and must not need it; the second can't.
    for (const isDown of [false, true]) {
      server.isDown = isDown;
      const client = await start();
      expect(exerciseNames(client)).toEqual(['plank en', 'squat en']);
      expect(client.goal.getData()).toHaveLength(1);
      // Only the empty types are asked for again.
      expect(server.takeDownloads().filter((type) => /exercises|workouts|uiTranslations/.test(type))).toEqual([]);
    }
  });

  it('loads another language beside the first, whose copy stays', async () => {
    const client = await start();
    server.takeDownloads();
    await client.changeLanguage('de');
    expect(exerciseNames(client)).toEqual(['plank de', 'squat de']);
    // The server names the plan after the requested language, so this shows that the goals were
    // loaded anew along with the builds.
    expect((await client.plan.get('leaner-beginner'))?.name).toBe('de');
    expect(server.takeDownloads()).toContain('exercises:de');

    await client.changeLanguage('en');
    expect(exerciseNames(client)).toEqual(['plank en', 'squat en']);
    // The English builds are still on the device under their own key, so going back costs no
    // download.
    expect(server.takeDownloads()).not.toContain('exercises:en');
  });

  it('keeps everything at a language change without a network, starts with it, and catches up later', async () => {
    const client = await start();
    server.isDown = true;
    await client.changeLanguage('de');
    // A change that fails must leave the old texts on the screen, not an empty list.
    expect(exerciseNames(client)).toEqual(['plank en', 'squat en']);
    expect((await client.plan.get('leaner-beginner'))?.name).toBe('en');

    // A new client finds no German copy and can't load one, so it makes do with the English texts.
    expect(exerciseNames(await start({ language: 'de' }))).toEqual(['plank en', 'squat en']);

    server.isDown = false;
    const next = await start({ language: 'de' });
    expect(exerciseNames(next)).toEqual(['plank de', 'squat de']);
    expect((await next.plan.get('leaner-beginner'))?.name).toBe('de');
  });

  it("keeps everything at a change of the environment without a network, but never starts with another one's", async () => {
    const client = await start();
    server.isDown = true;
    await client.changeEnvironment('beta');
    expect(exerciseNames(client)).toEqual(['plank en', 'squat en']);
    expect(client.plan.getData()).toHaveLength(1);

    // Another language is better than nothing, but content of another environment must not appear:
    // the list stays empty.
    expect(exerciseNames(await start({ env: 'beta' }))).toEqual([]);
  });

  it('takes any other version of the goals, and their plans with them', async () => {
    await start();
    // The null must be dropped, and the goal without plans must not disturb the collecting of
    // plans.
    server.goals = () => [null, { slug: 'fitter', plans: [{ slug: 'fitter-advanced' }] }, { slug: 'custom' }];
    // The version is still 1, so the client has no reason to fetch the changed goals.
    expect((await start()).goal.find('fitter')).toBeUndefined();

    // Lower than the stored 1, which is enough here: goals follow any difference, whereas builds
    // only follow a higher number.
    server.goalsVersion = 0;
    const client = await start();
    expect((await client.goal.get()).map(({ slug }) => slug)).toEqual(['fitter', 'custom']);
    expect(await client.plan.get()).toEqual([{ slug: 'fitter-advanced' }]);
    // Plans are loaded, so a slug that isn't among them gives undefined without asking the plans
    // interface.
    expect(await client.plan.get('leaner-beginner')).toBeUndefined();
  });

  it('asks the plans interface while it has no plans', async () => {
    server.goals = () => [];
    server.records['/v2/plans/leaner-beginner'] = { name: 'Leaner' };
    expect(await (await start()).plan.get('leaner-beginner')).toEqual({ name: 'Leaner' });
  });

  it('downloads a newer build, never an older one, and stays with its copy when the download fails', async () => {
    await start();
    const next = (name: string) => () => [{ slug: 'plank', name }];

    server.builds.exercises = next('newer');
    server.versions.exercises = 2;
    expect(exerciseNames(await start())).toEqual(['newer']);

    server.builds.exercises = next('older');
    // Back to 1 while the device holds 2: the copy must stay.
    server.versions.exercises = 1;
    expect(exerciseNames(await start())).toEqual(['newer']);

    // Readable, but not a list. Version 3 must not be noted as loaded, or the next start would
    // take the old copy for current.
    server.builds.exercises = () => ({ error: 'not a list' });
    server.versions.exercises = 3;
    expect(exerciseNames(await start())).toEqual(['newer']);

    // The version is still 3, so this download happens only because the failed one left no trace.
    server.builds.exercises = next('repaired');
    expect(exerciseNames(await start())).toEqual(['repaired']);
  });

  it('asks a second time for what broke off, where the device has nothing in its place', async () => {
    const whole = server.builds.exercises!;
    // Only the first answer is broken. The store is empty, so the client has to ask again within
    // the same start.
    server.builds.exercises = vi.fn(whole).mockReturnValueOnce('<html>');
    expect(exerciseNames(await start())).toEqual(['plank en', 'squat en']);
  });

  it('soon stops waiting for a silent network, and hears it later', async () => {
    await start();
    server.builds.exercises = () => [{ slug: 'plank', name: 'newer' }];
    server.versions.exercises = 2;
    // Holds every request, so that the start has only the device's copies to go by.
    const { release } = holdBack(() => true);
    askAgainSoon({ versionsWithContent: 50 });
    const client = await start({ staysOpen: true });
    expect(exerciseNames(client)).toEqual(['plank en', 'squat en']);
    release();
    // The start has long ended by now; the client takes the new build in by itself because it
    // stays open.
    await expect.poll(() => exerciseNames(client)).toEqual(['newer']);
  });

  it('goes on with its copy when a download stalls, and takes the late build when it comes', async () => {
    await start();
    server.builds.exercises = () => [{ slug: 'plank', name: 'late' }];
    server.builds.workouts = () => [{ slug: 'core', name: 'Core', exercises: ['plank'] }];
    server.versions.exercises = server.versions.workouts = 2;
    // Only the exercises stall. The new workouts arrive in time and refer to an exercise that is
    // still the old one.
    const { release } = holdBack((url) => url.searchParams.get('dataType') === 'exercises');
    askAgainSoon({ dispensable: 50 });
    const client = await start({ staysOpen: true });
    expect(exerciseNames(client)).toEqual(['plank en', 'squat en']);
    release();
    await expect.poll(() => exerciseNames(client)).toEqual(['late']);
    // The workout has to be hydrated again after the late build, otherwise it would keep the old
    // record of the plank.
    expect(client.workouts?.get('core')?.exercises).toMatchObject([{ name: 'late' }]);
    // Without a network the next client can only know the late build from the store.
    server.isDown = true;
    expect(exerciseNames(await start())).toEqual(['late']);
  });

  it.each(['[{"slug":', '{}'])('downloads again what it can no longer read: %s', async (text) => {
    await start();
    // The reported version doesn't change, so it is the unreadable text alone that must cause the
    // download. One sample is cut off, the other is valid JSON but no list.
    await ContentCacheStore.setItem('kavora:exercises:prod:en', text);
    expect(exerciseNames(await start())).toEqual(['plank en', 'squat en']);
  });

  it("follows one version for all of a customer's edition", async () => {
    await start({ customDataKey: 'norvale' });
    server.takeDownloads();
    // The exercises' own version must not matter to an edition; only the customer's version,
    // raised further down, brings new downloads.
    server.versions.exercises = 5;
    await start({ customDataKey: 'norvale' });
    expect(server.takeDownloads()).not.toContain('exercises:en');
    server.customerVersions.norvale = 2;
    await start({ customDataKey: 'norvale' });
    expect(server.takeDownloads()).toContain('exercises:en');
  });

  it('reads the learning library from the documents where there are any', async () => {
    const documents: ContentDocuments = {
      // Only the first article has a German translation, so the second must keep its own name.
      readDocument: async (path) => (path.endsWith('/a1/translations/de') ? { name: 'Schlaf' } : undefined),
      findDocuments: async (_collection, conditions) =>
        conditions.some(({ value }) => value === 'article')
          ? [
              { id: 'a1', slug: 'sleep', name: 'Sleep' },
              { id: 'a2', slug: 'food', name: 'Food' },
            ]
          : [{ id: 'v1', slug: 'stretching', name: 'Dehnen' }],
    };
    const getDocuments = async () => documents;
    const client = await start({ language: 'de', getDocuments });
    expect(client.learningLibrary?.data.map(({ name }) => name)).toEqual(['Schlaf', 'Food', 'Dehnen']);
    expect(server.takeDownloads()).not.toContain('learningLibrary:de');

    // Removes the stored copies, so that the library has to be fetched and its source becomes
    // visible.
    await ContentCacheStore.clear();
    await start({ language: 'de', getDocuments, ignoreFirebase: true });
    expect(server.takeDownloads()).toContain('learningLibrary:de');
  });
});

/**
 * Shortens the waiting times for one test. PATIENCE is changed in place because the client reads
 * the same object, and the earlier values return when the test has ended.
 */
function askAgainSoon(others: Partial<typeof PATIENCE> = {}) {
  const before = { ...PATIENCE };
  Object.assign(PATIENCE, { missingContent: 50, ...others });
  onTestFinished(() => void Object.assign(PATIENCE, before));
}

it.each(['workouts', 'meditations', 'learningLibrary'] as const)(
  'asks again for %s that nobody could deliver at the first start',
  async (dataType) => {
    askAgainSoon();
    server.builds[dataType] = () => 'no list';
    const client = await start({ staysOpen: true });
    // The client first settles for an empty list; only then is the build repaired, so the item
    // below can come from a later request alone.
    await expect.poll(() => client[dataType]?.data).toEqual([]);
    server.builds[dataType] = () => [{ slug: 'late', name: 'Late' }];
    await expect.poll(() => client[dataType]?.data.length).toBe(1);
  },
);

it.each(['workouts', 'collections', 'learningLibrary'] as const)(
  'begins a download of %s anew when nothing comes from it any more',
  async (dataType) => {
    askAgainSoon({ silence: 100, dispensable: 50 });
    server.builds[dataType] = () => [{ slug: 'late', name: 'Late' }];
    const lost = new Set<string>();
    server.hold = ({ searchParams }) => {
      // Loses the first request for the type and lets the second through. The promise below never
      // settles, so only a new download can bring the item.
      if (searchParams.get('dataType') !== dataType || lost.has(dataType)) return undefined;
      lost.add(dataType);
      return new Promise(() => {});
    };
    const client = await start({ staysOpen: true });
    await expect.poll(() => client[dataType]?.data.length).toBe(1);
  },
);

it('lets a newcomer in while nobody tells which assessments are current', async () => {
  askAgainSoon({ dispensable: 50 });
  const { release } = holdBack(({ pathname }) => pathname === '/assessmentsDataVersions.json');
  const client = await start({ staysOpen: true });
  // The exercises are there while the assessments are undefined, not empty: they are still
  // awaited.
  expect([exerciseNames(client)?.length, client.assessments]).toEqual([2, undefined]);
  // One held version file must not keep the others from being known.
  expect(await client.latestVersions.uiTranslationsVersions).toBeTruthy();
  release();
  await expect.poll(() => client.assessments?.data.length).toBe(1);
});

it('brings missing exercises while the learning library stays silent', async () => {
  askAgainSoon();
  const { exercises } = server.builds;
  server.builds.exercises = () => 'no list';
  // The documents never come. The repeated request for the exercises must not wait for them.
  const client = await start({ staysOpen: true, getDocuments: () => new Promise(() => {}) });
  server.builds.exercises = exercises;
  await expect.poll(() => exerciseNames(client)).toEqual(['plank en', 'squat en']);
});

describe('goes on with what the device has, and asks again', () => {
  // Runs after the outer beforeEach, so the device holds version 1 of everything before a test
  // changes the server.
  beforeEach(async () => {
    await start();
    askAgainSoon();
  });

  const newExercises = () => [{ slug: 'lunge', name: 'lunge' }];

  // Either the build arrives unreadable, or nobody tells that there is a new one. Both leave the
  // device with exercises that don't match the new workouts.
  it.each([
    ['their build', () => Object.assign(server.builds, { exercises: () => 'no list' })],
    ['their version', () => Object.assign(server, { refused: '/exercisesDataVersions.json' })],
  ])('when new workouts come and %s of the exercises does not', async (_what, breakOff) => {
    server.builds.workouts = () => [{ slug: 'legs', name: 'Legs', exercises: ['lunge'] }];
    server.builds.exercises = newExercises;
    server.versions.workouts = server.versions.exercises = 2;
    // Has to follow the new builds, since one of the two cases overwrites the build of the
    // exercises.
    breakOff();
    const client = await start({ staysOpen: true });
    // The old exercises don't include the lunge, so the new workout is empty until they are
    // replaced.
    expect(client.workouts?.get('legs')?.exercises).toEqual([]);
    server.builds.exercises = newExercises;
    server.refused = '';
    await expect.poll(() => client.workouts?.get('legs')?.exercises.length).toBe(1);
  });

  it('when the language can not be had', async () => {
    server.isDown = true;
    const client = await start({ staysOpen: true, language: 'de' });
    // textLanguage tells which language is really shown, here en although de was requested.
    expect([...exerciseNames(client)!, client.textLanguage]).toEqual(['plank en', 'squat en', 'en']);
    server.isDown = false;
    await expect.poll(() => exerciseNames(client)).toEqual(['plank de', 'squat de']);
    expect(client.textLanguage).toBe('de');
  });

  it('when the network is back after a start without one', async () => {
    const network = new EventTarget();
    // Lets the test send the online event itself. The method is bound because it fails when called
    // without its target.
    vi.stubGlobal('addEventListener', network.addEventListener.bind(network));
    onTestFinished(() => void vi.unstubAllGlobals());
    server.isDown = true;
    const client = await start({ staysOpen: true });
    // The versions are copied with one changed, so that only the exercises are newer than on the
    // device.
    Object.assign(server, { isDown: false, versions: { ...server.versions, exercises: 2 } });
    server.builds.exercises = newExercises;
    network.dispatchEvent(new Event('online'));
    await expect.poll(() => exerciseNames(client)).toEqual(['lunge']);
  });
});

describe('a learning library that follows', () => {
  const lesson = (name: string) => ({ slug: 'sleep', name });
  // The lesson is the second reference of the collection, hence position 1; it is undefined while
  // the library is missing.
  const lessonIn = (client: KvApi) => client.collections?.get('basics')?.collection?.[1]?.name;

  beforeEach(() => {
    // The reference names its type, by which setupContentDataType knows that the lesson may still
    // come and doesn't warn.
    const references = [{ slug: 'core' }, { slug: 'sleep', dataType: 'learningLibrary' }];
    server.builds.collections = () => [{ slug: 'basics', name: 'Basics', collectionItems: references }];
    server.builds.learningLibrary = () => [lesson('Sleep')];
  });

  it('holds up no start, and reaches the collections and their categories', async () => {
    const { release } = holdBack((url) => url.searchParams.get('dataType') === 'learningLibrary');
    const refreshed = vi.fn();
    const client = await start({ staysOpen: true, onDataRefresh: refreshed });
    expect([exerciseNames(client)?.length, lessonIn(client), client.search('sleep')]).toEqual([
      2,
      undefined,
      undefined,
    ]);
    // Once for the start without the library; the second call below comes with the library.
    expect(refreshed).toHaveBeenCalledOnce();
    expect(client.learningLibrary).toBeUndefined();

    release();
    await expect.poll(() => refreshed.mock.calls.length).toBe(2);
    expect(lessonIn(client)).toBe('Sleep');
    const [category] = client.collectionCategories?.get() ?? [];
    // Compares by identity: a category that kept the earlier record would still show the
    // collection without its lesson.
    expect(category.collections?.[0]).toBe(client.search('basics'));
  });

  it('comes with meditations that get no answer, and still take their places in the end', async () => {
    // Uses the slug of the lesson too, so both types compete for one place in the index.
    server.builds.meditations = () => [{ slug: 'sleep', name: 'Calm' }];
    const { release } = holdBack((url) => url.searchParams.get('dataType') === 'meditations');
    askAgainSoon({ dispensable: 50 });
    const client = await start({ staysOpen: true });
    expect([exerciseNames(client)?.length, client.meditations]).toEqual([2, undefined]);
    release();
    await expect.poll(() => client.meditations?.data.length).toBe(1);
  });

  it('shows what the device has until a newer one is there', async () => {
    // Puts the first lesson on the device, so that the next start has something older to show.
    await start();
    server.builds.learningLibrary = () => [lesson('Sleep well')];
    server.versions.learningLibrary = 2;
    const { release } = holdBack((url) => url.searchParams.get('dataType') === 'learningLibrary');
    const client = await start({ staysOpen: true });
    expect(lessonIn(client)).toBe('Sleep');
    release();
    await expect.poll(() => lessonIn(client)).toBe('Sleep well');
  });
});

function losePatience() {
  const { device } = PATIENCE;
  // Only the device value changes, so only that one is put back.
  onTestFinished(() => void Object.assign(PATIENCE, { device }));
  PATIENCE.device = 20;
}

it('downloads what it needs when the database of the device never answers', async () => {
  // A bare object never reports success, so a read that waits for it stays open for ever.
  vi.spyOn(IDBObjectStore.prototype, 'get').mockImplementation(() => ({}) as IDBRequest);
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => ({}) as IDBRequest);
  losePatience();
  expect(exerciseNames(await start())).toEqual(['plank en', 'squat en']);
});

it('hears the database of the device again as soon as it answers', async () => {
  // Stored before the time is shortened, so that a slow write can't fail the test.
  await ContentCacheStore.setItem('kept', 'text');
  losePatience();
  // Only the first read gets no answer; the next one reaches the database again.
  vi.spyOn(IDBObjectStore.prototype, 'get').mockImplementationOnce(() => ({}) as IDBRequest);
  await expect(ContentCacheStore.getItem('kept')).rejects.toThrow("doesn't answer");
  // After a silence the store waits only a moment, which must be enough for a database that has
  // recovered.
  expect(await ContentCacheStore.getItem('kept')).toBe('text');
});

describe('overlapping loads', () => {
  it('install the last requested language, and all are ready when it is', async () => {
    const ready: (string | undefined)[] = [];
    const refreshed = vi.fn();
    // Not made by start, because its first load must still be running when the languages change.
    const client = new KvApi({
      addresses: server.addresses,
      publicKey: 'public',
      onReady: () => ready.push(client.exercises?.data[0]?.name),
      onDataRefresh: refreshed,
    });
    // The German builds are on their way when French is chosen, and arrive after the French ones.
    const { asked, release } = holdBack((url) => url.searchParams.get('language') === 'de');
    const german = client.changeLanguage('de');
    // Without waiting for the first German request, French might be chosen before German was ever
    // asked for.
    await asked;
    // The German answers are still held back here, so its promise can only settle by following the
    // French load.
    await Promise.all([german, client.changeLanguage('fr')]);
    release();

    expect(exerciseNames(client)).toEqual(['plank fr', 'squat fr']);
    expect((await client.plan.get('leaner-beginner'))?.name).toBe('fr');
    // Three loads, the first one and two changes, and each reports ready only when French is in
    // place.
    expect(ready).toEqual(['plank fr', 'plank fr', 'plank fr']);
    // The overtaken loads must not install anything, so the data changes a single time.
    expect(refreshed).toHaveBeenCalledOnce();
  });

  it('leave nothing of an outdated one behind, even when it never ends', async () => {
    let isStuck = false;
    // Looked up at each call, so the first load passes and the German one gets stuck on the
    // documents.
    const client = await start({ getDocuments: async () => (isStuck ? new Promise(() => {}) : undefined) });
    isStuck = true;
    const german = client.changeLanguage('de');
    // The German exercises are stored by now, so the load has come far; still nothing of it may be
    // visible.
    await expect.poll(() => ContentCacheStore.getItem('kavora:exercises:prod:de'), { timeout: 20_000 }).toBeDefined();
    expect(exerciseNames(client)).toEqual(['plank en', 'squat en']);

    isStuck = false;
    await Promise.all([german, client.changeLanguage('fr')]);
    expect(exerciseNames(client)).toEqual(['plank fr', 'squat fr']);
  });
});

describe('what the screens read', () => {
  it('finds items of every type, with their references resolved', async () => {
    const client = await start();
    const workout = client.workouts?.get('core');
    // The plank from the plain list and the unknown slug are both absent. toEqual ignores
    // properties that are undefined, such as exerciseLength.
    expect(workout?.exercises).toEqual([
      { slug: 'squat', name: 'squat en', dataType: 'exercises', timing: 'rep', repCount: 12 },
    ]);
    expect(workout?.warmupExercises).toMatchObject([{ slug: 'plank', difficulty: 1, timing: 'default' }]);
    expect(workout).not.toHaveProperty('internalNote');

    const [category] = client.collectionCategories?.get() ?? [];
    expect(category.collections?.[0]).toMatchObject({ slug: 'basics', dataType: 'collections' });
    // The unknown reference keeps its position as undefined.
    expect(client.collections?.get('basics')?.collection?.map((item) => item?.slug)).toEqual(['core', undefined]);

    expect(client.search('core')?.dataType).toBe('workouts');
    expect(client.exercises?.get('core')).toBeUndefined();
    expect(client.assessmentExercises?.get('plank')?.name).toBe('Camera plank');
    expect(client.search('plank')?.name).toBe('plank en');
    // An index that inherits from Object would find a function under this name.
    expect(client.search('constructor')).toBeUndefined();
  });

  // A numbered category is translated, 3 becoming yoga, and an unknown one falls back to strength.
  it.each([
    { kids: 2, category: 3, expected: { category: 'yoga', activityKey: 'interval_training', activityWeight: 5 } },
    { kids: 3, category: 'stretching', expected: { activityKey: 'flexibility', activityWeight: 4 } },
    { kids: 0, category: 'running', expected: { category: 'strength', activityKey: 'interval_training' } },
  ])('makes a workout of a member with $kids exercises for kids and the category $category', async (workout) => {
    const kidsExercises = ['a-kids', 'b-kids', 'c-kids'];
    // Each exercise lists abs and its own slug as body parts; the workout below must name abs once
    // only.
    server.builds.exercises = () =>
      [...kidsExercises, 'windmill', 'sumo-squat-kids'].map((slug) => ({ slug, name: slug, bodyPart: ['abs', slug] }));
    const client = await start();
    // With 2 for kids this gives a-kids, b-kids and windmill.
    const slugs = [...kidsExercises.slice(0, workout.kids), 'windmill'];
    const hydrated = await client.hydrateCustomWorkout({ workout: slugs, category: workout.category }, '-id');

    expect(hydrated).toMatchObject({ slug: '-id', bodyParts: ['abs', ...slugs], ...workout.expected });
    expect(hydrated.exercises.map(({ slug }) => slug)).toEqual(slugs);
    expect(hydrated.warmupExercises?.map(({ slug }) => slug)).toEqual([
      workout.kids > 2 ? 'sumo-squat-kids' : 'windmill',
    ]);
  });

  it("finds a workout in the content, among the members' own, or in the documents", async () => {
    // A list that is null must count as one without exercises.
    const stored = { slug: 'draft', exercises: ['squat'], warmupExercises: null };
    // Also answers for longer paths below the draft, so the client itself has to refuse the slug
    // with the translation that is tried at the end.
    const readDocument = async (path: string) => (path.startsWith('workouts/draft') ? stored : undefined);
    const client = await start({ getDocuments: async () => ({ readDocument, findDocuments: async () => [] }) });
    server.records['/getCustomWorkout?id=-own'] = { workout: ['plank'], category: 'yoga', allowWarmup: true };
    server.records['/getCustomWorkout?id=-gone'] = null;
    // Of these 20,000 exercises the client must keep 1000.
    server.records['/getCustomWorkout?id=-endless'] = { workout: Array(20_000).fill('plank') };

    expect((await client.getKavoraWorkout('-endless'))?.exercises).toHaveLength(1000);
    expect((await client.getKavoraWorkout('core'))?.name).toBe('Core');
    expect(await client.getKavoraWorkout('draft')).toMatchObject({ exercises: [{ name: 'squat en' }] });
    expect(await client.getKavoraWorkout('-own')).toMatchObject({
      slug: '-own',
      exercises: [{ name: 'plank en' }],
      allowShuffle: false,
      allowWarmup: true,
    });
    // A missing workout of a member gives undefined, whereas other unknown slugs reject.
    expect(await client.getKavoraWorkout('-gone')).toBeUndefined();
    for (const slug of ['gone', 'draft/translations/de']) {
      await expect(client.getKavoraWorkout(slug)).rejects.toThrow(`workout ${slug} not found`);
    }
  });

  it('makes a strength workout without a slug of one that the older service shared', async () => {
    // The record has no category, so strength must come from the client.
    server.records['/workouts?s=77&d=true'] = { name: 'Shared', exercises: ['squat'] };
    expect(await (await start()).getOldSharedWorkout('77')).toMatchObject({
      name: 'Shared',
      slug: undefined,
      category: 'strength',
      exercises: [{ name: 'squat en' }],
    });
  });

  it('leaves out an item that it can not read', async () => {
    server.builds.exercises = () => [null, { name: 'without a slug' }, { slug: 'plank', name: 'Plank' }];
    // The number 7 can't be walked through and makes the first collection fail; null counts as no
    // items and the second is kept.
    server.builds.collections = () => [
      { slug: 'broken', collectionItems: 7 },
      { slug: 'basics', name: 'Basics', collectionItems: null },
    ];
    const client = await start();
    expect(exerciseNames(client)).toEqual(['Plank']);
    expect(client.search('basics')?.name).toBe('Basics');
    expect(client.search('broken')).toBeUndefined();
  });

  it('throws while a type is missing', async () => {
    const client = new KvApi({ addresses: server.addresses });
    expect(() => client.search('plank')).toThrow('KvApi is not ready yet');
    await expect(client.customWorkout.get('-abc')).rejects.toThrow('wait for kvApi data');
    // Awaited so that the load begun above doesn't run on into the next test.
    await client.changeLanguage('en');
  });

  it('reloads only for another environment', async () => {
    const ready = vi.fn();
    const client = await start();
    // Set after the start, so that its own call isn't counted.
    client.onReady = ready;
    await client.changeEnvironment('prod');
    // No environment means prod, so this isn't a change either.
    await client.changeEnvironment(undefined);
    expect(ready).not.toHaveBeenCalled();
    await client.changeEnvironment('beta');
    expect(ready).toHaveBeenCalledOnce();
  });
});
