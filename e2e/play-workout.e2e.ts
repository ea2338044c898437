/*
 * Plays a one-minute workout on a simulated clock and checks what is heard and what is stored. The
 * page's audio queue is wrapped before play is pressed, so the list of cues starts with the first
 * one. The clock is then moved on in two steps, and the collected names and the member's log are
 * compared with what the workout should give. Shuffling is switched off for the member, as the
 * expected cues depend on the order of the exercises.
 */
import { expect, it } from 'vitest';
import { openPage } from './support/browser';
import { activeSubscription, createMember, services } from './support/members';

it('a workout is guided by voice, and its log reaches the member', async () => {
  const member = await createMember({
    userDoc: { currentAccountStatus: activeSubscription(), workoutSettings: { shouldShuffleExercises: false } },
  });
  const page = await openPage({ member });
  await page.clock.install();
  await page.goto('/collections/mornings/runners-stretch/player/1');
  const play = page.locator('#workout-play-button:not([disabled])');
  await play.waitFor();
  // The member's document brings the access along with the settings.
  await page.waitForFunction(() => globalThis.kv?.workoutSettings.shouldShuffleExercises === false);

  // The cues are played from copies in the page: they are written down by the names of their files.
  await page.evaluate(() => {
    const heard: string[] = [];
    const { kv: player } = globalThis;
    const copies = player!.workout!.assets.audio.storedAssetPaths;
    // The original function is kept and called after the names are noted, so the workout sounds as
    // usual.
    const { queueAndPlayAudio } = player!;
    player!.queueAndPlayAudio = (urls) => {
      for (const url of [urls].flat()) {
        // The map leads from remote address to copy and is searched backwards here. An address
        // without a copy is used as it is. Of either, the part between the last slash and ".mp3"
        // remains, such as "begin".
        const remote = [...copies].find(([, copy]) => copy === url)?.[0] ?? url;
        heard.push(remote.replace(/.*\/(.*)\.mp3/, '$1'));
      }
      queueAndPlayAudio(urls);
    };
    const audio = document.querySelector<HTMLAudioElement>('#exercise-audio');
    // Being queued is not yet being heard. The attribute is set once the audio element really
    // plays, and the test waits for it.
    audio?.addEventListener('playing', () => document.body.setAttribute('data-sounded', ''));
    Object.assign(globalThis, { heard });
  });
  await play.click();
  await page.clock.runFor(10_000);
  await page.locator('body[data-sounded]').waitFor({ state: 'attached' });
  await expect.poll(() => page.locator('kv-workout-player-page h1').textContent()).toBe('Hip Flexor Stretch');
  // Together with the first 10 seconds this makes 90, enough for the one-minute workout and its
  // announcements to finish.
  await page.clock.runFor(80_000);

  const end = page.locator('kv-end-workout-page');
  await end.getByText('Runner').waitFor();
  expect(await page.evaluate(() => (globalThis as unknown as { heard: string[] }).heard)).toEqual([
    ...['blank', 'here-we-go-great-workout', 'hip-flexor-stretch', 'begin', 'hip-flexor-stretch-cue'],
    ...['change', 'begin', 'next', 'sumo-stretch', 'countdown'],
    ...['sumo-stretch', 'begin', 'sumo-stretch-cue'],
    // One of several encouragements.
    expect.any(String),
    ...['countdown', 'congrats'],
  ]);

  const logs = services.firestore.collection(`users/${member.uid}/workoutLogs`);
  await expect
    .poll(async () => (await logs.get()).docs.map((log) => log.data()))
    .toMatchObject([{ slug: 'runners-stretch', collectionSlug: 'mornings', minutesCompleted: 1 }]);
});
