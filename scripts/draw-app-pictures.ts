/**
 * Draws the application's own pictures into src/public/assets: icons, launch images, and the pictures of categories and
 * plans. Run it after changing one (`npx tsx scripts/draw-app-pictures.ts`); the results are kept in the repository.
 */
import { readFile, writeFile } from 'node:fs/promises';
import { chromium } from 'playwright';
import { drawPicture, type PictureKind } from '../local-cloud/pictures/draw-picture';
import { LETTERS } from '../src/components/shared/kv-logo/wordmark';

/**
 * Relative, like the path of `index.html` further down, so the script must be started from the
 * root of the repository.
 */
const ASSETS = 'src/public/assets';
/**
 * The ground of both the app icon and the launch images.
 */
const STEEL = '#131b28';

/** The launch images of the phones and tablets in use, in points and pixels per point. */
const LAUNCH_SCREENS = [
  [375, 667, 2],
  [375, 812, 3],
  [390, 844, 3],
  [393, 852, 3],
  [414, 896, 2],
  [430, 932, 3],
  [768, 1024, 2],
  [834, 1194, 2],
  [1024, 1366, 2],
];

/** Pictures by name: the slug and the kind that decide what they show. */
const PICTURES: Record<string, [slug: string, kind: PictureKind]> = {
  'category-strength.jpg': ['kettlebells', 'series'],
  'category-cardio.jpg': ['cardio', 'series'],
  'category-yoga.jpg': ['yoga', 'series'],
  'category-stretching.jpg': ['stretching', 'series'],
  'category-stretch.jpg': ['stretching', 'series'],
  'plan-fitter.jpg': ['jumping-jack', 'workouts'],
  'plan-leaner.jpg': ['leaner-run', 'workouts'],
  'plan-stronger.jpg': ['kettlebell-power', 'workouts'],
  'plan-custom.jpg': ['dumbbell-plan', 'workouts'],
  'error.jpg': ['deep-wave', 'challenges'],
  'blue-bg.jpg': ['deep-blue', 'challenges'],
  'forward-stretch.jpg': ['bend-and-reach', 'workouts'],
  'athlete.jpg': ['runners-lunge', 'workouts'],
  'kids.jpg': ['kids-star-jump', 'workouts'],
  'music-disclaimer.jpg': ['dance-music', 'workouts'],
  'live-demo-video-poster.jpg': ['studio-party', 'series'],
  'onboarding/activity-female.jpg': ['march', 'workouts'],
  'onboarding/activity-male.jpg': ['running', 'workouts'],
  'onboarding/age-female.jpg': ['tai-chi', 'workouts'],
  'onboarding/age-male.jpg': ['warrior', 'workouts'],
  'onboarding/gender.jpg': ['dance', 'series'],
  'onboarding/goal-female.jpg': ['lower-back', 'workouts'],
  'onboarding/goal-male.jpg': ['push-up', 'workouts'],
  'onboarding/help-female.jpg': ['childs-pose', 'workouts'],
  'onboarding/help-male.jpg': ['side-stretch', 'workouts'],
  'onboarding/weight-female.jpg': ['balanced-steps', 'workouts'],
  'onboarding/weight-male.jpg': ['squat', 'workouts'],
};

/**
 * One browser draws all the pictures. `CHROMIUM` names its program where that isn't at the usual
 * Linux path.
 */
const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });

/**
 * Shows the markup in a page of its own and saves a screenshot, replacing an earlier file of that
 * name. Width and height are in CSS pixels: a launch image of 375 by 812 at a ratio of 3 becomes a
 * file of 1125 by 2436 pixels.
 */
async function draw(file: string, width: number, height: number, markup: string, pixelRatio = 1) {
  const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: pixelRatio });
  // Without this style the body's default margin would leave a border and push part of the picture
  // out of view. An SVG fills the viewport, whatever size it states itself.
  await page.setContent(
    `<style>body { margin: 0 } svg { display: block; width: 100vw; height: 100vh }</style>${markup}`,
  );
  // For other endings the spread adds nothing, and Playwright takes the format from the file's
  // name.
  await page.screenshot({ path: `${ASSETS}/${file}`, ...(file.endsWith('.jpg') && { type: 'jpeg', quality: 82 }) });
  await page.close();
}

/** The first letter inside the ring of a stopwatch. */
const appIcon = (size: number) => `
  <svg width="${size}" height="${size}" viewBox="0 0 100 100">
    <rect width="100" height="100" fill="${STEEL}" />
    <circle cx="50" cy="50" r="33" fill="none" stroke="#2d3e4d" stroke-width="7" />
    <path d="M50 17a33 33 0 1 1-31.4 22.8" fill="none" stroke="#ff8614" stroke-width="7" stroke-linecap="round" />
    <path transform="translate(37.5 34) scale(.84)" d="${LETTERS[0]}" fill="#fff" />
  </svg>`;

/**
 * The wordmark starts 88 to the left of the middle and 15 above it: at 99.5 and 391 on a screen of
 * 375 by 812. These offsets are fixed, so other letters or another scale need new ones.
 */
const launchImage = (width: number, height: number) => `
  <svg width="${width}" height="${height}">
    <rect width="100%" height="100%" fill="${STEEL}" />
    <g transform="translate(${width / 2 - 88} ${height / 2 - 15}) scale(.8)" fill="#fff" fill-rule="evenodd">
      ${LETTERS.map((letter) => `<path d="${letter}" />`).join('')}
    </g>
  </svg>`;

await draw('icon/favicon.png', 32, 32, appIcon(32));
for (const size of [152, 167, 180, 192, 512]) await draw(`icon/icon-${size}.png`, size, size, appIcon(size));
// The name holds the size in points but not the ratio, so a size may stand in the table only once;
// a second entry would overwrite the first one's image.
for (const [width, height, ratio] of LAUNCH_SCREENS) {
  await draw(`launch/${width}x${height}.png`, width, height, launchImage(width, height), ratio);
}
for (const [name, [slug, kind]] of Object.entries(PICTURES)) {
  await draw(`img/${name}`, 800, 500, drawPicture(slug, kind));
}
await draw('img/onboarding/trainer.png', 256, 256, drawPicture('trainer', 'trainers'));
// There is no SVG in this one: the body's background spreads over the whole page.
await draw('video/white-bg.jpg', 320, 200, '<body style="background: #eef4f9">');
// An open browser would keep the script from ending.
await browser.close();

/**
 * Each link must keep the form that the pattern for `otherLines` looks for: two spaces, `rel` as
 * the first attribute, and a line of its own. Otherwise the next run would leave old links beside
 * the new ones.
 */
const links = LAUNCH_SCREENS.map(([width, height, ratio]) => {
  // iOS uses a launch image only where its media query fits the device, so size and ratio must be
  // exact.
  const media = `(device-width: ${width}px) and (device-height: ${height}px) and (-webkit-device-pixel-ratio: ${ratio})`;
  return `  <link rel="apple-touch-startup-image" media="${media}" href="/assets/launch/${width}x${height}.png">\n`;
}).join('');
const page = await readFile('src/public/index.html', 'utf8');
/**
 * Takes out the links of the last run, so that drawing again with the same table doesn't pile them
 * up.
 */
const otherLines = page.replace(/ {2}<link rel="apple-touch-startup-image".*\n/g, '');
// The page needs its manifest link, with two spaces before it, as the place for the new ones; `$1`
// puts that link back behind them.
await writeFile('src/public/index.html', otherLines.replace(/( {2}<link rel="manifest")/, `${links}$1`));
