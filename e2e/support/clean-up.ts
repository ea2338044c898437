import { getFn, setFn } from '@vitest/runner';
import { afterAll, afterEach, beforeEach, expect, type TestContext } from 'vitest';
import { closeBrowser, closePages, crashes, endTests, openPages } from './browser';
import { pageReport } from './page-report';

const browserCrashes = new Map<string, Error>();

beforeEach(({ task }) => {
  const run = getFn(task);
  const crash = () =>
    new Promise<never>((_, reject) => {
      endTests.set(task.id, (reason) => {
        browserCrashes.set(task.id, reason);
        reject(reason);
      });
    });
  // A page that has crashed doesn't answer: the test would wait for it until its patience ends.
  setFn(task, () => Promise.race([run(), crash()]));
});

afterEach(async ({ task }) => {
  await explain(task);
  // Tests that run side by side share the browser: their pages go with it.
  if (!task.concurrent) await closePages();
  const thrown = crashes.splice(0);
  // The last failure decides whether the test runs again.
  const crash = browserCrashes.get(task.id);
  browserCrashes.delete(task.id);
  endTests.delete(task.id);
  if (crash) throw crash;
  expect(thrown).toEqual([]);
});

/** Part of the failure itself: the end of a long log may be all that is kept of it. */
async function explain({ result }: TestContext['task']) {
  const failure = result?.state === 'fail' && result.errors?.[0];
  if (failure) failure.message += `\n\n${(await Promise.all([...openPages].map(pageReport))).join('\n\n')}`;
}

afterAll(closeBrowser);
