import { existsSync, rmSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import type { Config } from '@stencil/core';
import { browserslistToTargets, transform } from 'lightningcss';
import { startInTwoFiles } from './scripts/start-chunks';

// Without this list the compiler would begin anew once it has written it. It renews the list with every build.
const TAGS = 'src/components.d.ts';
if (!existsSync(TAGS)) writeFileSync(TAGS, '');

// A build that fails leaves half of a page, which the next start would take for a whole one.
rmSync('www/.built', { force: true });

/** A watching build is left as the compiler makes it, and so is one that shall show what the compiler makes. */
const isPlain = process.argv.includes('--dev') || Boolean(process.env.KAVORA_PLAIN_START);

/** Builds for another deployment: its settings file takes the place of the local one. */
const deploymentSettings = {
  name: 'deployment-settings',
  resolveId: (id: string) =>
    process.env.KAVORA_DEPLOYMENT && id.endsWith('/deployment-settings.json')
      ? resolve(process.env.KAVORA_DEPLOYMENT)
      : null,
};

/** A quarter of the cloud's part of the first download: a pattern matcher for a kind of query that nothing here asks. */
const withoutPatternMatcher = {
  name: 'without-pattern-matcher',
  resolveId: (id: string) => (id === 're2js' ? '\0re2js' : null),
  load: (id: string) => (id === '\0re2js' ? 'export const RE2JS = undefined;' : null),
};

/**
 * The compiler numbers its keys on through all files, so one more element would rename nearly each of them, and members
 * would download them anew. Siblings come from one module: counted within it, the keys differ where they must.
 */
const keysByModule = {
  name: 'keys-by-module',
  transform(code: string, id: string) {
    if (!id.endsWith('.tsx')) return null;
    let count = 0;
    return { code: code.replace(/\bkey: '[0-9a-f]{40}'/g, () => `key: ':${++count}'`), map: null };
  },
};

/** As the README names them. */
const oldestBrowsers = browserslistToTargets(['safari 16.4', 'ios_saf 16.4', 'chrome 111', 'firefox 115']);

/** Writes our styles the way that they read them. The UI kit's components bring finished ones. */
const stylesForOldestBrowsers = {
  name: 'styles-for-oldest-browsers',
  pluginType: 'css',
  transform: (styles: string, filename: string) =>
    filename.endsWith('.css') && !filename.includes('/node_modules/')
      ? transform({ filename, code: Buffer.from(styles), targets: oldestBrowsers }).code.toString()
      : null,
};

/** One bundle, or each would be asked for only when its parent has rendered. `npm run measure -- start` holds its size. */
const FIRST_SCREEN = [
  ...['kv-app', 'kv-loading', 'kv-audio', 'kv-gym', 'kv-tabs', 'kv-logo'],
  ...['ion-app', 'ion-router', 'ion-route', 'ion-route-redirect', 'ion-router-outlet'],
  ...['ion-split-pane', 'ion-menu', 'ion-menu-button', 'ion-backdrop'],
  ...['ion-tabs', 'ion-tab', 'ion-tab-bar', 'ion-tab-button'],
  ...['ion-header', 'ion-toolbar', 'ion-title', 'ion-buttons', 'ion-content'],
  ...['ion-button', 'ion-icon', 'ion-label', 'ion-ripple-effect'],
  ...['kv-home-page', 'kv-recommended-card', 'kv-challenge-collections', 'kv-animate-number'],
  ...['kv-progress-cards', 'kv-progress-cards-arc', 'kv-progress-weekly', 'kv-progress-today', 'kv-progress-monthly'],
];

/** Left to itself, the compiler packs `ion-list` with every form field and overlay of the UI kit. */
const SIDE_MENU = ['ion-list', 'ion-item', 'ion-badge', 'ion-footer', 'ion-router-link'];

/** All that a newcomer sees first. The build lets it travel with the start's code, see scripts/first-pages.ts. */
const WELCOME_PAGE = [
  ...['kv-welcome-page', 'kv-workout-preview', 'kv-donut-element'],
  ...['kv-video', 'kv-progress-arc', 'ion-progress-bar'],
];

/** Fetched ahead by its first part, while the member still chooses a length. */
const PLAYER_PAGE = [
  ...['kv-play-pause-icon', 'kv-workout-player-page', 'kv-player-stage', 'kv-player-controls'],
  ...['kv-player-title', 'kv-player-progress', 'kv-player-next-exercise-card'],
];

/** Players fetch it ahead by its first part, so that a workout can end without a network. */
const END_PAGES = [
  'kv-weekly-goal',
  ...['kv-end-workout-page', 'kv-end-meditation-page', 'kv-end-learning-library-page'],
];

/** Fetched at a member's first assessment, and so not kept for offline use. Older browsers take the two without "simd". */
const POSE_DETECTOR_FILES = [
  'pose.js',
  'pose_web.binarypb',
  'pose_landmark_full.tflite',
  'pose_solution_packed_assets.data',
  'pose_solution_packed_assets_loader.js',
  'pose_solution_simd_wasm_bin.js',
  'pose_solution_simd_wasm_bin.wasm',
  'pose_solution_wasm_bin.js',
  'pose_solution_wasm_bin.wasm',
];

export const config: Config = {
  namespace: 'app',
  globalScript: 'src/global/app.ts',
  globalStyle: 'src/global/theme/app.css',
  srcIndexHtml: 'src/public/index.html',
  // `npm run types` reports type errors. Here they would stop the watching build for everyone who looks at the page, and
  // the list of tags is older than a new component.
  validateTypes: false,
  // Without "require": packages that offer both forms would come as the one that can't be shaken.
  nodeResolve: { exportConditions: ['default', 'module', 'import'] },
  plugins: [stylesForOldestBrowsers],
  rollupPlugins: {
    before: [deploymentSettings, withoutPatternMatcher, ...(isPlain ? [] : [startInTwoFiles])],
    after: isPlain ? [] : [keysByModule],
  },
  bundles: [FIRST_SCREEN, SIDE_MENU, WELCOME_PAGE, PLAYER_PAGE, END_PAGES].map((components) => ({ components })),
  // Tests declare them, and would bring the test runner along.
  excludeComponents: ['volume-display', 'test-*'],
  outputTargets: [
    {
      type: 'www',
      dir: 'www',
      // Our own worker is bundled after the build, see scripts/build-service-worker.ts.
      serviceWorker: null,
      copy: [
        { src: 'public', dest: '.' },
        // Where the root component lets the UI kit look for its icons.
        { src: '../node_modules/ionicons/dist/svg', dest: 'build/app/svg' },
        ...POSE_DETECTOR_FILES.map((file) => ({
          src: `../node_modules/@mediapipe/pose/${file}`,
          dest: `pose-detector/${file}`,
        })),
        ...['latin-400', 'latin-700', 'latin-800', 'latin-ext-400', 'latin-ext-700'].map((cut) => ({
          src: `../node_modules/@fontsource/muli/files/muli-${cut}-normal.woff2`,
          dest: `assets/fonts/muli-${cut}-normal.woff2`,
        })),
      ],
    },
  ],
};
