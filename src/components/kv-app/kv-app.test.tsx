/*
 * Renders the root component and expects it to draw at least one button.
 */
import { describe, expect, h, it, render } from '@stencil/vitest';
import './kv-app';

describe('kv-app', () => {
  it('renders', async () => {
    const { root } = await render(<kv-app />);
    expect(root.querySelector('ion-button')).not.toBeNull();
  });
});
