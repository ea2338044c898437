/*
 * Measures how quickly the portal's list of 2,000 members answers a search and a change of order.
 * The members are written before the page opens, and the page is loaded a second time once the
 * machine is at rest, so that the timing doesn't fall into the first load.
 */
import { randomUUID } from 'node:crypto';
import { arrange } from '../e2e/support/access';
import { openPage } from '../e2e/support/browser';
import { createOrganization } from '../e2e/support/organizations';
import { machineAtRest, measure } from './support/figures';
import { timeUntilListChanges } from './support/list-change';

const watched = '.kv-person-row';

measure('The portal’s list of members, with 2,000 of them', async () => {
  const { orgId, path, admin } = await createOrganization();
  // The last names are random, so their order has nothing to do with the order of the first names.
  const rows = Array.from({ length: 2000 }, (_, index) => {
    const uid = randomUUID();
    return [`organizations/${orgId}/members/${uid}`, { uid, firstName: `Member ${index}`, lastName: uid.slice(0, 8) }];
  });
  await arrange(Object.fromEntries(rows));
  const page = await openPage({
    member: admin,
    path: `${path}/manage-members/all`,
    viewport: { width: 1280, height: 800 },
  });
  const firstRow = page.getByText('Member 0');
  await firstRow.waitFor();
  // The first visit changes the administrator's own row, upon which the database emulator sends all 2,000 again.
  await machineAtRest();
  await page.reload();
  await firstRow.waitFor();

  const searches = [];
  for (const term of ['member', 'member 19', 'member 7', ''])
    searches.push(await page.evaluate(timeUntilListChanges, { watched, term }));
  await page.getByRole('button', { name: 'Sort by' }).click();
  // A trial click waits until the option can be pressed but doesn't press it, which keeps the
  // popover's opening out of the time.
  await page.getByRole('radio').first().click({ trial: true });
  const sorting = await page.evaluate(timeUntilListChanges, {
    watched,
    click: ['kv-sort-name-popover ion-radio', 3] as [string, number],
  });
  return [
    { name: 'the slowest search is shown after', value: Math.max(...searches), unit: 'ms', limit: 100 },
    { name: 'another order is shown after', value: sorting, unit: 'ms', limit: 100 },
  ];
});
