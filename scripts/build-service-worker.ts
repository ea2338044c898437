/**
 * Finishes a production build: lets the page ask early for the code that it will need, bundles the service worker, and
 * writes the list of files into it that it keeps for offline use. Runs after `stencil build --prod`.
 */
import { readdir, readFile, writeFile } from 'node:fs/promises';
import { resolve } from 'node:path';
import { build, transform } from 'esbuild';
import { injectManifest } from 'workbox-build';
import { classicStart, compileAtOnce, MODULE_KEEPER } from './classic-start';
import { earlyRequestScript } from './early-requests';
import { firstPages, preloadScript } from './first-pages';

const WWW = 'www';
const ICONS = 'build/app/svg';
const settingsPath = resolve(process.env.KAVORA_DEPLOYMENT ?? 'src/global/deployment/deployment-settings.json');

await nameAndroidApp();
await bundleWorker();
const chunks = await readChunks();
if (!process.env.KAVORA_PLAIN_START) await prepareStart();
const { count, size, warnings } = await injectManifest({
  swSrc: `${WWW}/sw.js`,
  swDest: `${WWW}/sw.js`,
  globDirectory: WWW,
  globPatterns: [
    'index.html',
    'manifest.json',
    'assets/{fonts,icon,icons,img,launch}/**/*',
    'build/*.{js,css}',
    ...(await iconsInUse()),
  ],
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

/** All that a start needs is asked for in the page's head, and its first scripts run as classic ones. */
async function prepareStart() {
  const page = await readFile(`${WWW}/index.html`, 'utf8');
  const [tag, loader, attributes] = page.match(/<script type="module" src="\/build\/([^"]+)"([^>]*)><\/script>/) ?? [];
  if (!tag) throw new Error('The page has no loader.');
  const { files, scripts } = classicStart(chunks, loader);
  for (const [name, code] of files) {
    const { code: small } = await transform(code, { minify: true, target: 'es2022' });
    await writeFile(`${WWW}/build/${name}`, scripts.includes(name) ? compileAtOnce(small) : small);
  }

  const settings = JSON.parse(await readFile(settingsPath, 'utf8'));
  const head = [
    MODULE_KEEPER,
    ...scripts.map(
      (name) => `<script defer src="/build/${name}"${name === scripts.at(-1) ? attributes : ''}></script>`,
    ),
    earlyRequestScript(settings),
    // Every page's code imports what stands in for the start's modules.
    preloadScript(
      firstPages(chunks),
      [...files.keys()].filter((name) => !scripts.includes(name) && !name.includes('entry') && name !== loader),
    ),
  ];
  const prepared = page
    .replace(tag, '')
    .replace(/<link rel="modulepreload"[^>]*>/g, '')
    .replace('</title>', () => `</title>${head.join('')}`);
  await writeFile(`${WWW}/index.html`, prepared);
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
