/**
 * Plays the sample tracks that are missing into files: `npx tsx local-cloud/media/compose-music.ts`. Needs ffmpeg.
 * To renew a track, delete it first.
 */
import { execFileSync } from 'node:child_process';
import { existsSync, mkdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

/**
 * Samples per second. The loop in play and the -ar option must use the same number, or pitch and
 * length change.
 */
const RATE = 22050;

interface Tune {
  seconds: number;
  beatsPerMinute: number;
  /** Semitones from middle A; each chord lasts four beats. */
  chords: number[][];
  drums: boolean;
  /** Notes of the melody in a beat; 0 for a pad alone. */
  notesPerBeat: number;
  /** Seconds until a note has faded. */
  ring: number;
}

const MAJOR = [0, 4, 7];
const MINOR = [0, 3, 7];
/**
 * chord(-9, MAJOR) gives [-9, -5, -2]. The root has to come first, since play takes notes[0] for
 * the bass, and the melody counts on three notes.
 */
const chord = (root: number, shape: number[]) => shape.map((step) => root + step);
const bright = [chord(-9, MAJOR), chord(-2, MAJOR), chord(0, MINOR), chord(-4, MAJOR)];
const driving = [chord(0, MINOR), chord(-4, MAJOR), chord(3, MAJOR), chord(-2, MAJOR)];
const gentle = [chord(-4, MAJOR), chord(0, MINOR), chord(-9, MAJOR), chord(-5, MINOR)];

const TUNES: Record<string, Tune> = {
  'meditation.mp3': { seconds: 180, beatsPerMinute: 24, chords: gentle, drums: false, notesPerBeat: 0.25, ring: 5 },
  'music/steady-beats.mp3': {
    seconds: 60,
    beatsPerMinute: 112,
    chords: bright,
    drums: true,
    notesPerBeat: 2,
    ring: 0.3,
  },
  'music/power-hour.mp3': {
    seconds: 60,
    beatsPerMinute: 132,
    chords: driving,
    drums: true,
    notesPerBeat: 4,
    ring: 0.16,
  },
  'music/slow-morning.mp3': {
    seconds: 60,
    beatsPerMinute: 72,
    chords: gentle,
    drums: false,
    notesPerBeat: 1,
    ring: 1.4,
  },
  'music/kids-happy-feet.mp3': {
    seconds: 60,
    beatsPerMinute: 124,
    chords: bright,
    drums: true,
    notesPerBeat: 2,
    ring: 0.2,
  },
  'music/kids-jump-and-sing.mp3': {
    seconds: 60,
    beatsPerMinute: 104,
    chords: bright,
    drums: false,
    notesPerBeat: 2,
    ring: 0.4,
  },
};

mkdirSync(new URL('music/', import.meta.url), { recursive: true });
// This runs while the module loads. play and its helpers are hoisted, but the constants they use
// have to stand above this loop.
for (const [name, tune] of Object.entries(TUNES)) {
  const file = fileURLToPath(new URL(name, import.meta.url));
  if (existsSync(file)) continue;
  const input = ['-f', 's16le', '-ar', String(RATE), '-ac', '1', '-i', '-'];
  // The fade-out takes the last three seconds: from 57 in a track of 60 seconds, from 177 in one
  // of 180.
  const fades = `afade=t=in:d=1.5,afade=t=out:st=${tune.seconds - 3}:d=3`;
  execFileSync('ffmpeg', ['-y', ...input, '-af', fades, '-b:a', '24k', '-map_metadata', '-1', file], {
    input: play(tune),
    stdio: ['pipe', 'ignore', 'ignore'],
  });
}

function play({ seconds, beatsPerMinute, chords, drums, notesPerBeat, ring }: Tune): Buffer {
  const beat = 60 / beatsPerMinute;
  // Two bytes for each 16-bit sample: 60 seconds take 60 * 22050 * 2 = 2646000 bytes.
  const samples = Buffer.alloc(seconds * RATE * 2);
  for (let i = 0; i < seconds * RATE; i++) {
    const time = i / RATE;
    // At 24 beats per minute a beat lasts 2.5 seconds and a chord 10, so four chords start over
    // after 40 seconds.
    const notes = chords[Math.floor(time / beat / 4) % chords.length];
    // The swell rises over a chord's first second and falls over its last quarter second, so the
    // notes change in silence and don't click.
    const sinceChord = time % (beat * 4);

    // A soft pad that swells with each chord, a bass under it, and a broken chord on top.
    const swell = Math.min(1, sinceChord, (beat * 4 - sinceChord) * 4);
    let level = notes.reduce((sum, note) => sum + wave(time, note - 12), 0) * 0.07 * swell;
    level += wave(time, notes[0] - 24) * 0.16 * swell;

    const step = beat / notesPerBeat;
    const position = Math.floor(time / step);
    const sinceNote = time % step;
    // A note rises within 5 ms and is drawn to zero over the last 12.5 ms of its step, again to
    // avoid clicks. After ring seconds the decay has brought it down to about 37 %.
    const pluck = Math.exp(-sinceNote / ring) * Math.min(1, sinceNote * 200, (step - sinceNote) * 80);
    // Eight positions take the chord notes 0, 2, 1, 0, 2, 1, 0, 2, the last two an octave higher.
    level += wave(time, notes[(position * 2) % 3] + (position % 8 > 5 ? 12 : 0)) * 0.17 * pluck;

    // The kick falls on the beat, the hat half a beat later.
    if (drums) level += kick(time % beat) + hat((time + beat / 2) % beat, i);
    // tanh bounds the sum to ±1, so a sample stays within ±26000. Beyond 32767 writeInt16LE would
    // throw.
    samples.writeInt16LE(Math.round(Math.tanh(level) * 26000), i * 2);
  }
  return samples;
}

/** A sine with a little of its octave. */
function wave(time: number, semitones: number): number {
  const turns = 2 * Math.PI * 440 * 2 ** (semitones / 12) * time;
  return Math.sin(turns) + 0.25 * Math.sin(2 * turns);
}

function kick(since: number): number {
  // The pitch drops from about 228 Hz to 48 Hz while the sound dies away.
  return Math.sin(2 * Math.PI * (48 * since + 6 * (1 - Math.exp(-since * 30)))) * Math.exp(-since * 11) * 0.5;
}

function hat(since: number, sample: number): number {
  // The noise depends on the sample's index alone, so a track comes out the same on each run.
  const noise = Math.sin(sample * 12.9898) * 43758.5453;
  return (noise - Math.floor(noise) - 0.5) * Math.exp(-since * 60) * 0.14;
}
