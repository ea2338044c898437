/*
 * Opens the popover bodies through Ionic's controller and checks what they show and which value
 * they close with. `open` hands back the popover and a promise of its result, which the tests
 * await after tapping. Cleanup after each test dismisses a popover that is still open and brings
 * back the real clock.
 */
import { popoverController } from '@ionic/core';
import { afterEach, describe, expect, it, vi } from '@stencil/vitest';
import { page } from 'vitest/browser';
import { phraseStore } from '../../../global/translations/translate';
import '../inputs/kv-date/kv-date';
import './kv-popover/kv-popover';
import './kv-tooltip/kv-tooltip';
import '../../pages/kv-time-select-page/kv-tooltip-time-estimate/kv-tooltip-time-estimate';
import { startUiKit } from '../testing/ui-kit';

startUiKit();
// Gives the estimate a phrase to put its number in; the other labels are looked up by their bare
// keys, such as SAVE or EXERCISE.
phraseStore.extend({ SMART_MIN: '%{smart_count} min' });

async function open(component: string, componentProps: Record<string, unknown>, cssClass = component) {
  const popover = await popoverController.create({ component, componentProps, cssClass });
  await popover.present();
  // The promise is wrapped in an object on purpose: returned bare from an async function, it would
  // make `open` wait until the popover had closed.
  return { popover, result: popover.onDidDismiss().then(({ data }) => data) };
}

const textsOf = (root: Element, selector: string) =>
  [...root.querySelectorAll(selector)].map((part) => part.textContent);

afterEach(async () => {
  await popoverController.getTop().then((popover) => popover?.dismiss());
  vi.useRealTimers();
});

describe('kv-popover', () => {
  it('closes with the value that was chosen', async () => {
    const kvPopoverOptions = [
      { value: 'rename', displayName: 'Rename' },
      { value: 'delete', displayName: 'Delete' },
    ];
    const { result } = await open('kv-popover', { kvPopoverOptions });
    await page.getByText('Delete').click();
    expect(await result).toBe('delete');
  });

  it('shows lines to read without anything to tap', async () => {
    const { popover } = await open('kv-popover', { kvPopoverOptions: [{ message: 'One' }, { message: 'Two' }] });
    await expect.poll(() => textsOf(popover, 'ion-row')).toEqual(['One', 'Two']);
    expect(popover.querySelector('ion-item')).toBeNull();
  });
});

describe('kv-date', () => {
  // The first entry only completes the test's name. The last row picks nothing although a date was
  // given, and saving then yields no value. `toEqual` is needed because the first row expects a
  // pattern, not a fixed string.
  it.each([
    ['the picked day when it is saved', true, 'SAVE', expect.stringMatching(/^2025-03-12/)],
    ['nothing when it is cancelled', true, 'CANCEL', undefined],
    ['nothing when nothing was picked', false, 'SAVE', undefined],
  ])('closes with %s', async (_rule, picks, button, expected) => {
    const { result } = await open('kv-date', { dateString: '2025-03-04T10:00:00', presentation: 'date' });
    if (picks) await page.getByRole('button', { name: 'March 12' }).click();
    await page.getByText(button).click();
    expect(await result).toEqual(expected);
  });

  // The counterpart to the last row above: without a `dateString`, saving untouched returns the
  // day on display.
  it('takes the day that it shows, where there was none', async () => {
    const { result } = await open('kv-date', { presentation: 'date' });
    await page.getByText('SAVE').click();
    expect(await result).toMatch(/^\d{4}-\d\d-\d\dT/);
  });

  it('starts at the local time, in the language of the page', async () => {
    // Months count from zero, so this is 4 March, 23:30 local time. So late in the day, a
    // conversion to UTC would move the date to 5 March in zones west of Greenwich.
    vi.setSystemTime(new Date(2025, 2, 4, 23, 30));
    vi.spyOn(document.documentElement, 'lang', 'get').mockReturnValue('de');
    const { popover } = await open('kv-date', {});
    await expect.element(page.getByText('März 2025').first()).toBeVisible();
    // The kit would call it "Show year picker".
    await page.getByRole('button', { name: 'März 2025', exact: true }).click();
    await expect.poll(() => page.getByRole('slider', { name: 'Monat' }).elements()).toHaveLength(1);
    // The ending may be Z or an offset, as it depends on the machine's time zone.
    expect(popover.querySelector('ion-datetime')?.value).toMatch(/^2025-03-04T23:30:00(Z|[+-]\d\d:\d\d)$/);
    vi.restoreAllMocks();
  });

  // Thai formatting uses the Buddhist calendar by default, which would show 2568 for 2025.
  it('counts the years as all other dates do, also in Thai', async () => {
    vi.spyOn(document.documentElement, 'lang', 'get').mockReturnValue('th');
    await open('kv-date', { dateString: '2025-03-04T10:00:00', presentation: 'date' });
    await expect.element(page.getByText('มีนาคม 2025').first()).toBeVisible();
    vi.restoreAllMocks();
  });
});

describe('tooltips', () => {
  it.each([
    ['kv-tooltip', 'rgb(255, 255, 255)'],
    ['kv-tooltip kv-tooltip-light', 'rgb(19, 27, 40)'],
  ])('of the class "%s" write in %s', async (cssClass, color) => {
    await open('kv-tooltip', { text: 'Dumbbells' }, cssClass);
    await expect.element(page.getByText('Dumbbells')).toHaveStyle({ color });
  });

  it.each([
    [120, 60, ['WARM_UPS', 'EXERCISE', 'COOL_DOWNS']],
    [0, 0, ['EXERCISE']],
  ])(
    'name a warm-up of %d and a cool-down of %d seconds only if they take time',
    async (warmupTime, cooldownTime, rows) => {
      const { popover } = await open('kv-tooltip-time-estimate', { warmupTime, exerciseTime: 900, cooldownTime });
      await expect.poll(() => textsOf(popover, 'dt')).toEqual(rows);
      // 900 seconds are 15 minutes. The row's index is 1 after a warm-up and 0 when it stands
      // alone.
      expect(textsOf(popover, 'dd')[rows.indexOf('EXERCISE')]).toBe('~ 15 min');
    },
  );
});
