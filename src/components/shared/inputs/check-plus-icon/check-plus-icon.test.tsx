/*
 * Checks that the button flips its pressed state by pointer and by keyboard, and reports each new
 * state.
 */
import { expect, h, it, render, vi } from '@stencil/vitest';
import { page, userEvent } from 'vitest/browser';
import './check-plus-icon';
import { startUiKit } from '../../testing/ui-kit';

startUiKit();

it('check-plus-icon turns by a tap and back by a key', async () => {
  const turned = vi.fn();
  await render(<check-plus-icon onIconClick={(event: CustomEvent) => turned(event.detail)} />);
  await page.getByRole('button', { name: 'ADD' }).click();
  await expect.element(page.getByRole('button', { pressed: true })).toHaveClass('check');
  // The component has no key handler: a native button with the focus turns the space key into a
  // click.
  await userEvent.keyboard(' ');
  expect(turned.mock.calls).toEqual([[{ checked: true }], [{ checked: false }]]);
});
