/*
 * Pins down how spoken files and their scripts are matched: paths are parsed and rebuilt,
 * translations are laid over English items, and scripts are paired with stored files.
 */
import { expect, it } from 'vitest';
import { buildAiAudioPath, pairAiAudio, parseAiAudioPath, translatedAiAudio } from './ai-audio-item';

const parse = (fullPath: string) => parseAiAudioPath({ fullPath, name: fullPath.split('/').at(-1) ?? '' });
const script = { id: 'a', language: 'en', voiceId: 'V', useType: 'assessments', filename: 'hi.mp3', script: 'Hi' };

it('reads a path with and without a slug, and builds it back', () => {
  const cases = [
    ['ai-audio/en/V/assessments/slug-a/fa-welcome.mp3', 'slug-a'],
    ['ai-audio/en/V/assessment-exercises/fa-begin.mp3', null],
  ] as const;
  // Building must undo parsing; with a null slug, the path has to come back without an extra
  // folder.
  for (const [path, slug] of cases) {
    expect(parse(path)).toMatchObject({ language: 'en', voiceId: 'V', slug });
    expect(buildAiAudioPath(parse(path))).toBe(path);
  }
  // Parts are read by position, so in this short path the file name lands in `voiceId`.
  expect(parse('ai-audio/global/beep.mp3')).toMatchObject({ voiceId: 'beep.mp3', useType: undefined, slug: undefined });
});

it('gives a translation neither the English file nor the English words', () => {
  const english = { ...script, filepath: buildAiAudioPath(script) };
  expect(translatedAiAudio(english, { id: 'de', script: 'Hallo' }, 'de')).toMatchObject({
    id: 'a',
    filepath: 'ai-audio/de/V/assessments/hi.mp3',
    script: 'Hallo',
    englishCopy: 'Hi',
  });
  // A missing translation stays undefined and doesn't fall back to "Hi".
  expect(translatedAiAudio(english, {}, 'fr').script).toBeUndefined();
});

it('pairs scripts and files by their path, not by the one that a renamed script remembers', () => {
  const paths = ['lone', 'hi'].map((name) => `ai-audio/en/V/assessments/${name}.mp3`);
  const files = Object.fromEntries(paths.map((path) => [path, { ...parse(path), hasGcsFile: true }]));
  // The second script remembers `lone.mp3` but is now named `new.mp3`, so it finds no file, and
  // `lone.mp3` comes last as a file without a script.
  const rows = pairAiAudio([script, { ...script, filename: 'new.mp3', filepath: paths[0] }], files);
  expect(rows.map((row) => [row.filepath?.split('/').at(-1), !!row.hasFirestoreEntry, !!row.hasGcsFile])).toEqual([
    ['hi.mp3', true, true],
    ['new.mp3', true, false],
    ['lone.mp3', false, true],
  ]);
});
