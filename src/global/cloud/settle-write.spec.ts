import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { settleWrite } from './settle-write';

describe('settleWrite', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('tells a confirmed write from one that the local cache keeps', async () => {
    await expect(settleWrite(Promise.resolve())).resolves.toBe('written');

    const offline = settleWrite(new Promise(() => {}));
    await vi.advanceTimersByTimeAsync(4000);
    await expect(offline).resolves.toBe('pending');
  });

  it('passes a refusal on', async () => {
    await expect(settleWrite(Promise.reject(new Error('permission-denied')))).rejects.toThrow('permission-denied');
    expect(vi.getTimerCount()).toBe(0);
  });
});
