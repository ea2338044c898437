import { afterAll, afterEach, expect, type TestContext } from 'vitest';
import { closeBrowser, closePages, crashes, openPages } from './browser';
import { pageReport } from './page-report';

afterEach(async ({ task }) => {
  await explain(task);
  // Tests that run side by side share the browser: their pages go with it.
  if (!task.concurrent) await closePages();
  expect(crashes.splice(0)).toEqual([]);
});

/** Part of the failure itself: the end of a long log may be all that is kept of it. */
async function explain({ result }: TestContext['task']) {
  const failure = result?.state === 'fail' && result.errors?.[0];
  if (failure) failure.message += `\n\n${(await Promise.all([...openPages].map(pageReport))).join('\n\n')}`;
}

afterAll(closeBrowser);
