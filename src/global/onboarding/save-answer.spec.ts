/*
 * Plays a refused write by hand: the mocked write keeps its options, whose callback shows a toast,
 * whose button saves again.
 */
import { expect, it, vi } from 'vitest';
import type { WriteOptions } from '../cloud/settle-write';
import { showToast } from '../toast/toast';
import { updateUserProfile } from '../user-doc/user-doc-writes';
import { saveAnswer } from './save-answer';

vi.mock('../toast/toast');
vi.mock('../user-doc/user-doc-writes');

it('tries a refused answer again, unless the member has given another one', () => {
  // Writes are counted from 0 in the order of the saves.
  const refuse = (write: number) => (vi.mocked(updateUserProfile).mock.calls[write][1] as WriteOptions).onRefused?.();
  const tryAgain = () => {
    const [button] = vi.mocked(showToast).mock.lastCall?.[0].buttons ?? [];
    if (typeof button === 'object') void button.handler?.();
    return vi.mocked(updateUserProfile).mock.lastCall?.[0];
  };
  saveAnswer('Born?', { birthYear: 1970 });
  saveAnswer('Goal?', { goal: 'lose' });
  refuse(0);
  expect(tryAgain()).toEqual({ birthYear: 1970 });
  saveAnswer('Born?', { birthYear: 1980 });
  // Still the button of the first toast: it looks up the newest answer when pressed, so 1980 is
  // sent.
  expect(tryAgain()).toEqual({ birthYear: 1980 });
});
