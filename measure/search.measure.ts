/*
 * Measures how long a search takes to show its result in two enlarged content libraries. For each
 * library the page's downloads are enlarged first, then the list is opened and awaited, and only
 * then is the timing script put into the page. Terms are typed one at a time, and the durations
 * are read back from the page's performance entries.
 */
import { expect } from 'vitest';
import { openPage } from '../e2e/support/browser';
import { createSubscriber } from '../e2e/support/members';
import { measure, median } from './support/figures';
import { enlargeContent } from './support/large-content';
import { timeSearches } from './support/time-searches';

/** Each term finds another first row than the one before it. */
const LIBRARIES = [
  { kind: 'workout', terms: ['yoga', 'boxing', 'stretch', 'kettlebell', 'full body', 'pilatis', 'core'] },
  { kind: 'exercise', terms: ['squat', 'push up', 'lunge', 'plank', 'shoulder', 'burpe', 'crunch'] },
];

for (const { kind, terms } of LIBRARIES) {
  measure(`Search in the ${kind} library, with 1,000 workouts and 1,500 exercises`, async () => {
    const page = await openPage({ member: await createSubscriber(), path: 'about:blank' });
    // Has to come before the visit, because it changes the answers to requests that are still to
    // be made.
    await enlargeContent(page, { workouts: 1000, exercises: 1500 });
    await page.goto(`/${kind}-library`);
    const library = page.locator(`kv-${kind}-library-page`);
    // Drops whatever is not a digit, so that "1,500" is read as 1500.
    const listed = async () => Number((await library.locator('kv-count-row .count').textContent())!.replace(/\D/g, ''));
    await expect.poll(listed).toBeGreaterThan(500);
    await library.locator(`kv-${kind}-item.hydrated`).first().waitFor();

    await page.evaluate(timeSearches, `kv-${kind}-library-page kv-${kind}-item`);
    const times = () => page.evaluate(() => performance.getEntriesByName('search').map(({ duration }) => duration));
    for (const [index, term] of terms.entries()) {
      await library.locator('kv-search-field input').fill(term);
      // One more entry than before means that this term is done: after the third there must be
      // three. Typing on earlier would mix two searches.
      await expect.poll(times, { message: term }).toHaveLength(index + 1);
    }
    return [
      { name: 'the result is shown after, median', value: median(await times()), unit: 'ms' },
      { name: 'the result is shown after, slowest term', value: Math.max(...(await times())), unit: 'ms', limit: 100 },
    ];
  });
}
