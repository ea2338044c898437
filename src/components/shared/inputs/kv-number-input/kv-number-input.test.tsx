/*
 * Types into the field on a page that writes each reported number back as `value`, then checks the
 * reports, the number left after the blur and whether a toast was shown.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { showErrorToast } from '../../../../global/toast/toast';
import './kv-number-input';

vi.mock('../../../../global/toast/toast');

// The text is read at every key: of "1,200", "1" and "1," give 1, "1,2" and "1,20" give 1.2, and
// the whole gives 1200.
it.each([
  ['every number as it grows', '70,5', [7, 70, 70, 70.5], '70.5', false],
  ['a whole number with its groups', '1,200', [1, 1, 1.2, 1.2, 1200], '1200', false],
  ['no zero', '0', [], '30', true],
  ['nothing below it', '-5', [], '30', true],
  ['nothing that is no number', 'abc', [], '30', true],
  ['nothing for an empty field', '{Tab}', [], '30', false],
])('reports %s', async (_rule, keys, reported, left, isSaid) => {
  // The rows share one mock, so toasts of earlier rows would count.
  vi.mocked(showErrorToast).mockClear();
  const values: number[] = [];
  const { root, setProps } = await render(
    <kv-number-input
      value={30}
      onKvChange={(event: CustomEvent) => {
        values.push(event.detail.value);
        void setProps({ value: event.detail.value });
      }}
    />,
  );
  const field = root.querySelector('input') as HTMLInputElement;
  field.focus();
  expect(field.value).toBe('');
  await userEvent.keyboard(keys);
  field.blur();
  expect([field.value, vi.mocked(showErrorToast).mock.calls.length]).toEqual([left, Number(isSaid)]);
  expect(values).toEqual(reported);
  // Without the focus, the field follows the page again.
  await setProps({ value: 45 });
  expect(field.value).toBe('45');
});
