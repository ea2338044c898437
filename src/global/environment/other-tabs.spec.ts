/*
 * Plays two tabs in one process and lets each ask the other about work.
 */
import { expect, it, vi } from 'vitest';

async function openTab(isAtWork: () => Promise<boolean>) {
  // A fresh module has its own channel; otherwise the second answerOtherTabs would return early.
  vi.resetModules();
  const tab = await import('./other-tabs');
  tab.answerOtherTabs(isAtWork);
  return tab.isAnotherTabAtWork;
}

it('hears of work in another tab, and not of its own', async () => {
  let isPlaying = false;
  const askFromFirst = await openTab(async () => true);
  expect(await askFromFirst()).toBe(false);
  const askFromSecond = await openTab(async () => isPlaying);
  expect([await askFromFirst(), await askFromSecond()]).toEqual([false, true]);
  isPlaying = true;
  expect(await askFromFirst()).toBe(true);
});
