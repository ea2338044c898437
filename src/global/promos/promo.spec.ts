/*
 * Checks when a promo ends, when two promos are the same offer, and what saving one does to the
 * stored fields. Saving runs the real savePromo against a map that takes the place of the
 * database, keyed by promo ID.
 */
import { expect, it, vi } from 'vitest';
import { isSameOffer, type Promo, promoHasEnded } from './promo';
import { getPromoDefaults } from './promo-defaults';
import { savePromo } from './promo-documents';

/**
 * Mock factories run before the module's own constants are set, so the map has to be hoisted with
 * them.
 */
const stored = vi.hoisted(() => new Map<string, object>());

vi.mock('firebase/firestore', () => ({
  collection: vi.fn(),
  // The last part of the path is the ID, whether the caller starts from the database or from a
  // collection. Reads and writes therefore share one key.
  doc: (...path: string[]) => path.at(-1),
  deleteField: () => 'deleted',
  // Merges as savePromo asks: fields that are not sent keep their stored value.
  setDoc: async (id: string, fields: object) => stored.set(id, { ...stored.get(id), ...fields }),
}));
// Any object will do, but without one savePromo returns undefined before it writes.
vi.mock('../cloud/firebase', () => ({ firestoreDb: {} }));
vi.mock('../cloud/firestore-documents', () => ({ newDocId: () => 'generated' }));
vi.mock('../cloud/listen-to', () => ({}));
vi.mock('../cloud/read', () => ({ readFromCloudOrDevice: async (id: string) => stored.get(id) }));
vi.mock('../toast/toast', () => ({}));
vi.mock('../ui/alert', () => ({ showAlert: vi.fn() }));

const promo = (fields: Partial<Promo>): Promo => ({ expires: null, html: {}, ...fields });

// Keys in the form yyyy-MM-dd sort as text in the order of their dates, and the last day itself
// still sells.
it('sells through its last day, or for ever', () => {
  const ended = ['2026-05-01', '2026-05-02', null].map((expires) => promoHasEnded(promo({ expires }), '2026-05-02'));
  expect(ended).toEqual([true, false, false]);
});

it('is another offer when its prices have changed, and the same when its page has', () => {
  const [plan] = getPromoDefaults().paymentPlans ?? [];
  const offer = promo({ paymentPlans: [plan] });
  expect(isSameOffer(offer, { ...offer, html: { en: 'New' } })).toBe(true);
  expect(isSameOffer(offer, { ...offer, paymentPlans: [{ ...plan, price: '$79.99' }] })).toBe(false);
  expect(isSameOffer(offer, undefined)).toBe(false);
});

// The steps build on each other: the first save gets the ID 'generated', which the second then
// finds taken. The slash is refused before anything is read.
it('a new promo overwrites no other, and an edited one loses the coupon that was taken out', async () => {
  expect(await savePromo(promo({ couponId: 'SAVE25' }), false)).toBe(true);
  expect(await savePromo(promo({ promoId: 'generated' }), false)).toBe(false);
  expect(await savePromo(promo({ promoId: 'spring/sale' }), false)).toBe(false);
  expect(await savePromo({ promoId: 'generated', expires: '2026-05-01' }, true)).toBe(true);
  // The edit sent no couponId, so SAVE25 is still there.
  expect([...stored.values()]).toMatchObject([{ promoId: 'generated', couponId: 'SAVE25', expires: '2026-05-01' }]);
  expect(await savePromo({ promoId: 'generated', couponId: '' }, true)).toBe(true);
  expect(stored.get('generated')).toMatchObject({ couponId: 'deleted' });
});
