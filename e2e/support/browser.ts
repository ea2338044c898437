import { type Browser, type BrowserContext, type BrowserContextOptions, chromium, type Page } from 'playwright';
import { pageUrl } from '../../local-cloud/addresses';
import { deployment } from '../../src/global/deployment/deployment';
import { sleep } from '../../src/global/utils/sleep';
import type { TestMember } from './members';
import { defineMotion, waitOutMotion } from './motion';
import { endListenersWith, listenersEnded } from './open-listeners';

/** For each step of a journey, also on a busy machine. */
const STEP_PATIENCE_MS = 60_000;
const CLOSING_PATIENCE_MS = 5000;

let browser: Promise<Browser> | undefined;

export const openPages = new Set<Page>();

/** What pages threw while nobody caught it. A component that fails to render only says so on the console. */
export const crashes: string[] = [];
const RENDER_FAILURE = /^(TypeError: Cannot|ReferenceError|NotFoundError)/;

/** By the test's id: what ends it when the browser itself crashes, which says nothing about the application. */
export const endTests = new Map<string, (crash: Error) => void>();

function browserCrashed(what: string): void {
  // `vitest.config.ts` knows it by these words, and lets the test run once more.
  const crash = new Error(`The browser itself has crashed: ${what}`);
  for (const end of endTests.values()) end(crash);
}

export interface PageOptions extends BrowserContextOptions {
  /** Signed in from the start; without one the page belongs to a visitor. */
  member?: TestMember;
  /** Where to start. */
  path?: string;
  /**
   * A folder for the browser's profile, so that what it stores outlasts it. The test closes the page's context: left open,
   * its listeners stay in the emulator and slow everybody down.
   */
  profile?: string;
  /** What the browser of that profile is started with. */
  args?: string[];
}

/** Opens the application in a fresh browser profile, on a phone's screen unless told otherwise. */
export async function openPage({ member, path = '/', profile, ...options }: PageOptions = {}): Promise<Page> {
  await defineMotion();
  const context = await openContext(profile, {
    baseURL: pageUrl,
    viewport: { width: 390, height: 844 },
    // Each new profile would download the whole build for it.
    serviceWorkers: 'block',
    ...options,
  });
  context.setDefaultTimeout(STEP_PATIENCE_MS);
  context.on('weberror', (crash) => crashes.push(String(crash.error().stack ?? crash.error())));
  context.on(
    'console',
    (line) => line.type() === 'error' && RENDER_FAILURE.test(line.text()) && crashes.push(line.text()),
  );
  context.on('page', (page) => {
    openPages.add(page);
    page.on('close', () => openPages.delete(page));
    page.on('crash', () => {
      openPages.delete(page);
      browserCrashed(page.url());
    });
    endListenersWith(page);
  });
  if (member) await context.addInitScript(rememberSignIn, signInRecord(member));
  const page = await context.newPage();
  await waitOutMotion(page);
  await page.goto(path);
  return page;
}

async function openContext(profile: string | undefined, options: BrowserContextOptions): Promise<BrowserContext> {
  const executablePath = process.env.CHROMIUM ?? '/usr/bin/chromium';
  if (profile) return chromium.launchPersistentContext(profile, { executablePath, ...options });
  browser ??= launch(executablePath);
  return (await browser).newContext(options);
}

async function launch(executablePath: string): Promise<Browser> {
  const launched = await chromium.launch({ executablePath });
  launched.on('disconnected', () => {
    if (!browser) return;
    browser = undefined;
    browserCrashed('its process has ended');
  });
  return launched;
}

/** A page that stays open goes on playing and listening, at the cost of the tests that follow. */
export async function closePages(): Promise<void> {
  const closing = (await browser)?.contexts().map((context) => context.close()) ?? [];
  // Now and then Chromium never answers for a page that was just reloading. That one goes with the browser.
  await Promise.race([Promise.allSettled(closing).then(listenersEnded), sleep(CLOSING_PATIENCE_MS)]);
}

/** Ends the browser with all its pages. */
export async function closeBrowser(): Promise<void> {
  const closing = browser;
  browser = undefined;
  await (await closing)?.close();
}

/** Runs in the page before the application. Once only, or signing out would not last. */
function rememberSignIn([key, user]: [string, string]): void {
  // The blank page with which a tab opens has no storage.
  if (location.protocol === 'about:' || sessionStorage.getItem('signed-in-by-test')) return;
  sessionStorage.setItem('signed-in-by-test', 'true');
  localStorage.setItem(key, user);
}

/** What the authentication library keeps of a signed-in account, and the key under which it looks for it. */
function signInRecord({ uid, email, emailVerified, idToken, refreshToken }: TestMember): [string, string] {
  const { apiKey } = deployment.firebase;
  const now = Date.now();
  const user = {
    uid,
    email,
    emailVerified,
    isAnonymous: false,
    providerData: [{ providerId: 'password', uid: email, email, displayName: null, phoneNumber: null, photoURL: null }],
    stsTokenManager: { refreshToken, accessToken: idToken, expirationTime: now + 60 * 60 * 1000 },
    // A member who signed in again, so no page takes the account for a new one.
    createdAt: String(now - 1000),
    lastLoginAt: String(now),
    apiKey,
    appName: '[DEFAULT]',
  };
  return [`firebase:authUser:${apiKey}:[DEFAULT]`, JSON.stringify(user)];
}
