import { readFileSync } from 'node:fs';
import type { Page } from 'playwright';
import { afterAll, describe, expect, it } from 'vitest';
import { pageUrl } from '../local-cloud/addresses';
import { closeBrowser, openPage } from './support/browser';
import { createMember } from './support/members';

afterAll(closeBrowser);

const path = (page: Page) => new URL(page.url()).pathname;

/** The page's own service worker, once it answers for the page. */
const workerInControl = (page: Page) =>
  page.waitForFunction(() => navigator.serviceWorker.controller?.scriptURL, null, { timeout: 30_000 });

describe('the frame of the application', () => {
  it('goes from tab to tab and to the pages of the menu, and back', async () => {
    const page = await openPage({ member: await createMember() });
    await page.locator('#tab-button-custom-tab').click();
    await page.waitForURL('**/custom');
    await page.locator('#tab-button-my-kavora-tab').click();
    await page.waitForURL('**/my-kavora');
    await page.locator('#tab-button-plans-tab').click();
    await page.waitForURL('**/goals');
    await page.goBack();
    await page.waitForURL('**/my-kavora');

    await page.locator('ion-menu').evaluate((menu: HTMLIonMenuElement) => menu.open());
    await page.locator('kv-gym nav').getByText('Settings').click();
    await page.waitForURL('**/settings');
    await page.goBack();
    await page.waitForURL('**/my-kavora');
    await page.locator('#tab-button-my-kavora-tab.tab-selected').waitFor();
  });

  it('has the menu in the place of the tab bar on a wide screen', async () => {
    const page = await openPage({ member: await createMember(), viewport: { width: 1280, height: 800 } });
    await page.locator('kv-gym nav').getByText('My Kavora').click();
    await page.waitForURL('**/my-kavora');
    expect(await page.locator('ion-tab-bar').isVisible()).toBe(false);
    expect(await page.locator('kv-gym nav [aria-current=page]').allInnerTexts()).toEqual(['My Kavora']);
  });

  it('asks who opens a member’s page without being signed in', async () => {
    const page = await openPage({ path: '/account/profile' });
    await page.locator('kv-login-page').waitFor();
    expect(path(page)).toBe('/account/profile');
  });
});

describe('a start that fails', () => {
  it('says what to do when there is no content, and goes on when the network is back', async () => {
    const page = await openPage({ path: '/manifest.json' });
    await page.route(/:(5001|9000)\//, (request) => request.abort());
    await page.goto('/');
    await page.getByRole('alert').getByText('Check your connection').waitFor();
    await page.unroute(/:(5001|9000)\//);
    await page.getByText('Try again', { exact: true }).click();
    await page.waitForURL('**/welcome');
  });

  it('does without a stored state that nobody can read', async () => {
    const page = await openPage({ path: '/manifest.json' });
    for (const state of ['{"user":', '{"user":null,"localSettings":7}']) {
      await page.evaluate((text) => localStorage.setItem('CapacitorStorage.kv:state', text), state);
      await page.goto('/');
      await page.waitForURL('**/welcome');
    }
  });
});

// A development build keeps nothing for offline use.
const isProductionBuild = readFileSync('www/sw.js', 'utf8').includes('precache');

describe.runIf(isProductionBuild)('the installed application', () => {
  it('starts offline from the second visit on, at any address', async () => {
    const page = await openPage();
    await page.evaluate(() => navigator.serviceWorker.ready);
    await page.reload();
    await workerInControl(page);
    await page.waitForURL('**/welcome');

    await page.context().setOffline(true);
    await page.goto('/login');
    await page.locator('kv-login-page').waitFor();
  });

  it('offers a new version and is it after the reload', async () => {
    const page = await openPage();
    await page.evaluate(() => navigator.serviceWorker.ready);
    await page.reload();
    await workerInControl(page);
    await page.waitForURL('**/welcome');

    // Another address of the worker makes it a new version to the browser.
    await page.evaluate(() => navigator.serviceWorker.register('/sw.js?next'));
    await page.locator('ion-toast').getByText('Reload').click();
    await page.waitForFunction(() => navigator.serviceWorker.controller?.scriptURL.endsWith('?next'));
    await page.waitForURL(`${pageUrl}/welcome`);
  });
});
