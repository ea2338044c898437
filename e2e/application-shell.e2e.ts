/*
 * Tests what surrounds the single pages: tabs and menu, links from outside, starts that go wrong,
 * and the installed application with its service worker. Many tests put scripts into the page that
 * replace a browser or phone interface, and these take effect only at the next load, so such tests
 * open an address where the application doesn't start and go to the real one afterwards. The phone
 * is imitated by supplying the objects through which Capacitor talks to native plugins. The last
 * group depends on the built worker in www and runs only when that worker keeps files for offline
 * use.
 */
import { readFileSync } from 'node:fs';
import type { Page } from 'playwright';
import { describe, expect, it } from 'vitest';
import { pageUrl } from '../local-cloud/addresses';
import { deployment } from '../src/global/deployment/deployment';
import { openPage } from './support/browser';
import { pressKey } from './support/gestures';
import { createMember, createSubscriber, type TestMember } from './support/members';
import { createOrganization } from './support/organizations';

/** An address of our host at which the application doesn't start: there a test prepares the start. */
const BEFORE_THE_START = { path: '/manifest.json' };

const menuItem = (page: Page, label: string) => page.locator('kv-gym nav ion-item', { hasText: label });

/** The address changes first; tabs and menu follow when the page stands. */
async function arrive(page: Page, path: string, mark: string) {
  // The complete address is compared, so leftover parameters or a wrong host would fail too.
  await page.waitForURL(pageUrl + path);
  await page.locator(':is(.tab-selected, .active-route):visible', { hasText: mark }).waitFor();
}

/** Lets the next start hear of links as a phone app does, and returns what sends one. */
async function receiveLinks(page: Page) {
  // The script runs before the page's own on each later load, so this has to be called before the
  // page that is to receive links is opened.
  await page.addInitScript(() => {
    // The arguments are plugin, method, options and callback. The callback is put on the window
    // under its event's name, so a listener for appUrlOpen becomes window.appUrlOpen.
    const nativeCallback = (...call: [string, string, { eventName: string }, () => void]) =>
      Object.assign(window, { [call[2].eventName]: call[3] });
    // Capacitor looks here for the plugins that the phone offers, and sends calls to addListener
    // on to nativeCallback.
    const PluginHeaders = [{ name: 'App', methods: [{ name: 'addListener', rtype: 'callback' }] }];
    Object.assign(window, { Capacitor: { PluginHeaders, nativeCallback } });
  });
  return async (url: string) => {
    // The application adds its listener some time after the load; a link sent before that would
    // reach nobody.
    await page.waitForFunction(() => 'appUrlOpen' in window);
    // The url is set into a string of code between single quotes, so it must not contain one
    // itself.
    await page.evaluate(`appUrlOpen({ url: '${url}' })`);
  };
}

describe('the frame of the application', () => {
  it('goes from tab to tab and to the pages of the menu, and back', async () => {
    const page = await openPage({ member: await createMember() });
    const tab = (label: string) => page.getByRole('tab', { name: label });
    await tab('Custom').click();
    await arrive(page, '/custom', 'Custom');
    await tab('My Kavora').click();
    await arrive(page, '/my-kavora', 'My Kavora');
    // One step back undoes a double tap.
    await tab('My plan').dblclick();
    await arrive(page, '/goals', 'My plan');
    // The double tap may have left only one step in the history, so going back once leads to the
    // tab before and not to the same one again.
    await page.goBack();
    await arrive(page, '/my-kavora', 'My Kavora');

    await page.locator('ion-menu-button:visible').click();
    await menuItem(page, 'Settings').click();
    await page.waitForURL('**/settings');
    // The settings page lies outside the tabs, so the menu has to go away and return with the tab.
    await page.locator('kv-gym nav').waitFor({ state: 'hidden' });
    await page.goBack();
    await arrive(page, '/my-kavora', 'My Kavora');
  });

  it('has the menu in the place of the tab bar on a wide screen', async () => {
    const page = await openPage({ member: await createMember(), viewport: { width: 1280, height: 800 } });
    // Whoever moves by keyboard sees where.
    await pressKey(menuItem(page, 'My Kavora').locator('.item-native'), 'Tab');
    // The focus-visible selector matches the row only when the focus calls for a visible mark, as
    // after moving with the Tab key.
    const focused = page.locator('kv-gym nav .item-native:focus-visible');
    await expect.poll(() => focused.evaluate((row) => getComputedStyle(row).outlineStyle)).toBe('solid');

    await menuItem(page, 'My Kavora').dblclick();
    await arrive(page, '/my-kavora', 'My Kavora');
    await expect.poll(() => page.locator('ion-tab-bar').isVisible()).toBe(false);
    // Comparing the whole list also shows that the entry for the start page has lost its mark.
    await expect.poll(() => page.locator('kv-gym nav [aria-current=page]').allInnerTexts()).toEqual(['My Kavora']);
    await page.goBack();
    // As with the tabs, the double click counts as one step, so going back leads straight to the
    // start page.
    await arrive(page, '/', 'Workouts');
  });

  it('keeps the icons of a phone’s status bar as light or dark as the text below them', async () => {
    // The light colour scheme is set so that the result doesn't hang on the machine's own setting.
    const page = await openPage({ member: await createSubscriber(), colorScheme: 'light', ...BEFORE_THE_START });
    await page.addInitScript(() => {
      const methods = [{ name: 'setStyle', rtype: 'promise' }];
      // The style is named after the ground.
      const nativePromise = async (...call: [string, string, { style: string }]) =>
        document.documentElement.setAttribute('data-icons', call[2].style === 'DARK' ? 'light' : 'dark');
      // Makes Capacitor take the browser for an iOS device with a status bar, so the application
      // sends its style there. The fake notes the colour of the icons on the html element, where
      // the test can read it.
      Object.assign(window, {
        CapacitorCustomPlatform: { name: 'ios', plugins: {} },
        Capacitor: { PluginHeaders: [{ name: 'StatusBar', methods }], nativePromise },
      });
    });
    for (const path of ['/my-kavora', '/my-kavora/stats', '/goals/leaner', '/subscribe', '/studio-workouts', '/help']) {
      await page.goto(path);
      // Each page listed has one of these two buttons at the top, near the status bar, so its
      // colour is compared with the icons.
      const button = page.locator(':is(ion-back-button, ion-menu-button):visible').first();
      // Both are asked anew until the page stands as it stays.
      const iconsFit = async () => {
        // Only the first number of the colour is looked at: rgb(255, 255, 255) gives 255 and
        // counts as light, rgb(0, 0, 0) gives 0 and counts as dark.
        const [red] = await button.evaluate((element) => getComputedStyle(element).color.match(/\d+/g)!.map(Number));
        return (await page.locator('html').getAttribute('data-icons')) === (red > 127 ? 'light' : 'dark');
      };
      // The path is given as message, so that a failure names the page it happened on.
      await expect.poll(iconsFit, { message: path }).toBe(true);
    }
  });

  it('follows a phone’s links from outside, but asks before one ends a running workout', async () => {
    const page = await openPage({ member: await createSubscriber(), ...BEFORE_THE_START });
    // Called before the start page is opened, because the imitated phone has to be in place when
    // the application loads.
    const openLink = await receiveLinks(page);
    await page.goto('/');
    await openLink('kavora://collections/strength/quick-core-boost/player/5');
    await page.locator('#workout-play-button:not([disabled])').click();
    // The question is asked only for a running workout, so the second link must wait until playing
    // has really begun.
    await page.waitForFunction(() => globalThis.kv?.isPlaying);
    await openLink('kavora://collections/yoga');
    await page.locator('ion-alert').getByText('End this workout?').waitFor();
    await page.goBack();
    await page.locator('ion-alert').waitFor({ state: 'detached' });
    // Going back has closed only the question: the link wasn't followed, and the workout keeps its
    // address.
    expect(page.url()).toBe(`${pageUrl}/collections/strength/quick-core-boost/player/5`);
  });

  it('hands the code of a link from outside to the sign-in page that waits for it', async () => {
    const page = await openPage(BEFORE_THE_START);
    const openLink = await receiveLinks(page);
    await page.goto('/clever');
    await openLink('kavora://clever?code=of-another-sign-in');
    // Only who has read the code can refuse it.
    await page.locator('ion-toast').waitFor();
  });

  it('asks who opens a member’s page without being signed in', async () => {
    const page = await openPage({ path: '/account/profile' });
    await page.locator('kv-login-page').waitFor();
    // The sign-in appears in place, without a change of address, so the wanted page isn't lost.
    expect(page.url()).toBe(`${pageUrl}/account/profile`);
  });

  it('calls only an address unknown that stays so after the sign-in', async () => {
    const page = await openPage({ member: await createMember(), ...BEFORE_THE_START });
    await page.addInitScript(() => {
      // Watches each change of the document, so even a brief appearance of the unknown page is
      // noted. The session storage keeps the note beyond a new load.
      new MutationObserver(() => {
        if (document.querySelector('kv-not-found-page h1')) sessionStorage.setItem('called-unknown', location.pathname);
      }).observe(document, { childList: true, subtree: true });
    });
    const calledUnknown = () => page.evaluate(() => sessionStorage.getItem('called-unknown'));
    await page.goto('/account');
    await page.locator('kv-account-page').waitFor();
    // Read only when the account page stands, as the unknown page could have flashed up at any
    // time until then.
    expect(await calledUnknown()).toBeNull();
    await page.goto('/nowhere');
    await page.getByText('This page doesn’t exist').waitFor();
    // Here the note has to appear, which also proves that the watching itself works and that the
    // null above meant something.
    await expect.poll(calledUnknown).toBe('/nowhere');
  });
});

describe('a start that fails', () => {
  it('says what to do when there is no content, and goes on when the network is back', async () => {
    const page = await openPage(BEFORE_THE_START);
    // The two ports of the emulators that deliver the content. The page itself still loads, so
    // only the content is missing.
    const contentServices = /:(5001|9000)\//;
    await page.route(contentServices, (request) => request.abort());
    await page.goto('/');
    await page.getByRole('alert').getByText('Check your connection').waitFor();
    // The network is back before the button is pressed, and the start must then go through without
    // a reload by hand.
    await page.unroute(contentServices);
    await page.getByText('Try again', { exact: true }).click();
    await page.waitForURL('**/welcome');
  });

  it('does without a stored state that nobody can read', async () => {
    const page = await openPage(BEFORE_THE_START);
    // The first text breaks off and isn't JSON at all. The second can be parsed, but holds a
    // number where settings belong, so parsing without an error isn't proof enough of a usable
    // state.
    for (const state of ['{"user":', '{"user":null,"localSettings":7}']) {
      // Local storage belongs to the host, so the page must already be on ours when the state is
      // written; the next load then finds it.
      await page.evaluate((text) => localStorage.setItem('CapacitorStorage.kv:state', text), state);
      await page.goto('/');
      await page.waitForURL('**/welcome');
    }
  });

  it('leaves the splash when the browser’s database never answers', async () => {
    const page = await openPage(BEFORE_THE_START);
    // With the page's clock in the test's hands, long waits pass at once.
    await page.clock.install();
    await page.addInitScript(() => {
      // The request that comes back never fires success or error, so whoever waits for the
      // database would wait forever without a limit of their own.
      indexedDB.open = () => new EventTarget() as IDBOpenDBRequest;
    });
    await page.goto('/');
    await page.locator('body > kv-loading.hydrated').waitFor();
    // The page draws a stopwatch itself, long before the component could.
    expect(await page.locator('body > kv-loading .figure').isVisible()).toBe(false);
    const isSplashShown = async () => {
      // Each round of the poll moves the clock on by ten seconds, until the application gives up
      // waiting and removes the splash.
      await page.clock.fastForward(10_000);
      return (await page.locator('body > kv-loading').count()) > 0;
    };
    await expect.poll(isSplashShown).toBe(false);
    // Either outcome will do: a message with a way to try again, or a page that manages without
    // the database.
    await page.getByText('Try again', { exact: true }).or(page.locator('ion-content')).first().waitFor();
  });
});

/**
 * Read when the tests are loaded, so a build has to exist by then; without the file the whole run
 * of these tests stops here.
 */
const workerScript = readFileSync('www/sw.js', 'utf8');

// A development build keeps nothing for offline use.
describe.runIf(workerScript.includes('precache'))('the installed application', () => {
  // Returns a page that the worker controls. A first load runs without it, as the worker is only
  // being installed then; the reload after ready is the visit that counts.
  async function secondVisit(member?: TestMember): Promise<Page> {
    const page = await openPage({ member, serviceWorkers: 'allow' });
    // A visitor is sent on to the welcome page, and reloading before that would cut the redirect
    // short.
    if (!member) await page.waitForURL('**/welcome');
    await page.evaluate(() => navigator.serviceWorker.ready);
    await page.reload();
    // The worker may take over a moment after the load, and offline tests that began earlier would
    // bypass it.
    await page.waitForFunction(() => navigator.serviceWorker.controller);
    return page;
  }

  it('starts offline from the second visit on, at any address', async () => {
    const page = await secondVisit();
    await page.context().setOffline(true);
    // The browser answers this address without the worker.
    await page.goto('/');
    await page.locator('kv-welcome-page').waitFor();
    // The address has a parameter, so the worker must answer with the application although no kept
    // file has exactly this address.
    await page.goto('/login?email=ada@kavora.example');
    await page.locator('kv-login-page').waitFor();
    // An icon that no page has shown yet, and an address that ends in half a minute.
    const iconStatus = await page.evaluate(async () => (await fetch('/build/app/svg/camera.svg')).status);
    expect(iconStatus).toBe(200);
    await page.goto('/collections/strength/any/end-workout/21/5.5');
    await page.locator('kv-end-workout-page').waitFor();
  });

  it('opens pages that nobody has opened yet after a deployment, when the host has no file of this version any more', async () => {
    const { admin, path } = await createOrganization();
    const page = await secondVisit(admin);
    // Set on the context, so that requests of the worker are caught as well. The code of a page
    // not opened before can then come only from what was kept at installation.
    await page.context().route('**/build/p-*', (route) => route.fulfill({ status: 404 }));
    await page.goto(`${path}/manage-members/all`);
    await page.locator('portal-member-management-page').getByText('Alex Admin').waitFor();
  });

  it('keeps no page in place of code, as some hosts answer while a version is being sent', async () => {
    // An empty page loads nothing, so the route below is in place before the first request for
    // code.
    const page = await openPage({ path: 'about:blank', serviceWorkers: 'allow' });
    let isBeingSent = true;
    // Only the worker's requests get the page in place of code, with status 200, so the status
    // gives nothing away. The page itself still loads its files normally.
    await page.context().route('**/build/p-*.js', (route) => {
      const isMissing = isBeingSent && route.request().serviceWorker();
      return isMissing ? route.fulfill({ contentType: 'text/html', body: '<!DOCTYPE html>' }) : route.continue();
    });
    await page.goto('/');
    const install = () =>
      page.evaluate(async () => {
        const { installing, active } = await navigator.serviceWorker.register('/sw.js');
        // During a first installation the worker is found under installing; if it finished before
        // this line, it is already the active one.
        const worker = (installing ?? active)!;
        // Both states are final for this purpose: activated when the installation held, redundant
        // when it was given up. The listener is removed after one change and set anew for the
        // next.
        while (!['activated', 'redundant'].includes(worker.state)) {
          await new Promise((resolve) => worker.addEventListener('statechange', resolve, { once: true }));
        }
        return worker.state;
      });
    // The worker must refuse to install with HTML among its code, since a kept one would break the
    // application until the next version.
    expect(await install()).toBe('redundant');
    isBeingSent = false;
    // The failed try must not stand in the way of a later one, once the host sends the real files.
    expect(await install()).toBe('activated');
  });

  it('offers a new version until it is taken, and is it after the reload', async () => {
    const page = await secondVisit();
    // Another address of the worker makes it a new version to the browser. From now on the page registers that one.
    const registerNext = () => {
      // Bound, because the method needs its container as receiver, and taken before it is
      // replaced, so that the replacement doesn't call itself.
      const register = navigator.serviceWorker.register.bind(navigator.serviceWorker);
      navigator.serviceWorker.register = () => register('/sw.js?next');
    };
    // Has to be in place before the reload, and holds for the later loads too, so the page asks
    // for the new worker each time.
    await page.addInitScript(registerNext);
    await page.reload();
    // Dismissing only puts the offer off: after the next reload the same message has to appear
    // again.
    await page.locator('ion-toast').getByText('Dismiss').click();
    await page.reload();
    // The wait begins before the click, as the reload could otherwise be over before it is
    // noticed.
    const reloaded = page.waitForEvent('load');
    await page.locator('ion-toast').getByText('Reload').click();
    await reloaded;
    // The address of the controlling worker proves that the new version has taken over, and not
    // just that the page was reloaded.
    await page.waitForFunction(() => navigator.serviceWorker.controller?.scriptURL.endsWith('?next'));
  });

  it('keeps pictures readable, and signed addresses only for who is offline', async () => {
    const page = await secondVisit();
    const { contentApiBaseUrl, storageBaseUrl } = deployment.emulators;
    const picture = `${storageBaseUrl}/${deployment.assetsBucket}/images/any.jpg`;
    const signedUrls = `${contentApiBaseUrl}/v1/customers/get_signed_urls`;
    // Reads through the page and so through its worker. The key is passed as an argument because
    // the function runs in the browser and can't see the test's variables.
    const read = (url: string) =>
      page.evaluate(
        async ([url, key]) => (await fetch(url, { headers: { 'api-public-key': key } })).text(),
        [url, deployment.contentApiPublicKey],
      );
    // Places a stale answer in the cache by hand, so that the test can tell a kept answer from a
    // fresh one.
    const keep = (url: string) =>
      page.evaluate(async (url) => (await caches.open('workout-api')).put(url, new Response('expired')), url);

    // An image element asks for pictures of another host in a way that normally yields an answer
    // which scripts can't read. The worker has to keep a readable one, as the last line of this
    // test shows.
    await page.evaluate((src) => Object.assign(new Image(), { src }).decode(), picture);
    await expect.poll(() => page.evaluate(async (url) => Boolean(await caches.match(url)), picture)).toBe(true);
    await keep(signedUrls);
    // The cache holds the text expired at this point, so an answer that contains goals must have
    // come from the network.
    const fresh = await read(signedUrls);
    expect(fresh).toContain('goals');

    await page.context().setOffline(true);
    // The fresh answer has replaced the stale one and is given out only now that the network is
    // gone. It is polled because the storing may end after the answer was delivered.
    await expect.poll(() => read(signedUrls)).toBe(fresh);
    expect(await read(picture)).toContain('<svg');
  });

  it('loads no code of its worker from another host', () => {
    // Only the text of the script is searched, so this holds for the built worker as it is sent to
    // browsers.
    expect(workerScript).not.toContain('importScripts');
  });
});
