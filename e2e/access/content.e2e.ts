/*
 * Checks what visitors, members and staff can reach of workouts, lessons, options and banners.
 * Listing is tried with the exact filters a query needs, since the same collection is refused
 * without them. Documents that a test changes get random ids, and their state is set with arrange
 * before the visitor tries to read them.
 */
import { randomUUID } from 'node:crypto';
import { limit, orderBy, where } from 'firebase/firestore/lite';
import { expect, it } from 'vitest';
import { arrange, asMember, asVisitor } from '../support/access';

const visitor = asVisitor();

it('only staff leaf through content and change it', async () => {
  const [member, staff] = await Promise.all([asMember(), asMember({ kavoraAdmin: true })]);
  for (const name of ['workouts', 'exercises', 'uiTranslations', 'aiAudio', 'learningLibrary', 'challenge-banners']) {
    // Results keep the order visitor, member, staff, and one document is enough to tell whether
    // listing is allowed.
    const allowed = await Promise.all([visitor, member, staff].map((who) => who.canList(name, limit(1))));
    expect(allowed, name).toEqual([false, false, true]);
  }

  const draft = `workouts/${randomUUID()}`;
  // The member's deletion is tried between the staff's write and deletion, while the document
  // exists. The translation comes after its workout has been deleted, which works because
  // Firestore keeps subcollections independent of their parent.
  for (const path of [draft, `${draft}/translations/de`, `options/${randomUUID()}`]) {
    expect(await member.canWrite(path, { name: 'Mine' }), path).toBe(false);
    expect(await staff.canWrite(path, { name: 'Released nowhere' }), path).toBe(true);
    expect(await member.canDelete(path), path).toBe(false);
    expect(await staff.canDelete(path), path).toBe(true);
  }
  expect(await staff.canWrite(`users/${member.uid}`, { entitlements: {} })).toBe(false);
});

it('a visitor reads one workout, the options and the active banners', async () => {
  expect(await visitor.canGet('workouts/upper-body-dumbbells')).toBe(true);
  expect(await visitor.canGet('exercises/squat')).toBe(false);
  expect(await visitor.canGet('options/music')).toBe(true);
  expect(await visitor.canList('options/featureAnnouncements/en')).toBe(true);

  for (const environment of ['prod', 'dev']) {
    const active = [where('active', 'array-contains', environment), orderBy('showJoinChallengeBanner', 'desc')];
    expect(await visitor.canList('challenge-banners', ...active), environment).toBe(true);
  }
  const banner = `challenge-banners/${randomUUID()}`;
  // One banner goes through three states: not stored gives true, an empty list false, and a list
  // with one environment true.
  expect(await visitor.canGet(banner), 'gone').toBe(true);
  await arrange({ [banner]: { active: [] } });
  expect(await visitor.canGet(banner), 'switched off').toBe(false);
  await arrange({ [banner]: { active: ['beta'] } });
  expect(await visitor.canGet(banner), 'active').toBe(true);
});

it("a visitor reads our released lessons with their translations, no drafts and no customer's", async () => {
  const customer = (key: string) => where('customKeys', 'array-contains', key);
  for (const flag of ['isProd', 'isBeta', 'isAlpha', 'isKids']) {
    expect(await visitor.canList('learningLibrary', where(flag, '==', true), customer('kavora')), flag).toBe(true);
  }
  // Either condition alone is not enough: the query needs a release flag and our own key together.
  expect(await visitor.canList('learningLibrary', customer('kavora'))).toBe(false);
  expect(await visitor.canList('learningLibrary', where('isProd', '==', true), customer('other'))).toBe(false);

  // Without a language, so that it shows in no other journey's library.
  const lesson = `learningLibrary/${randomUUID()}`;
  // The translation itself is never stored, so the answer depends on the lesson above it, and the
  // expected value is the flag.
  for (const isKids of [true, false]) {
    await arrange({ [lesson]: { isKids, customKeys: ['kavora'] } });
    expect(await visitor.canGet(`${lesson}/translations/de`)).toBe(isKids);
  }
});
