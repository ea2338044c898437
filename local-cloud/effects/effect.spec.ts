/*
 * Drives `startEffects` with a feed that the test fires by hand and an update that ends only when
 * told to, so that the test decides which changes arrive while an update is still under way.
 */
import type { DocumentReference } from 'firebase-admin/firestore';
import { expect, it, vi } from 'vitest';
import type { CloudServices } from '../cloud';
import type { DocumentFeed } from './document-feed';
import { type DocumentChange, type Effect, startEffects } from './effect';

it('updates one subject at a time, and once for all changes that came meanwhile', async () => {
  let change = (_: DocumentChange) => {};
  const feed: Partial<DocumentFeed> = {
    async follow(_, onChange) {
      change = onChange;
      return async () => {};
    },
  };
  const logged = (uid: string) => change({ ref: { id: uid, parent: { id: 'logs' } } as DocumentReference });

  const ends: (() => void)[] = [];
  const update = vi.fn<Effect['update']>(() => new Promise((resolve) => ends.push(resolve)));
  const effect: Effect = { watches: { logs: ({ ref }) => [ref.id] }, update };
  const stop = await startEffects({ count: effect }, {} as CloudServices, feed as DocumentFeed);
  const updated = () => update.mock.calls.map(([, uid]) => uid);

  logged('ada');
  await expect.poll(updated).toEqual(['ada']);
  // The first update for ada is still open, so her three changes share one that waits, while ben's
  // begins at once.
  for (const uid of ['ada', 'ben', 'ada', 'ada']) logged(uid);
  await expect.poll(updated).toEqual(['ada', 'ben']);
  ends[0]();
  await expect.poll(updated).toEqual(['ada', 'ben', 'ada']);
  // Stopping waits for open updates, so all must end first; resolving the first again does
  // nothing.
  for (const end of ends) end();
  await stop();
  expect(updated()).toHaveLength(3);
});
