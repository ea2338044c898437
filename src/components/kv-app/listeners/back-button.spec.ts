/*
 * Runs the back button's thunk against a pretended route and situation and records what it does.
 * The mocks share one object: they read the situation from it and add each effect to its list.
 * Comparing with a list of one entry proves both the right effect and that nothing else happened.
 */
import { expect, it, vi } from 'vitest';
import { handleBackButton } from './back-button';

/**
 * Vitest moves the `vi.mock` calls above the imports, so what their factories use has to be
 * hoisted too.
 */
const phone = vi.hoisted(() => ({ effects: [] as string[], situation: '' }));
vi.mock('@capacitor/app', () => ({ App: { exitApp: () => phone.effects.push('exit') } }));
vi.mock('../../../global/routing/go-to', () => ({
  goTo: (path: string, direction: string) => phone.effects.push(`${direction} ${path}`),
}));
// `push` returns the new length, here 1, which counts as a successful return; only the situation
// of a link yields false and sends the handler on to `goTo`.
vi.mock('../../../global/routing/router', () => ({
  isPushedPageShown: () => phone.situation === 'pushed',
  returnToEntryBefore: () => phone.situation !== 'opened by a link' && phone.effects.push('back'),
}));
vi.mock('./leave-dialog', () => ({
  findBackObstacle: () => (phone.situation === 'covered' ? () => phone.effects.push('close') : undefined),
}));

it.each([
  ['/', '', 'exit'],
  ['/', 'covered', 'close'],
  ['/settings', '', 'root /'],
  ['/account', 'pushed', 'back'],
  ['/settings/reminders', '', 'back'],
  ['/settings/reminders', 'opened by a link', 'back /'],
  ['/collections/yoga/sun/player/20', 'covered', 'close'],
  ['/collections/yoga/sun/end-workout/90/20', '', 'root /'],
])('Android’s back button on %s %s does one thing: %s', async (toRoute, situation, effect) => {
  Object.assign(phone, { effects: [], situation });
  await handleBackButton()(vi.fn() as never, (() => ({ ui: { toRoute } })) as never, undefined);
  expect(phone.effects).toEqual([effect]);
});
