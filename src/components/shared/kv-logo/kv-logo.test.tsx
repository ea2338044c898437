/*
 * Checks the wordmark as a component of its own and as a part drawn into another picture.
 */
import { describe, expect, h, it, render } from '@stencil/vitest';
import { page } from 'vitest/browser';
import './kv-logo';
import { renderLogo } from './wordmark';

describe('the wordmark', () => {
  it('has a name, and a badge only in the beta edition', async () => {
    const { root, setProps } = await render(<kv-logo />);
    await expect.element(page.getByRole('img', { name: 'Kavora' })).toBeVisible();
    // The letters are paths, so any text comes from the badge.
    expect(root.textContent).toBe('');
    await setProps({ beta: true });
    expect(root.textContent).toBe('BETA');
  });

  it('takes its place and size in another drawing', async () => {
    const { root } = await render(
      <svg width="400" height="200" aria-hidden="true">
        {renderLogo({ color: 'red', attrs: { width: '110', height: '19', x: '25%' } })}
      </svg>,
    );
    // 25% of 400 is 100, and 110 by 19 is half the original size, so the proportions stay.
    const letters = root.firstElementChild?.getBoundingClientRect();
    expect(letters?.width).toBeCloseTo(110, 0);
    expect(letters?.left).toBeCloseTo(root.getBoundingClientRect().left + 100, 0);
  });
});
