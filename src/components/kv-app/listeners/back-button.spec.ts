import { afterEach, expect, it, vi } from 'vitest';
import { handleBackButton } from './back-button';

const phone = vi.hoisted(() => ({ effects: [] as string[] }));
vi.mock('@capacitor/app', () => ({ App: { exitApp: () => phone.effects.push('exit') } }));
vi.mock('../../../actions/workout-player', () => ({ confirmEndWorkout: () => 'ask' }));

afterEach(() => vi.unstubAllGlobals());

it.each<[string, string[], string | undefined]>([
  ['/', [], 'exit'],
  ['/settings', [], 'root /'],
  ['/settings/reminders', [], 'back'],
  ['/collections/yoga/sun/player/20', [], 'ask'],
  ['/collections/yoga/sun/end-workout/90/20', [], 'root /'],
  ['/', ['menu'], 'close menu'],
  ['/', ['menu', 'modal', 'alert'], 'close alert'],
  ['/', ['kv-confirm-required-page'], undefined],
])('Android’s back button on %s under %j does one thing at most: %s', async (toRoute, open, effect) => {
  const effects: string[] = [];
  phone.effects = effects;
  vi.stubGlobal('document', {
    querySelectorAll: () =>
      open
        .filter((name) => name !== 'menu')
        .map((name) => ({
          dismiss: () => effects.push(`close ${name}`),
          querySelector: (tag: string) => tag === name,
        })),
    querySelector: () => ({
      push: (path: string, direction: string) => effects.push(`${direction} ${path}`),
      close: () => open.includes('menu') && effects.push('close menu'),
      back: () => effects.push('back'),
    }),
  });
  const dispatch = (action: string) => effects.push(action);
  await handleBackButton()(dispatch as never, (() => ({ ui: { toRoute } })) as never, undefined);
  expect(effects).toEqual(effect ? [effect] : []);
});
