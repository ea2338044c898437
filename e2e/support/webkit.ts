import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { resolve } from 'node:path';
import { Builder, error, type WebDriver, type WebElement } from 'selenium-webdriver';
import { DriverService } from 'selenium-webdriver/remote';
import { onTestFinished } from 'vitest';
import { pageUrl } from '../../local-cloud/addresses';
import { inMotion } from './motion';
import { leaveOf } from './open-listeners';

/** For each step of a journey, also on a busy machine. */
const STEP_PATIENCE_MS = 60_000;

interface WebkitOptions {
  /** Where to start. */
  path: string;
  /** Of the window, a phone's unless told otherwise. */
  size?: { width: number; height: number };
}

/** Opens the application in WebKit, on a screen of its own. The test's end closes it, whatever the test came to. */
export async function openWebkit({ path, size = { width: 390, height: 844 } }: WebkitOptions): Promise<WebkitPage> {
  // It looks for a free number by itself, and says which.
  const screen = spawn('Xvfb', ['-displayfd', '1', '-nolisten', 'tcp'], { stdio: ['ignore', 'pipe', 'ignore'] });
  onTestFinished(() => void screen.kill());
  const [screenNumber] = await once(screen.stdout, 'data');

  const service = new DriverService.Builder('WebKitWebDriver')
    .setLoopback(true)
    // WebKit speaks the system's language, and journeys look for English words.
    .setEnvironment({ ...process.env, DISPLAY: `:${screenNumber}`.trim(), LC_ALL: 'C.UTF-8', LANGUAGE: '' })
    .build();
  onTestFinished(() => service.kill());
  const driver = await new Builder()
    .usingServer(await service.start())
    .withCapabilities({
      browserName: 'MiniBrowser',
      // Each new profile would download the whole build for its service worker.
      'webkitgtk:browserOptions': { args: ['--automation', '--features=-ServiceWorkers'] },
    })
    .build();
  const page = new WebkitPage(driver);
  onTestFinished(async ({ task }) => {
    const failure = task.result?.errors?.[0];
    if (failure) failure.message += `\n\n${await page.report().catch(String)}`;
    await page.close();
  });

  await driver
    .manage()
    .window()
    .setRect({ x: 0, y: 0, ...size });
  await driver.get(new URL(path, pageUrl).href);
  // The rest of the page's requests wouldn't fit in, and `close` looks for some of them.
  await driver.executeScript('performance.setResourceTimingBufferSize(10_000)');
  return page;
}

/** What a journey does with a page, by the selector of an element and a part of what it shows or is called. */
export class WebkitPage {
  constructor(readonly driver: WebDriver) {}

  /**
   * Opens an address as a link does. Over plain http a page that is loaded anew may find nobody signed in: WebKit keeps the
   * former one, and with it that one's hold on the stored account.
   */
  leadTo(path: string): Promise<void> {
    return this.driver.executeScript((to: string) => document.querySelector('ion-router')?.push(to), path);
  }

  /** The first visible one, if there is any. */
  find(selector: string, text = ''): Promise<WebElement | null> {
    return this.driver.executeScript(
      (among: string, part: string) =>
        [...document.querySelectorAll<HTMLElement>(among)].find(
          (element) =>
            element.checkVisibility({ opacityProperty: true, visibilityProperty: true }) &&
            `${element.ariaLabel} ${element.textContent}`.includes(part),
        ),
      selector,
      text,
    );
  }

  async waitFor(selector: string, text?: string): Promise<WebElement> {
    const found = await this.until(`${selector} shows ${text}`, () => this.find(selector, text));
    return found as WebElement;
  }

  /** Waits as a person does: until what is shown has come to rest, and nothing lies over the element. */
  async tap(selector: string, text?: string): Promise<void> {
    await this.until(`${selector} ${text} can be tapped`, async () => {
      if (await this.driver.executeScript(`return (${inMotion})().queryAll(document).length > 0`)) return false;
      const element = await this.find(selector, text);
      return element?.click().then(
        () => true,
        (reason) => {
          if (REFUSED_TAPS.some((refusal) => reason instanceof refusal)) return false;
          throw reason;
        },
      );
    });
  }

  async type(selector: string, text: string): Promise<void> {
    await (await this.waitFor(selector)).sendKeys(text);
  }

  /** A tap opens the device's file chooser. The driver closes that by itself and gives the file to the page's field. */
  async chooseFile(tap: () => Promise<void>, file: string): Promise<void> {
    await this.driver.executeScript(() =>
      document.addEventListener(
        'cancel',
        (event) => {
          event.stopImmediatePropagation();
          (event.target as HTMLElement).dataset.wasAsked = '';
        },
        { capture: true, once: true },
      ),
    );
    await tap();
    const asked = { css: 'input[data-was-asked]' };
    await this.until('a file is asked for', async () => (await this.driver.findElements(asked)).length > 0);
    await this.driver.findElement(asked).sendKeys(resolve(file));
  }

  until<Result>(what: string, condition: () => Promise<Result>) {
    return this.driver.wait(condition, STEP_PATIENCE_MS, `Waited in vain until ${what}`);
  }

  /** For whoever reads the log of a failed journey. */
  async report(): Promise<string> {
    const shown = await this.driver.executeScript<string>('return document.body.innerText');
    return [`Open at the failure: ${await this.driver.getCurrentUrl()}`, shown.slice(0, 3000)].join('\n');
  }

  async close(): Promise<void> {
    const requests = await this.driver
      .executeScript<string[]>('return performance.getEntriesByType("resource").map(({ name }) => name)')
      .catch(() => []);
    await this.driver.quit();
    const leaves = new Set(requests.map(leaveOf).filter((address) => address !== undefined));
    await Promise.allSettled([...leaves].map((address) => fetch(address, { method: 'POST' })));
  }
}

const REFUSED_TAPS = [
  error.ElementClickInterceptedError,
  error.ElementNotInteractableError,
  error.StaleElementReferenceError,
];
