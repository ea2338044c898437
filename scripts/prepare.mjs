/**
 * What a fresh machine lacks, installed before anything else runs. Only Node's own modules here: there may be no
 * packages yet.
 */
import { execFileSync, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { delimiter, join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));

const run = (command, args) => execFileSync(command, args, { cwd: root, stdio: 'inherit' });
const answers = (command, ...args) => spawnSync(command, args, { stdio: 'ignore' }).status === 0;

/** Installs the packages when the lock file isn't the one that they were installed from. */
export function ensurePackages() {
  const installedFrom = join(root, 'node_modules/.kavora-lock');
  const lock = createHash('sha256')
    .update(readFileSync(join(root, 'package-lock.json')))
    .digest('hex');
  if (existsSync(installedFrom) && readFileSync(installedFrom, 'utf8') === lock) return;
  console.log('Installing the packages …');
  run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error']);
  writeFileSync(installedFrom, lock);
}

/** Debian's packages can be installed by root. Says whether the program is there in the end. */
function install(name, isThere, ...debianPackages) {
  if (isThere()) return true;
  if (process.getuid?.() !== 0 || !answers('apt-get', '--version')) return false;
  console.log(`Installing ${name} …`);
  const quietly = {
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  };
  spawnSync('apt-get', ['-qq', 'update'], quietly);
  spawnSync('apt-get', ['-qq', 'install', '-y', '--no-install-recommends', ...debianPackages], quietly);
  return isThere();
}

function ensureProgram(name, isThere, debianPackage) {
  if (install(name, isThere, debianPackage)) return;
  console.error(`Kavora needs ${name}: please install it and start again.`);
  process.exit(1);
}

/** Such as 17; older ones than 9 begin with 1. */
function javaVersion() {
  const { stderr } = spawnSync('java', ['-version'], { encoding: 'utf8' });
  return Number(/version "(\d+)/.exec(stderr ?? '')?.[1] ?? 0);
}

/** The local database is a Java program. */
export const ensureJava = () => ensureProgram('Java 17 or newer', () => javaVersion() >= 17, 'default-jre-headless');

const BROWSERS = [
  // Without a window's own interface, which costs the journeys a third of their time.
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
];

const placesOf = (program) => (process.env.PATH ?? '').split(delimiter).map((folder) => resolve(folder, program));

/** The full path: the browser's driver doesn't search for a name. */
export const findChromium = () =>
  process.env.CHROMIUM ?? BROWSERS.flatMap(placesOf).find((browser) => answers(browser, '--version'));

/** The tests look at the application in a real browser. */
export function ensureChromium() {
  ensureProgram('Chromium', () => findChromium() !== undefined, 'chromium-headless-shell');
  process.env.CHROMIUM = findChromium();
}

/** Some journeys run in the engine of iPhones, too. A machine that can't have it does without them. */
export function ensureWebkit() {
  const isThere = () => ['WebKitWebDriver', 'Xvfb'].every((program) => placesOf(program).some(existsSync));
  if (install('WebKit', isThere, 'webkit2gtk-driver', 'xvfb')) return;
  console.log('Leaves out the journeys in WebKit, which need webkit2gtk-driver and xvfb.');
  process.env.WITHOUT_WEBKIT = 'true';
}

function newestChange(path) {
  const stats = statSync(path);
  if (!stats.isDirectory()) return path.endsWith('components.d.ts') ? 0 : stats.mtimeMs;
  return Math.max(0, ...readdirSync(path).map((name) => newestChange(join(path, name))));
}

/** Builds the application when something that goes into it has changed since the last time, or the kind of start. */
export function ensureBuild() {
  const built = join(root, 'www/.built');
  const start = process.env.KAVORA_PLAIN_START ?? '';
  const sources = ['src', 'stencil.config.ts', 'scripts', 'package-lock.json'];
  const changed = Math.max(...sources.map((source) => newestChange(join(root, source))));
  if (existsSync(built) && statSync(built).mtimeMs > changed && readFileSync(built, 'utf8') === start) return;
  console.log('Building the application …');
  // Who deploys may have set them for the whole terminal, and every later start would take that page for the local one.
  for (const name of ['KAVORA_DEPLOYMENT', 'GCLOUD_PROJECT']) delete process.env[name];
  run('npm', ['run', '--silent', 'build']);
  writeFileSync(built, start);
}
