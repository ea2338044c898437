/*
 * Checks that a member can narrow down the workout library and the exercise library by search and
 * by filters, and can undo it again. Each test first takes the unfiltered count as its measure,
 * then asks for fewer rows, and after clearing for exactly that number. `partsOf` gives both tests
 * the same handles, as the two pages share their search field, filter button and count row.
 */
import type { Locator } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { deployment } from '../src/global/deployment/deployment';
import { openPage } from './support/browser';
import { createSubscriber } from './support/members';

const newMember = () => createSubscriber();

const button = (inside: Locator, name: string) => inside.getByRole('button', { name, exact: true });

/**
 * Locators look their element up at each use, so these handles still work after the library has
 * been closed and opened again.
 */
function partsOf(library: Locator) {
  return {
    search: library.locator('kv-search-field input'),
    filters: library.getByRole('button', { name: texts.FILTERS }).first(),
    badge: library.locator('kv-count-row ion-badge'),
    // Without text the result is NaN, which passes none of the comparisons below, so a poll simply
    // goes on.
    count: async () => Number.parseInt((await library.locator('kv-count-row .count').textContent()) ?? '', 10),
  };
}

it('a member searches and filters the workouts, and finds both again after leaving', async () => {
  const member = await newMember();
  const page = await openPage({ member, path: '/workout-library' });
  const library = page.locator('kv-workout-library-page');
  const filterPage = page.locator('kv-workout-filter-page');
  const { search, filters, badge, count } = partsOf(library);
  await expect.poll(count).toBeGreaterThan(20);
  // Read only once the list has filled, since everything below is compared with it.
  const everything = await count();

  // Typing narrows, but not before the pause.
  await page.evaluate(() => {
    // Listening in the capture phase sets the mark before the field's own listeners see the input.
    // The measure then runs from the latest mark to the search event.
    document.addEventListener('input', () => performance.mark('typed'), true);
    document.addEventListener('kvSearch', () => performance.measure('pause', 'typed'));
  });
  await search.fill('Boxing');
  await expect.poll(count).toBeLessThan(everything);
  await expect.poll(() => library.locator('kv-workout-item').first().textContent()).toContain('Boxing');
  // The first measure belongs to the search just made: the event may not come earlier than about a
  // quarter of a second after the typing.
  expect(await page.evaluate(() => performance.getEntriesByName('pause')[0].duration)).toBeGreaterThan(245);

  // Nonsense offers the request form and a way back.
  await search.fill('Zzqq-Xxs');
  const { url, searchField, emailField } = deployment.requestForms.workout;
  // The form opens in another tab, so the route and the wait for the request belong to the context
  // and not to the page. The answer is made up here, and nothing goes out to the form's address.
  await page.context().route(`${url}*`, (route) => route.fulfill({ body: 'form' }));
  const asking = page.context().waitForEvent('request', (request) => request.url().startsWith(url));
  await button(library, texts.REQUEST_WORKOUT).click();
  const prefilled = Object.fromEntries(new URL((await asking).url()).searchParams);
  // The search arrives in its simplified form: 'Zzqq-Xxs' loses its capitals, its hyphen and its
  // final s.
  expect(prefilled).toEqual({ [searchField]: 'zzqqxx', [emailField]: member.email });
  await page.bringToFront();
  await button(library, texts.CLEAR_FILTERS).click();
  // Clearing the filters empties the search field as well.
  await expect.poll(count).toBe(everything);
  await expect.poll(() => search.inputValue()).toBe('');

  // Filters work without a search.
  await filters.click();
  await button(filterPage, texts.YOGA).first().click();
  await button(filterPage, texts.BOXING).click();
  await filterPage.locator('ion-back-button').click();
  await filterPage.waitFor({ state: 'detached' });
  // The badge counts chosen filters, not the search: it still says 2 further down, when 'Boxing'
  // is typed as well.
  await expect.poll(() => badge.textContent()).toBe('2');
  const rows = () => library.locator('kv-workout-item .facts').allTextContents();
  // The category is the part of the facts before the first ' - '. Sorting makes the comparison
  // independent of the order of the rows.
  const categories = async () => [...new Set((await rows()).map((facts) => facts.split(' - ')[0]))].sort();
  await expect.poll(categories).toEqual([texts.BOXING, texts.YOGA]);

  // A new page shows the same list and says why.
  await search.fill('Boxing');
  await expect.poll(categories).toEqual([texts.BOXING]);
  await library.locator('ion-back-button').click();
  // The old page has to be gone, so that what is found next can't be its leftover state.
  await library.waitFor({ state: 'detached' });
  await button(page.locator('kv-home-page'), texts.SEARCH_WORKOUTS).first().click();
  await expect.poll(categories).toEqual([texts.BOXING]);
  await expect.poll(async () => [await search.inputValue(), await badge.textContent()]).toEqual(['Boxing', '2']);

  await library.locator('kv-workout-item').first().click();
  await page.waitForURL('**/collections/workout-library/*');
});

it('a member finds exercises on the body and by name, and looks at one', async () => {
  const page = await openPage({ member: await newMember(), path: '/exercise-library' });
  const library = page.locator('kv-exercise-library-page');
  const filterPage = page.locator('kv-exercise-filter-page');
  const { search, filters, badge, count } = partsOf(library);
  await expect.poll(count).toBeGreaterThan(20);
  const everything = await count();

  await filters.click();
  // Parts of the body can be chosen with the keyboard. Calves and chest are picked, then the chip
  // takes calves away again, which leaves the one filter that the badge shows.
  await button(filterPage.locator('kv-body'), texts.CALVES).press('Enter');
  await button(filterPage.locator('kv-body'), texts.CHEST).press('Enter');
  await button(filterPage.locator('.chips'), texts.CALVES).click();
  await button(filterPage, texts.APPLY_FILTERS).click();
  await filterPage.waitFor({ state: 'detached' });
  await expect.poll(() => badge.textContent()).toBe('1');
  await expect.poll(count).toBeLessThan(everything);

  // The chest filter is still on, and together with this search it leads to the request button.
  // Clearing then removes both.
  await search.fill('squats');
  await button(library, texts.REQUEST_EXERCISE).waitFor();
  await button(library, texts.CLEAR_FILTERS).click();
  await expect.poll(count).toBe(everything);

  // The way back from an exercise ends at its row.
  await page.mouse.move(200, 500);
  // The wheel turns what lies under the pointer, so the pointer is moved over the list first; 30 ×
  // 84 are 2520 pixels.
  await page.mouse.wheel(0, 30 * 84);
  const farDown = library.locator('kv-exercise-item', { hasText: 'Kettlebell Swing' });
  await farDown.click();
  await library.waitFor({ state: 'hidden' });
  await page.goBack();
  // The row's upper edge has to lie less than 844 pixels below the top of the window, so a list
  // that began again from its start would fail.
  await expect.poll(async () => (await farDown.boundingBox())?.y).toBeLessThan(844);

  // What other filters leave is shown from its beginning.
  await filters.click();
  await button(filterPage, texts.ADULT).click();
  await button(filterPage, texts.APPLY_FILTERS).click();
  await library.locator('kv-exercise-item', { hasText: 'Arm Circle' }).waitFor();

  await search.fill('push ups');
  const first = library.locator('kv-exercise-item').first();
  // The plural typed without a hyphen has to find the plain exercise first. The anchors refuse a
  // variant with a longer name.
  await expect.poll(() => first.locator('.name').textContent()).toMatch(/^Push-Up$/i);
  await first.click();
  await page.waitForURL('**/exercise-library/push-up');
  await page.locator('kv-exercise-preview-page').waitFor();
});
