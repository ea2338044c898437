import { Filesystem } from '@capacitor/filesystem';
import { beforeEach, expect, it, vi } from 'vitest';
import { setKvApi } from '../global/content/content-client';
import type { KvApi } from '../packages/kv-api';
import type { Dispatch } from './thunk';

/** The phone's folders with the files' times, and the bucket's listings by their address. */
const phone = vi.hoisted(() => ({
  folders: {} as Record<string, Record<string, number>>,
  downloads: {} as Record<string, string[]>,
  platform: 'ios',
}));

vi.mock('../global/environment/environment', async (original) => ({
  ...(await original<typeof import('../global/environment/environment')>()),
  get platform() {
    return phone.platform;
  },
}));

vi.mock('../global/native/kavora-mobile', () => ({
  KavoraMobile: {
    downloadSyncProgress: async (_options: object, report: (progress: unknown, error?: unknown) => void) => {
      report({ totalFileCount: 2, sizeOfFilesDownloaded: 10, numberOfFilesDownloaded: 1 });
      report(undefined, 'disk full');
    },
    syncFilesInBackground: async ({ paths, directory }: { paths: string[]; directory: string }) => {
      phone.downloads[directory] = paths;
    },
  },
}));

vi.mock('@capacitor/filesystem', () => {
  const folderOf = (path: string) => {
    const folder = phone.folders[path];
    if (!folder) throw new Error(`no folder ${path}`);
    return folder;
  };
  const split = (path: string): [string, string] => [
    path.slice(0, path.lastIndexOf('/')),
    path.slice(path.lastIndexOf('/') + 1),
  ];
  return {
    Directory: { Data: 'DATA' },
    Filesystem: {
      readdir: async ({ path }: { path: string }) => ({
        files: Object.keys(folderOf(path)).map((name) => ({ name, type: 'file' })),
      }),
      mkdir: async ({ path }: { path: string }) => {
        phone.folders[path] = {};
      },
      stat: async ({ path }: { path: string }) => ({ mtime: folderOf(split(path)[0])[split(path)[1]] }),
      deleteFile: async ({ path }: { path: string }) => {
        delete folderOf(split(path)[0])[split(path)[1]];
      },
    },
  };
});

const { startFileSync } = await import('./file-sync');

async function sync(language: string, listings: Record<string, unknown>): Promise<unknown[]> {
  const getAssets = async (...path: string[]) => {
    const listing = listings[path.join('/')];
    if (listing === undefined) throw new Error('not found');
    return listing;
  };
  setKvApi({ language, assets: { getAssets } } as unknown as KvApi);
  const actions: unknown[] = [];
  await startFileSync()(
    ((action: unknown) => actions.push(action)) as unknown as Dispatch,
    () => ({}) as never,
    undefined,
  );
  return actions;
}

beforeEach(() => {
  for (const level of ['debug', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  Object.assign(phone, { folders: {}, downloads: {}, platform: 'ios' });
});

it('downloads what is missing or newer and deletes what the bucket no longer has', async () => {
  phone.folders['video/ios'] = { 'old.mp4': 1, 'same.mp4': 2_000_000_000_000, 'changed.mp4': 5 };
  const entry = (name: string) => ({ name: `video/ios/${name}`, timeCreated: '2026-01-05T10:00:00.000Z' });
  const actions = await sync('en', {
    'video/ios/': [entry('same.mp4'), null, entry('changed.mp4'), entry('new.mp4')],
    'voices/en/orvik': [{ name: 'voices/en/orvik/go.mp3', timeCreated: 1 }],
  });

  expect(phone.downloads).toEqual({
    'video/ios': ['gs://kavora-assets/video/ios/changed.mp4', 'gs://kavora-assets/video/ios/new.mp4'],
    'voices/en/orvik': ['gs://kavora-assets/voices/en/orvik/go.mp3'],
  });
  expect(Object.keys(phone.folders['video/ios'])).toEqual(['same.mp4', 'changed.mp4']);
  expect(actions).toEqual([
    { type: 'SYNC_FILES_STARTED' },
    expect.objectContaining({ type: 'SYNC_FILES_STATUS' }),
    { type: 'SYNC_FILES_ERROR', error: 'disk full' },
    { type: 'SYNC_FILES_COMPLETED' },
  ]);
});

it.each([[null], [{ error: 'Permission denied' }], ['<html>'], [[1, 2]]])(
  'leaves a folder alone whose listing is %j',
  async (listing) => {
    phone.folders['images/workouts'] = { 'core.jpg': 1 };
    await sync('de', { 'images/workouts/': listing });
    expect(phone.folders['images/workouts']).toEqual({ 'core.jpg': 1 });
    expect(phone.downloads).toEqual({});
  },
);

it('tries a folder that it can not read once more, and then goes on with the next', async () => {
  const unreadable = new Error('no permission');
  const readdir = vi.spyOn(Filesystem, 'readdir').mockRejectedValueOnce(unreadable).mockRejectedValueOnce(unreadable);
  phone.folders['images/workouts'] = {};
  const listing = (folder: string) => ({ [folder]: [{ name: `${folder}core`, timeCreated: 1 }] });
  const actions = await sync('de', { ...listing('video/ios/'), ...listing('images/workouts/') });

  expect(readdir.mock.calls.map(([{ path }]) => path)).toEqual(['video/ios', 'video/ios', 'images/workouts']);
  expect(Object.keys(phone.downloads)).toEqual(['images/workouts']);
  expect(actions.at(-1)).toEqual({ type: 'SYNC_FILES_COMPLETED' });
});

it('does nothing on the web', async () => {
  phone.platform = 'web';
  expect(await sync('en', {})).toEqual([]);
});
