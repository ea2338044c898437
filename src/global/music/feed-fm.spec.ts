/*
 * Checks how the service's player is loaded, how log texts are masked and how early calls are
 * refused, with neither network nor browser. Deployment and script injection are mocked, and the
 * mocked deployment has both token and secret, so newPlayer takes the service's path.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { injectScript } from '../html/inject';
import { createMusicPlayer, FeedFm, forMusicLog } from './feed-fm';
import { FeedFmWeb } from './feed-fm-web';

/**
 * Mock factories run before the imports, and feed-fm reads the token while it loads, so these
 * values have to exist earlier still.
 */
const music = vi.hoisted(() => ({
  feedFMtoken: 'a'.repeat(40),
  feedFMsecret: 'b'.repeat(40),
  playerScriptUrl: 'https://music.example/player.js',
}));
vi.mock('../deployment/deployment', () => ({ deployment: { music }, assetsBaseUrl: '' }));
vi.mock('../html/inject', () => ({ injectScript: vi.fn() }));

afterEach(() => vi.unstubAllGlobals());

it("with a token and a secret, the service's player is loaded from the deployment's address", async () => {
  const made = vi.fn();
  class FeedFmPlayer {
    constructor(...settings: unknown[]) {
      made(...settings);
    }
    on() {}
    setStationId = (id: string) => `tuned to ${id}`;
  }
  vi.stubGlobal('window', {});
  // Plays the part of the script: openServicePlayer looks for this class on the window once the
  // injection has resolved.
  vi.mocked(injectScript).mockImplementation(async () => void Object.assign(window, { FeedFmPlayer }));

  await createMusicPlayer();
  expect(injectScript).toHaveBeenCalledWith(expect.any(String), music.playerScriptUrl);
  expect(made).toHaveBeenCalledExactlyOnceWith(music.feedFMtoken, music.feedFMsecret, expect.any(Object));
  expect(await FeedFm.setStationId({ stationId: '7' })).toBe('tuned to 7');
});

it('keeps the token and the secret out of the log', () => {
  const quote = `${music.feedFMtoken}:${music.feedFMsecret}`;
  // An Error is logged by its message, anything else as JSON; each value of 40 letters shrinks to
  // a single sign.
  expect(forMusicLog(new Error(`refused ${quote}`))).toBe('refused …:…');
  expect(forMusicLog({ request: { auth: quote } })).toBe('{"request":{"auth":"…:…"}}');
});

it('refuses calls before there is a player', async () => {
  const plugin = new FeedFmWeb();
  await expect(plugin.play()).rejects.toThrow('initialize the player with newPlayer before trying to use this method');
  await expect(plugin.on({ event: 'all' }, () => {})).rejects.toThrow("before trying to use 'on' method");
});
