import { resolve } from 'node:path';
import type { Config } from '@stencil/core';

// Type errors would stop the watching build for everyone who looks at the page; `npm run types` reports them.
const isWatching = process.argv.includes('--watch');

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
  validateTypes: !isWatching,
  // Without "require": packages that offer both forms would come as the one that can't be shaken.
  nodeResolve: { exportConditions: ['default', 'module', 'import'] },
  rollupPlugins: { before: [deploymentSettings, withoutPatternMatcher] },
  // The first screen in one file: each component would otherwise be asked for only when its parent has rendered.
  bundles: [
    {
      components: [
        'kv-home-page',
        'kv-progress-cards',
        'kv-progress-weekly',
        'kv-progress-today',
        'kv-progress-monthly',
        'kv-progress-cards-arc',
        'kv-animate-number',
        'kv-recommended-card',
        'kv-challenge-collections',
      ],
    },
  ],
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
