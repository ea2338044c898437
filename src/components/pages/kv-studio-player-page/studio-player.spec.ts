/*
 * Checks the sums of a class's summary, the choice of the shown subtitle track and the order of
 * the subtitle options.
 */
import { expect, it, vi } from 'vitest';
import { phraseStore } from '../../../global/translations/translate';
import { buildStudioSummary } from './studio-summary';
import { showSubtitles, subtitleOptions } from './subtitles';

vi.mock('@ionic/core', () => ({}));

// Minutes are rounded: 90 seconds are 1.5 and give 2, 89 give 1. At 30 seconds the minute is just
// reached, which logStudioClass needs for a log; 29 give 0.
it.each([
  { seconds: 2700, weight: 176, activityWeight: 5, minutesCompleted: 45, calories: 300 },
  { seconds: 90, weight: null, activityWeight: undefined, minutesCompleted: 2, calories: 8 },
  { seconds: 89, weight: 176, activityWeight: 5, minutesCompleted: 1, calories: 10 },
  { seconds: 30, weight: 176, activityWeight: 5, minutesCompleted: 1, calories: 3 },
  { seconds: 29, weight: 176, activityWeight: 5, minutesCompleted: 0, calories: 3 },
])('sums up a class of $seconds seconds', ({ seconds, weight, activityWeight, ...expected }) => {
  const played = { studioWorkout: { name: 'Salsa', activityWeight }, collectionSlug: 'studio', workoutSlug: 'salsa' };
  expect(buildStudioSummary(played, seconds, weight)).toMatchObject(expected);
});

// Both tracks start as showing, so the test also proves that the others are turned off. A code
// that merely begins with "es" matches nothing.
it.each([
  ['es', ['showing', 'disabled']],
  ['esla', ['disabled', 'disabled']],
])('shows only the subtitles of exactly %s', (language, modes) => {
  const tracks = ['es', 'en'].map((code) => ({ label: code, language: code, mode: 'showing' as TextTrackMode }));
  showSubtitles(tracks, language);
  expect(tracks.map(({ mode }) => mode)).toEqual(modes);
});

// The region is cut off before the lookup, so de-CH sorts as German and comes last, though its
// code would come first.
it('sorts subtitles by the name of their language, not by its code', () => {
  phraseStore.extend({ de: 'German', en: 'English' });
  const options = subtitleOptions(['fi', 'de-CH', 'en'].map((language) => ({ label: '', language })));
  expect(options.map(({ value }) => value)).toEqual(['en', 'fi', 'de-CH']);
});
