/*
 * Takes the page past its patience on a faked clock and compares what stands there before and
 * after.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import './kv-not-found-page';

// In a frame the page would skip the wait and say at once that nothing has the address.
vi.mock('../../../global/cloud/is-in-iframe', () => ({ isInIframe: () => false }));

it('offers to load the page anew when nobody says who is signed in', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { root, waitForChanges } = await render(<kv-not-found-page awaitsSignIn />);
  const shown = () => root.querySelector('kv-loading, kv-load-failed')?.localName;
  expect(shown()).toBe('kv-loading');
  vi.advanceTimersByTime(10_000);
  vi.useRealTimers();
  await waitForChanges();
  expect(shown()).toBe('kv-load-failed');
});
