/**
 * Draws the clips that are missing: `npx tsx local-cloud/media/draw-clips.ts`. Needs Chromium and ffmpeg.
 * To renew a clip, delete it first.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { copyFileSync, existsSync, mkdirSync, renameSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright';
import { readContent } from '../content/read-content';
import { chanceFor } from '../pictures/chance';
import { drawPerson } from '../pictures/draw-person';
import { drawExercise } from '../pictures/draw-picture';
import { MOVEMENTS, poseAt } from '../pictures/poses';
import { COLOURS, livingRoom } from '../pictures/scenery';

const FRAMES_PER_SECOND = 15;
const WIDTH = 640;
const HEIGHT = 400;

/** Not every Chromium plays H.264. The colours are named, or a clip differs in tone from its poster. */
const COLOUR_SPACE = ['-colorspace', 'bt709', '-color_primaries', 'bt709', '-color_trc', 'bt709', '-color_range', 'tv'];
const VP9 = [
  ...['-vf', 'scale=out_color_matrix=bt709:out_range=tv,format=yuv420p', ...COLOUR_SPACE],
  ...['-c:v', 'libvpx-vp9', '-b:v', '0', '-crf', '44', '-g', '600', '-row-mt', '1'],
];

/** Many exercises share a movement: the file of each series of frames. */
const recorded = new Map<string, string>();

const mediaFile = (name: string) => fileURLToPath(new URL(name, import.meta.url));

const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
const page = await browser.newPage({ viewport: { width: WIDTH, height: HEIGHT } });

await record('exercise.mp4', 3, (second) => drawExercise('squat', thereAndBack(second, 3)));
for (const { id, videoTiming } of readContent().documents.exercises) {
  const rest = Array.isArray(videoTiming) ? drawHeldExercise(id, videoTiming) : undefined;
  await record(`video/ios/${id}.mp4`, rest ? 8 : 3, rest ?? ((second) => drawExercise(id, thereAndBack(second, 3))));
}
// The welcome page plays before any content has arrived, so the application brings these along.
for (const [name, exercise] of Object.entries({
  'plank-jack': 'plank-pose',
  'mountain-climber': 'mountain-climber',
  'side-stretch': 'side-stretch',
  'resistance-loop-squats': 'squat',
  'arm-raise': 'overhead-arm-clap',
  'hand-to-hand-kettlebell-swing': 'kettlebell-swing',
})) {
  copyFileSync(mediaFile(`video/ios/${exercise}.mp4`), mediaFile(`../../src/public/assets/video/${name}.mp4`));
}
const music = ['-stream_loop', '-1', '-i', mediaFile('music/steady-beats.mp3'), '-c:a', 'libopus', '-b:a', '24k'];
await record('class.mp4', 120, drawClass, music);
await browser.close();

/** From the start of a movement to its middle and back, softly. */
function thereAndBack(second: number, length: number): number {
  return (1 - Math.cos((2 * Math.PI * second) / length)) / 2;
}

/** The member holds the pose where the player pauses the clip, then the same on the other side. */
function drawHeldExercise(slug: string, [first, second]: number[]) {
  const restsAt = (first + 1000) / 1000;
  const changesAt = restsAt + (second - first) / 1000 / 2;
  return (time: number) =>
    time < changesAt
      ? drawExercise(slug, Math.min(1, time / (restsAt - 0.5)))
      : drawExercise(`${slug}-left`, Math.min(1, (time - changesAt) / 1.5));
}

/** A trainer at home who changes the movement every ten seconds. */
function drawClass(second: number): string {
  const { march, squat, sideLunge, punch, armsUp, jumpingJack, lunge, dance, curl, windmill, sideBend, armsWide } =
    MOVEMENTS;
  const lesson = [
    march,
    squat,
    sideLunge,
    punch,
    armsUp,
    jumpingJack,
    lunge,
    dance,
    curl,
    windmill,
    sideBend,
    armsWide,
  ];
  const movement = lesson[Math.floor(second / 10) % lesson.length];
  const scene = livingRoom(chanceFor('class'));
  const colours = {
    skin: '#d9a07a',
    hair: '#2b2430',
    shirt: COLOURS.orange,
    trousers: COLOURS.night,
    shoes: COLOURS.snow,
    prop: COLOURS.snow,
  };
  const pose = poseAt(movement, thereAndBack(second, 2));
  const room = { width: 260, height: 212 };
  return (
    scene.svg +
    drawPerson(pose, { colours, room, movement, floor: [240, scene.floor], prop: movement.prop, hair: 'tail' })
  );
}

async function record(name: string, seconds: number, draw: (second: number) => string, sound: string[] = []) {
  const file = mediaFile(name);
  if (existsSync(file)) return;
  mkdirSync(dirname(file), { recursive: true });

  const frames = Array.from({ length: seconds * FRAMES_PER_SECOND }, (_, frame) => draw(frame / FRAMES_PER_SECOND));
  const sameClip = recorded.get(frames.join());
  if (sameClip) return copyFileSync(sameClip, file);

  const input = ['-f', 'image2pipe', '-framerate', String(FRAMES_PER_SECOND), '-i', '-'];
  const encoder = spawn(
    'ffmpeg',
    ['-y', ...input, ...sound, ...VP9, '-shortest', '-movflags', '+faststart', '-f', 'mp4', `${file}.part`],
    {
      stdio: ['pipe', 'ignore', 'ignore'],
    },
  );
  for (const frame of frames) {
    await page.setContent(`<body style="margin:0"><svg viewBox="0 0 480 300" width="${WIDTH}">${frame}</svg>`);
    if (!encoder.stdin.write(await page.screenshot())) await once(encoder.stdin, 'drain');
  }
  encoder.stdin.end();
  await once(encoder, 'close');
  renameSync(`${file}.part`, file);
  recorded.set(frames.join(), file);
}
