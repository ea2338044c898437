import { afterAll, afterEach, expect } from 'vitest';
import { closeBrowser, closePages, crashes } from './browser';

afterEach(async ({ task }) => {
  // Tests that run side by side share the browser: their pages go with it.
  if (!task.concurrent) await closePages();
  expect(crashes.splice(0)).toEqual([]);
});

afterAll(closeBrowser);
