/*
 * Checks the order of `inTurn` with work that is held open until the test releases it, and then
 * fails.
 */
import { expect, it } from 'vitest';
import { inTurn } from './in-turn';

it('keeps the order for one subject, also after a failure, and holds up no other', async () => {
  const ended: string[] = [];
  let release = () => {};
  const slow = inTurn('ada', async () => {
    await new Promise<void>((resolve) => (release = resolve));
    ended.push('slow');
    throw new Error('refused');
  });
  const quick = inTurn('ada', async () => ended.push('quick'));
  // Would never return if bob had to wait for ada, whose work is still held.
  await inTurn('bob', async () => ended.push('another'));
  release();
  await expect(slow).rejects.toThrow('refused');
  await quick;
  expect(ended).toEqual(['another', 'slow', 'quick']);
});
