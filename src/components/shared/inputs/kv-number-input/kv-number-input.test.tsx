import { describe, expect, h, it, render } from '@stencil/vitest';
import './kv-number-input';

describe('kv-number-input', () => {
  it.each([
    ['every number as it grows', ['1', '12'], [1, 12], '12'],
    ['the last good one in place of zero', ['0'], [30], '30'],
    ['the last good one in place of letters', ['3', '3a'], [3, 3], '3'],
    ['the last good one in place of what only looks like a number', ['0x10', 'Infinity'], [30, 30], '30'],
    ['nothing while the field is empty', [''], [], ''],
  ])('reports %s', async (_rule, typed, reported, shown) => {
    const values: number[] = [];
    const { root } = await render(
      <kv-number-input value={30} onKvChange={(event: CustomEvent) => values.push(event.detail.value)} />,
    );
    const field = root.querySelector('input') as HTMLInputElement;
    field.dispatchEvent(new FocusEvent('focus'));
    for (const text of typed) {
      field.value = text;
      field.dispatchEvent(new Event('input', { bubbles: true }));
    }
    expect(values).toEqual(reported);
    expect(field.value).toBe(shown);
  });

  it('shows the number again when it is left empty, and a new one that the page passes', async () => {
    const { root, setProps } = await render(<kv-number-input value={30} />);
    const field = root.querySelector('input') as HTMLInputElement;
    field.dispatchEvent(new FocusEvent('focus'));
    expect(field.value).toBe('');
    field.dispatchEvent(new FocusEvent('blur'));
    expect(field.value).toBe('30');
    await setProps({ value: 45 });
    expect(field.value).toBe('45');
  });
});
