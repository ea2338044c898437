/*
 * Measures how long the administrators' list of UI texts takes to change for each of five search
 * terms, and reports the slowest.
 */
import { openPage } from '../e2e/support/browser';
import { createMember } from '../e2e/support/members';
import { measure } from './support/figures';
import { timeUntilListChanges } from './support/list-change';

measure('The staff’s list of all UI texts', async () => {
  const member = await createMember({ claims: { kavoraAdmin: true } });
  const page = await openPage({ member, path: '/ui-translation-admin', viewport: { width: 1280, height: 800 } });
  // The searches wait for the first mark to be visible, so loading the page isn't counted.
  await page.locator('kv-source-mark').first().waitFor();

  const searches = [];
  // One after the other in the same page: each search starts from the list that the one before has
  // left.
  for (const term of ['workout', 'there was an error', 'e', 'yoga', ''])
    searches.push(await page.evaluate(timeUntilListChanges, { watched: 'kv-virtual-scroll', term }));
  return [
    { name: 'the slowest search is shown after', value: Math.max(...searches), unit: 'ms', limit: 200, goal: 100 },
  ];
});
