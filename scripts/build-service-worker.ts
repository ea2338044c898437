/**
 * Finishes a production build: lets the page ask early for the code that it will need, bundles the service worker, and
 * writes the list of files into it that it keeps for offline use. Runs after `stencil build --prod`.
 */
import { readdir, readFile, writeFile } from 'node:fs/promises';
import { resolve } from 'node:path';
import { build } from 'esbuild';
import { injectManifest } from 'workbox-build';
import { entriesByTag } from './chunks';
import { deskChunks, deskTags } from './desk-chunks';
import { firstPages, preloadScript } from './first-pages';

const WWW = 'www';
const ICONS = 'build/app/svg';
const settingsPath = resolve(process.env.KAVORA_DEPLOYMENT ?? 'src/global/deployment/deployment-settings.json');

await nameAndroidApp();
await bundleWorker();
const chunks = await readChunks();
await preloadCode();
const { count, size, warnings } = await injectManifest({
  swSrc: `${WWW}/sw.js`,
  swDest: `${WWW}/sw.js`,
  globDirectory: WWW,
  globPatterns: [
    'index.html',
    'manifest.json',
    'register-service-worker.js',
    'assets/{fonts,icon,icons,img,launch}/**/*',
    'build/*.{js,css}',
    ...(await iconsInUse()),
  ],
  globIgnores: deskChunks(chunks, deskTags('src/components')).map((name) => `build/${name}`),
  maximumFileSizeToCacheInBytes: 5_000_000,
  // The build names its chunks after their content.
  dontCacheBustURLsMatching: /^build\/p-/,
});
for (const warning of warnings) console.warn(warning);
console.log(`service worker: keeps ${count} files, ${(size / 1e6).toFixed(1)} MB`);

/** The phone app that the browser may offer instead belongs to the deployment. */
async function nameAndroidApp() {
  const manifest = JSON.parse(await readFile(`${WWW}/manifest.json`, 'utf8'));
  const { androidAppId } = JSON.parse(await readFile(settingsPath, 'utf8'));
  manifest.related_applications = [{ platform: 'play', id: androidAppId }];
  await writeFile(`${WWW}/manifest.json`, JSON.stringify(manifest));
}

/** The loader would ask for the root component only when it has run itself, and for a page when the root is there. */
async function preloadCode() {
  const page = await readFile(`${WWW}/index.html`, 'utf8');
  const root = `<link rel="modulepreload" href="/build/${entriesByTag(chunks).get('kv-app')}">`;
  const preloading = page.replace('</title>', () => `</title>${root}${preloadScript(firstPages(chunks))}`);
  await writeFile(`${WWW}/index.html`, preloading);
}

async function bundleWorker() {
  await build({
    entryPoints: ['src/service-worker/service-worker.ts'],
    outfile: `${WWW}/sw.js`,
    allowOverwrite: true,
    bundle: true,
    minify: true,
    target: 'es2022',
    define: { 'process.env.NODE_ENV': '"production"' },
    plugins: [
      {
        name: 'deployment-settings',
        setup: ({ onResolve }) => onResolve({ filter: /deployment-settings\.json$/ }, () => ({ path: settingsPath })),
      },
    ],
  });
}

async function readChunks(): Promise<Map<string, string>> {
  const names = (await readdir(`${WWW}/build`)).filter((name) => name.endsWith('.js'));
  const read = async (name: string) => [name, await readFile(`${WWW}/build/${name}`, 'utf8')] as const;
  return new Map(await Promise.all(names.map(read)));
}

/** The UI kit brings more than a thousand icons; those that no chunk names are left out. */
async function iconsInUse(): Promise<string[]> {
  const code = [...chunks.values()].join('\n');
  const icons = await readdir(`${WWW}/${ICONS}`);
  return icons.filter((icon) => code.includes(`"${icon.replace('.svg', '')}"`)).map((icon) => `${ICONS}/${icon}`);
}
