import { randomUUID } from 'node:crypto';
import { arrange } from '../e2e/support/access';
import { openPage } from '../e2e/support/browser';
import { createOrganization } from '../e2e/support/organizations';
import { measure } from './support/figures';

/** Runs in the page: from the deed to the end of the frame with another first row. */
function timeUntilListChanges(term: string | null): Promise<number> {
  const firstRow = () => document.querySelector('.kv-person-row')?.textContent;
  const [start, before] = [performance.now(), firstRow()];
  if (term === null) document.querySelectorAll<HTMLElement>('kv-sort-name-popover ion-radio')[3].click();
  else {
    const field = document.querySelector<HTMLInputElement>('kv-search-field input')!;
    field.value = term;
    field.dispatchEvent(new Event('input', { bubbles: true }));
  }
  return new Promise((resolve) => {
    const look = () => {
      if (firstRow() === before) requestAnimationFrame(look);
      else setTimeout(() => resolve(performance.now() - start));
    };
    look();
  });
}

measure('The portal’s list of members, with 2,000 of them', async () => {
  const { orgId, path, admin } = await createOrganization();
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
  await page.getByText('Member 0').waitFor();

  const searches = [];
  for (const term of ['member', 'member 19', 'member 7', ''])
    searches.push(await page.evaluate(timeUntilListChanges, term));
  await page.getByRole('button', { name: 'Sort by' }).click();
  await page.getByRole('radio').first().click({ trial: true });
  const sorting = await page.evaluate(timeUntilListChanges, null);
  return [
    { name: 'the slowest search is shown after', value: Math.max(...searches), unit: 'ms', limit: 100 },
    { name: 'another order is shown after', value: sorting, unit: 'ms', limit: 100 },
  ];
});
