/*
 * Checks that `loadMediaPipePose` rejects a folder on another host and a detector without answers,
 * using stubbed browser globals.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadMediaPipePose } from './media-pipe';

beforeEach(() => {
  vi.stubGlobal('location', new URL('https://kavora.test/assessments/basic'));
  vi.stubGlobal('document', { createElement: () => ({ getContext: () => null }) });
});
afterEach(() => void vi.unstubAllGlobals());

// The second address takes over the page's protocol, so only its host differs.
it.each(['https://elsewhere.test/pose', '//elsewhere.test/pose'])('runs no code from %s', async (folder) => {
  await expect(loadMediaPipePose(folder)).rejects.toThrow('our own origin');
});

it('refuses a detector that initialises but never answers', async () => {
  class Pose {
    setOptions() {}
    onResults() {}
    async initialize() {}
    /**
     * Settles without calling a listener, so `latest` stays undefined.
     */
    async send() {}
  }
  vi.stubGlobal('window', { Pose });
  await expect(loadMediaPipePose('/pose')).rejects.toThrow('gave no answer');
});
