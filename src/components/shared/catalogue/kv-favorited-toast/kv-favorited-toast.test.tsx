/*
 * Renders the toast in a browser and expects a visible heading, whose accessible name is the
 * translation key.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { page } from 'vitest/browser';
import './kv-favorited-toast';
import { startUiKit } from '../../testing/ui-kit';

startUiKit();

it('kv-favorited-toast says what happened', async () => {
  await render(<kv-favorited-toast />);
  await expect.element(page.getByRole('heading', { name: 'ADDED_TO_FAVORITES' })).toBeVisible();
});
