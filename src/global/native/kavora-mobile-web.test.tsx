/*
 * Runs the web side of the native plugin against real audio elements, with a short silent
 * recording built in memory in place of a file. Each test gets a fresh plugin, but the store of
 * preloaded sounds belongs to the module and outlives it. Downloads are answered by a fake fetch.
 */
import { beforeEach, describe, expect, it, vi } from '@stencil/vitest';
import { KavoraMobileWeb } from './kavora-mobile-web';

describe('the native plugin in a browser', () => {
  let plugin: KavoraMobileWeb;
  beforeEach(() => {
    plugin = new KavoraMobileWeb();
  });

  // A WAV file of 44 header bytes and 800 samples. At 8000 samples a second, one byte each, it
  // lasts 800 / 8000 = 0.1 seconds, the duration expected below.
  const silence = () => {
    const wave = new Uint8Array(44 + 800);
    new Uint8Array(wave.buffer).set(new TextEncoder().encode('RIFF'), 0);
    const header = new DataView(wave.buffer);
    header.setUint32(4, wave.length - 8, true);
    wave.set(new TextEncoder().encode('WAVEfmt '), 8);
    header.setUint32(16, 16, true);
    header.setUint16(20, 1, true);
    header.setUint16(22, 1, true);
    header.setUint32(24, 8000, true);
    header.setUint32(28, 8000, true);
    header.setUint16(32, 1, true);
    header.setUint16(34, 8, true);
    wave.set(new TextEncoder().encode('data'), 36);
    header.setUint32(40, 800, true);
    // Unsigned 8-bit samples rest at 128, the middle of their range; zeros would be a full
    // deflection.
    wave.fill(128, 44);
    return URL.createObjectURL(new Blob([wave], { type: 'audio/wav' }));
  };
  const load = (events = {}) =>
    plugin.loadAudioPlayer({ uri: silence(), name: '', seriesName: '', imageUrl: '', ...events });

  it('drives the audio that was loaded last', async () => {
    await expect(plugin.pauseBackgroundAudio()).rejects.toThrow('No audio is loaded');
    await load();
    await plugin.setAudioMuted({ muted: true });
    // Loading resolves before the browser knows the duration, so the test waits for onReady
    // instead of for the call.
    const ready = new Promise((resolve) => void load({ onReady: () => resolve('ready') }));
    expect(await ready).toBe('ready');
    expect((await plugin.getCurrentAudioDuration()).duration).toBeCloseTo(0.1);
    expect(await plugin.getAudioVolume()).toEqual({ volume: 100 });
  });

  it('sets the volume of the given element, else of its own', async () => {
    await load();
    const cues = document.createElement('audio');
    expect(await plugin.setAudioVolume({ volume: 50, externalAudioPlayer: cues })).toEqual({ volume: 50 });
    expect(cues.volume).toBe(0.5);
    // The volume given to the other element has left the loaded one at its full 100.
    expect(await plugin.getAudioVolume()).toEqual({ volume: 100 });
    await plugin.setAudioVolume({ volume: 30 });
    expect((await plugin.getAudioVolume()).volume).toBeCloseTo(30);
  });

  it('downloads each sound once, and keeps nothing of a download that failed', async () => {
    const answers = vi.spyOn(window, 'fetch').mockImplementation(async (path) => {
      return new Response('sound', { status: String(path).includes('missing') ? 404 : 200 });
    });
    expect(await plugin.preloadAudio({ paths: ['/one.mp3'] })).toEqual({ paths: '["/one.mp3"]' });
    expect(await plugin.preloadAudio({ paths: ['/one.mp3', '/two.mp3'] })).toEqual({ paths: '["/two.mp3"]' });
    // Three paths were asked for in two calls, but the repeated one came from the store.
    expect(answers).toHaveBeenCalledTimes(2);

    await expect(plugin.preloadAudio({ paths: ['/three.mp3', '/missing.mp3'] })).rejects.toThrow('404');
    // The third sound did arrive beside the failed one, yet it is fetched again: a failed call
    // stores none of its files.
    expect(await plugin.preloadAudio({ paths: ['/three.mp3'] })).toEqual({ paths: '["/three.mp3"]' });
    answers.mockRestore();
  });

  it('says what only the phone can do', async () => {
    // The class declares no such method, as the constructor adds it at run time; hence the cast.
    const call = (plugin as unknown as { playAudio(): Promise<void> }).playAudio();
    await expect(call).rejects.toMatchObject({ message: 'Not implemented on web.', code: 'UNIMPLEMENTED' });
  });
});
