/**
 * Speaks the cue files that are missing: `npx tsx local-cloud/voices/record-voices.ts`. Needs espeak-ng and ffmpeg.
 * To renew a file, delete it first.
 */
import { execFile } from 'node:child_process';
import { existsSync, mkdirSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';
import { readContent } from '../content/read-content';
import { assessmentPhrases } from './assessment-phrases';
import { COUNTDOWN, PHRASES } from './phrases';

const run = promisify(execFile);

/** How the speech program is asked for each trainer's voice. */
const TRAINERS = {
  lumi: ['-v', 'en-us+Annie', '-s', '158', '-p', '52'],
  orvik: ['-v', 'en-us+Michael', '-s', '152', '-p', '38'],
};

const MP3 = ['-ac', '1', '-ar', '22050', '-b:a', '24k', '-map_metadata', '-1', '-write_xing', '0'];
// A fixed gain keeps short words as loud as long sentences.
const LOUD = 'volume=1.5,alimiter=limit=0.85:level=false';
const TRIM = 'silenceremove=start_periods=1:start_threshold=-46dB';
const TRIM_BOTH_ENDS = `${TRIM},areverse,${TRIM},areverse`;
const CLEAN = `${TRIM_BOTH_ENDS},highpass=f=90,lowpass=f=8000,${LOUD},apad=pad_dur=0.08`;

/** The folder that stands in for every generated voice. */
const ASSESSMENT_VOICE = '../../media/ai-audio';

const scratch = mkdtempSync(join(tmpdir(), 'voices-'));
const folder = fileURLToPath(new URL('./en/', import.meta.url));

for (const [trainer, voice] of Object.entries(TRAINERS)) {
  for (const [name, text] of Object.entries({ ...PHRASES, ...exercisePhrases() })) {
    await unlessThere(trainer, name, (file) => say(voice, text, file));
  }
  await unlessThere(trainer, 'countdown', (file) => countDown(voice, file));
  await unlessThere(trainer, 'beep-sequence', (file) => beep(file, [0, 1, 2]));
  await unlessThere(trainer, 'beep-change', (file) => beep(file, [0, 0.25]));
  await unlessThere(trainer, 'blank', (file) => beep(file, []));
}
for (const [name, text] of Object.entries(assessmentPhrases(readContent().documents))) {
  await unlessThere(ASSESSMENT_VOICE, name, (file) => say(TRAINERS.lumi, text, file));
}
await unlessThere(ASSESSMENT_VOICE, 'assessment-exercises/fa-countdown', (file) => countDown(TRAINERS.lumi, file));
await unlessThere(ASSESSMENT_VOICE, 'global/beep-low', (file) => beep(file, [0], 440));
rmSync(scratch, { recursive: true });

/** The name of each exercise, and the first thing to know about it as its cue. */
function exercisePhrases(): Record<string, string> {
  return Object.fromEntries(
    readContent().documents.exercises.flatMap(({ id, name, description }) => {
      const [firstSentence] = String(description).split(/(?<=[.!?])\s/);
      return id in PHRASES
        ? []
        : [[id, String(name)], ...(id.startsWith('rest-') ? [] : [[`${id}-cue`, firstSentence]])];
    }),
  );
}

async function unlessThere(trainer: string, name: string, record: (file: string) => Promise<unknown>): Promise<void> {
  const file = join(folder, trainer, `${name}.mp3`);
  mkdirSync(dirname(file), { recursive: true });
  if (!existsSync(file)) await record(file);
}

async function say(voice: string[], text: string, file: string): Promise<void> {
  await run('ffmpeg', ['-y', '-i', await speak(voice, text), '-af', CLEAN, ...MP3, file]);
}

async function countDown(voice: string[], file: string): Promise<void> {
  const words = await Promise.all(COUNTDOWN.map((word) => speak(voice, word)));
  // Without the silence behind its last word: the next cue is due a second after that begins.
  const delayed = words.map((_, second) => `[${second}]${TRIM_BOTH_ENDS},adelay=${second * 1000}[s${second}]`);
  const mixed = `${delayed.join(';')};${words.map((_, second) => `[s${second}]`).join('')}amix=${words.length}:normalize=0,${LOUD}`;
  await run('ffmpeg', ['-y', ...words.flatMap((word) => ['-i', word]), '-filter_complex', mixed, ...MP3, file]);
}

async function speak(voice: string[], text: string): Promise<string> {
  const file = join(scratch, `${text.replace(/\W+/g, '-')}.wav`);
  await run('espeak-ng', [...voice, '-w', file, text]);
  return file;
}

/** Short tones at the given seconds. */
async function beep(file: string, starts: number[], hertz = 880): Promise<void> {
  const length = (starts.at(-1) ?? 0) + 0.2;
  const loud = starts.map((start) => `between(t,${start},${start + 0.14})`).join('+') || '0';
  const tone = `aevalsrc='0.4*sin(2*PI*${hertz}*t)*(${loud})':d=${length}:s=22050`;
  await run('ffmpeg', ['-y', '-f', 'lavfi', '-i', tone, ...MP3, file]);
}
