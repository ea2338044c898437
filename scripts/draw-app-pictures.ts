/**
 * Draws the application's own pictures into src/public/assets: icons, launch images, and the pictures of categories and
 * plans. Run it after changing one (`npx tsx scripts/draw-app-pictures.ts`); the results are kept in the repository.
 */
import { readFile, writeFile } from 'node:fs/promises';
import { chromium } from 'playwright';
import { LETTERS } from '../src/components/shared/kv-logo/wordmark';

const ASSETS = 'src/public/assets';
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

/** Pictures by name: an icon of ours and the two colours of its ground. */
const CARDS: Record<string, [icon: string, from: string, to: string]> = {
  'category-strength': ['dumbbell', '#2d3e4d', '#12669b'],
  'category-cardio': ['my-kavora', '#2d3e4d', '#c96404'],
  'category-yoga': ['pilatesball', '#2d3e4d', '#5b57c9'],
  'category-stretch': ['bodyweight', '#2d3e4d', '#1b7a6b'],
  'plan-fitter': ['my-kavora', '#131b28', '#12669b'],
  'plan-leaner': ['bodyweight', '#131b28', '#1b7a6b'],
  'plan-stronger': ['kettlebells', '#131b28', '#c96404'],
  'plan-custom': ['plan', '#131b28', '#5b57c9'],
  error: ['workouts', '#131b28', '#55636f'],
};

const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });

async function draw(file: string, width: number, height: number, markup: string, pixelRatio = 1) {
  const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: pixelRatio });
  await page.setContent(`<style>body { margin: 0 } svg { display: block }</style>${markup}`);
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

const launchImage = (width: number, height: number) => `
  <svg width="${width}" height="${height}">
    <rect width="100%" height="100%" fill="${STEEL}" />
    <g transform="translate(${width / 2 - 88} ${height / 2 - 15}) scale(.8)" fill="#fff" fill-rule="evenodd">
      ${LETTERS.map((letter) => `<path d="${letter}" />`).join('')}
    </g>
  </svg>`;

const card = (icon: string, from: string, to: string) => `
  <div style="position: relative; width: 800px; height: 450px; overflow: hidden; color: #fff;
              background: linear-gradient(135deg, ${from}, ${to})">
    <style>.ionicon-fill-none { fill: none } .ionicon-stroke-width { stroke-width: 26px }</style>
    <div style="position: absolute; right: -120px; bottom: -160px; width: 420px; height: 420px; border-radius: 50%;
                border: 60px solid rgb(255 255 255 / 10%)"></div>
    <div style="position: absolute; inset: 105px 280px; opacity: .92">${icon}</div>
  </div>`;

await draw('icon/favicon.png', 32, 32, appIcon(32));
for (const size of [152, 167, 180, 192, 512]) await draw(`icon/icon-${size}.png`, size, size, appIcon(size));
for (const [width, height, ratio] of LAUNCH_SCREENS) {
  await draw(`launch/${width}x${height}.png`, width, height, launchImage(width, height), ratio);
}
for (const [name, [icon, from, to]] of Object.entries(CARDS)) {
  await draw(`img/${name}.jpg`, 800, 450, card(await readFile(`${ASSETS}/icons/${icon}.svg`, 'utf8'), from, to));
}
await browser.close();

const links = LAUNCH_SCREENS.map(([width, height, ratio]) => {
  const media = `(device-width: ${width}px) and (device-height: ${height}px) and (-webkit-device-pixel-ratio: ${ratio})`;
  return `  <link rel="apple-touch-startup-image" media="${media}" href="/assets/launch/${width}x${height}.png">\n`;
}).join('');
const page = await readFile('src/public/index.html', 'utf8');
const otherLines = page.replace(/ {2}<link rel="apple-touch-startup-image".*\n/g, '');
await writeFile('src/public/index.html', otherLines.replace(/( {2}<link rel="manifest")/, `${links}$1`));
