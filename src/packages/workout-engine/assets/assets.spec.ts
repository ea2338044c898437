/*
 * Checks which files are fetched, where they play from and which addresses the voice puts
 * together, with fetch replaced so that nothing reaches the network. Some tests drive a single
 * cache; others go through the assets of a sample workout, where the file ending picks the cache.
 * A blob address in a result shows that a copy was made.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ASSETS, createWorkout } from '../testing/sample-workout';
import { AssetCache } from './asset-cache';
import { NumberAudio } from './number-audio';

const clip = `${ASSETS}/video/ios/squats.mp4`;

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // An address with "missing" in it gets a 404, any other a small body. Single tests override the
  // next answers.
  vi.stubGlobal(
    'fetch',
    vi.fn(async (url: string) => new Response('file', { status: url.includes('missing') ? 404 : 200 })),
  );
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

describe('the files of a workout', () => {
  it('are loaded once, and play from the network until they are there', async () => {
    const cache = new AssetCache(ASSETS);
    // Both calls start before either is awaited. The first marks the address as loading before it
    // gives way, so the second finds the mark and returns with nothing.
    const [first, second] = [cache.preload(clip), cache.preload(clip)];
    expect(await second).toBeUndefined();
    expect(cache.getLocation(clip, 'web')).toBe(clip);
    const location = await first;
    expect(location).toMatch(/^blob:/);
    await cache.preload(clip);
    expect(fetch).toHaveBeenCalledTimes(1);
    expect(cache.getLocation(clip)).toBe(location);
    // Native players look for their own copy.
    expect(cache.getLocation(clip, 'ios')).toBe(clip);
  });

  it('can be loaded again after a failure', async () => {
    const cache = new AssetCache(ASSETS);
    const url = `${ASSETS}/missing.mp3`;
    await expect(cache.preload(url)).rejects.toThrow(`Failed to load ${url}, status: 404`);
    // A failed load takes its loading mark away. If the mark stayed, this call would return
    // nothing instead of asking the network again.
    vi.mocked(fetch).mockRejectedValueOnce(new TypeError('offline'));
    await expect(cache.preload(url)).rejects.toThrow('offline');
    vi.mocked(fetch).mockResolvedValueOnce(new Response('file'));
    expect(await cache.preload(url)).toMatch(/^blob:/);
  });

  it('of other hosts are left there', async () => {
    expect(await new AssetCache(ASSETS).preload('https://other.example/a.mp3')).toBe('https://other.example/a.mp3');
    expect(fetch).not.toHaveBeenCalled();
  });

  it('are loaded by the phone where it can, each kind by its own loader', async () => {
    const loader = (kind: string) => vi.fn(async (): Promise<string | undefined> => `${kind}-file`);
    const preload = { audio: loader('audio'), video: loader('video'), image: vi.fn(async () => undefined) };
    const { assets } = createWorkout({}, { options: { preload } });
    expect(await assets.preloadAsset(clip)).toBe('video-file');
    expect(await assets.preloadAsset(assets.audio.beginAudio())).toBe('audio-file');
    const image = assets.image.url('/first-frame/squats.jpg/');
    // This loader reports no place, so nothing is stored and the picture keeps its remote address.
    expect(await assets.preloadAsset(image)).toBeUndefined();
    expect(assets.image.getLocation(image)).toBe(`${ASSETS}/images/exercises/standard/first-frame/squats.jpg`);
    expect(fetch).not.toHaveBeenCalled();
  });

  it('need no English explanation in other languages', async () => {
    const exerciseIn = (language: string) => createWorkout({}, { language }).getExercise(0);
    const isComplete = async (language: string) => {
      const exercise = exerciseIn(language);
      const cue = exercise.audioCue;
      await exercise.preloadAssets();
      // The calls of both languages pile up in one mock, so the check goes by the exact address of
      // the cue.
      return [exercise.doAllFilesExistLocally(), vi.mocked(fetch).mock.calls.some(([url]) => url === cue)];
    };
    expect(await isComplete('en')).toEqual([true, true]);
    expect(await isComplete('de')).toEqual([true, false]);
  });

  it('that arrive after the others were released are not kept', async () => {
    const create = vi.spyOn(URL, 'createObjectURL');
    const { assets } = createWorkout();
    // Not awaited, so that the release comes before a body can arrive. The load then ends ahead of
    // createObjectURL, and no copy is made that nobody would revoke.
    const lateLoad = assets.preloadAsset(clip);
    assets.releaseObjectURLs();
    expect(await lateLoad).toBeUndefined();
    expect(create).not.toHaveBeenCalled();
  });

  it('that every workout needs may be missing', async () => {
    const { assets } = createWorkout();
    // "number-twenty.mp3" stands twice among the addresses, once from each word list, but is
    // fetched once: the second call finds the first under way. That is why distinct addresses are
    // counted below.
    vi.mocked(fetch).mockRejectedValue(new TypeError('offline'));
    await expect(assets.preloadDefaults()).resolves.toBeUndefined();
    // The first failure ends it, while the others are still to come.
    await vi.waitFor(() => expect(fetch).toHaveBeenCalledTimes(new Set(assets.defaultUrls).size));
  });
});

describe('the voice', () => {
  it('has many words in English, and the most important ones elsewhere', () => {
    const { audio } = createWorkout().assets;
    // 13 sounds, 24 number words (16 up to twenty and 8 tens), 5 extra sounds and lists of 6, 3, 4
    // and 2.
    expect(audio.defaultAssets).toHaveLength(57);
    expect(createWorkout({}, { language: 'de' }).assets.audio.defaultAssets).toEqual(Object.values(audio.sounds));
  });

  // 17 has an empty place in the word table, 40 drops the empty word for its zero, and 0 and 100
  // lie outside the range.
  it.each([
    [1, 'one'],
    [12, 'twelve'],
    [17, ''],
    [20, 'twenty'],
    [21, 'twenty one'],
    [40, 'forty'],
    [99, 'ninety nine'],
    [0, ''],
    [100, ''],
  ])('speaks %i as "%s"', (number, words) => {
    const files = words
      .split(' ')
      .filter(Boolean)
      .map((word) => `number-${word}.mp3`);
    expect(NumberAudio.numberToAudio(number)).toEqual(files);
  });

  it('counts rounds and repetitions, unless the number can’t be spoken', () => {
    const { audio } = createWorkout().assets;
    const names = (urls: string[]) => urls.map((url) => url.replace(`${ASSETS}/voices/en/lumi/`, ''));
    expect(names(audio.getNumRepsPerSideAudio(21))).toEqual([
      'number-twenty.mp3',
      'number-one.mp3',
      'x-reps.mp3',
      'x-per-side.mp3',
    ]);
    expect(names(audio.getRoundNumberAudio(2))).toEqual(['round-x.mp3', 'number-two.mp3']);
    // Without a spoken number, neither "reps" nor "round" may be heard alone.
    expect([audio.getNumRepsAudio(17), audio.getRoundNumberAudio(0)]).toEqual([[], []]);
  });
});
