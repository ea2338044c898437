import { afterAll, afterEach, expect } from 'vitest';
import { closeBrowser, closePages, crashes, openPages } from './browser';
import { pageReport } from './page-report';

afterEach(async ({ task }) => {
  if (task.result?.state === 'fail') console.error((await Promise.all([...openPages].map(pageReport))).join('\n\n'));
  // Tests that run side by side share the browser: their pages go with it.
  if (!task.concurrent) await closePages();
  expect(crashes.splice(0)).toEqual([]);
});

afterAll(closeBrowser);
