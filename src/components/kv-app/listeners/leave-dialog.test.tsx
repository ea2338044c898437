/*
 * Tests the ways of leaving a dialog together: a back button, Escape and a tap beside it. `place`
 * lays out plain elements that note the calls made on them, `PRESSES` performs each way, and the
 * mocked `confirmAction` plays the member's answer. Tests that run over all ways hold them to the
 * same rules on unsaved input and double presses, while the others cover what is particular to one
 * way, such as Escape closing a whole stack.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { askBeforeBack, notePageShown } from '../../../global/routing/shown-page';
import { confirmAction } from '../../../global/ui/alert';
import { askBeforeDiscarding, keepTyping } from '../../../global/ui/ask-before-discarding';
import { closeDialogsByEscape, findBackObstacle } from './leave-dialog';

vi.mock('../../../global/ui/alert');

// Once is enough for all tests, since `place` replaces only the content of the body.
closeDialogsByEscape();

const MENU = '<ion-menu class="show-menu"></ion-menu>';
/**
 * Each page carries an input, so that the tests can type into it.
 */
const modal = (root: string, depth: number) =>
  `<ion-modal><ion-nav data-root="${root}">${'<p class="ion-page"><input></p>'.repeat(depth)}</ion-nav></ion-modal>`;

/** Lays out stand-ins for the UI kit's elements, which note what is done to them. */
function place(markup: string) {
  const effects: string[] = [];
  document.body.innerHTML = markup;
  for (const element of document.body.querySelectorAll<HTMLElement>('*')) {
    const note = (effect: string) => () => effects.push(`${effect} ${element.localName}`);
    // More than one page on the stack means there is one to go back to.
    const canGoBack = () => element.childElementCount > 1;
    // `dismiss` is noted as a close too, so menus and overlays read alike in the expected lists.
    Object.assign(element, {
      root: element.dataset.root,
      canGoBack,
      pop: note('pop'),
      close: note('close'),
      dismiss: note('close'),
    });
  }
  return effects;
}

/**
 * Pages are laid out from the bottom of the stack up, so the last one in the document is on top.
 */
const topPage = () => [...document.querySelectorAll<HTMLElement>('.ion-page')].at(-1)!;

const PRESSES: Record<string, () => unknown> = {
  'a back button': () => findBackObstacle()?.(),
  Escape: () => topPage().dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true })),
  'a tap beside': () =>
    document.querySelector('ion-modal')!.dispatchEvent(new Event('ionBackdropTap', { bubbles: true })),
};
const ways = Object.keys(PRESSES);

/**
 * The presses hand back no promise that could be relied on for every way. A timer runs only after
 * the waiting promise callbacks, so their effects can be checked afterwards.
 */
async function press(way: string) {
  PRESSES[way]();
  await new Promise((resolve) => setTimeout(resolve));
}

// The reset also clears the call counts, which the tests compare exactly. The default answer is
// no, so a dialog that asks stays open.
beforeEach(() => {
  vi.mocked(confirmAction).mockReset();
  vi.mocked(confirmAction).mockResolvedValue(false);
});

it.each([
  ['the menu', MENU, ['close ion-menu']],
  ['an alert over a modal', `${MENU}${modal('editor', 2)}<ion-alert></ion-alert>`, ['close ion-alert']],
  ['a modal’s second page', modal('editor', 2), ['pop ion-nav']],
  ['a modal’s first page', modal('editor', 1), ['close ion-modal']],
  ['the e-mail gate', modal('kv-confirm-required-page', 1), []],
  ['a page over the e-mail gate', modal('kv-confirm-required-page', 2), ['pop ion-nav']],
])('a back button meets %s before the page', async (_, markup, expected) => {
  const effects = place(markup);
  await findBackObstacle()!();
  expect(effects).toEqual(expected);
});

// The same two-page stack on which a back button only pops one page.
it('Escape closes all of a stack, and the date picker, which a tap beside it leaves open', async () => {
  const stack = place(modal('editor', 2));
  await press('Escape');
  expect(stack).toEqual(['close ion-modal']);

  const picker = place('<ion-popover><p class="ion-page"></p></ion-popover>');
  Object.assign(document.querySelector('ion-popover')!, { backdropDismiss: false });
  await press('Escape');
  expect(picker).toEqual(['close ion-popover']);
});

// The key is sent from the tooltip's input and not from the page, and that alone makes the
// difference: the modal gets no call.
it('Escape leaves a dialog open while it closes something in its text editor', async () => {
  const effects = place(modal('editor', 1));
  topPage().innerHTML = '<div class="ql-tooltip"><input></div>';
  document
    .querySelector('.ql-tooltip input')!
    .dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  await new Promise((resolve) => setTimeout(resolve));
  expect(effects).toEqual([]);
});

it.each(ways)('%s asks before it closes what was typed or chosen in, unless its page keeps that', async (way) => {
  const effects = place(modal('editor', 1));
  const field = document.querySelector('input')!;
  // Announces the typing while the field still has its old text; the new value set next is what
  // makes it count as changed.
  field.dispatchEvent(new InputEvent('beforeinput', { bubbles: true, composed: true }));
  field.value = 'Spring';
  await press(way);
  expect(confirmAction).toHaveBeenCalledOnce();

  // Typed text no longer raises a question, but the page's own condition still does, which brings
  // the count to 2 and leaves the modal open.
  keepTyping(topPage());
  let hasChosen = true;
  askBeforeDiscarding(topPage(), () => hasChosen);
  await press(way);
  expect(confirmAction).toHaveBeenCalledTimes(2);
  expect(effects).toEqual([]);

  // The condition is evaluated at each press, so the dialog now closes without a third question.
  hasChosen = false;
  await press(way);
  expect(confirmAction).toHaveBeenCalledTimes(2);
  expect(effects).toEqual(['close ion-modal']);
});

it.each(ways)('the second half of a double press by %s answers no question', async (way) => {
  // `vi.waitFor` needs real timers, so only the clock is faked.
  vi.useFakeTimers({ toFake: ['performance'] });
  onTestFinished(() => void vi.useRealTimers());
  place(modal('editor', 1));
  askBeforeDiscarding(topPage(), () => true);
  let answer = (_isSure: boolean) => {};
  // Stays unanswered until the end of the test, so that the second press arrives while the
  // question is open.
  vi.mocked(confirmAction).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  PRESSES[way]();
  await vi.waitFor(() => expect(confirmAction).toHaveBeenCalledOnce());
  // Added to the body instead of using `place`, which would remove the modal that the question is
  // about.
  const question = document.body.appendChild(document.createElement('ion-alert'));
  const dismiss = vi.fn();
  const hearKit = vi.fn();
  // The spy on the alert itself stands for the UI kit's handling: it is called only if the event
  // gets as far as the alert.
  Object.assign(question, { dismiss, onkeydown: hearKit });
  question.addEventListener('ionBackdropTap', hearKit);
  // A back button reaches the alert through `findBackObstacle`, the other two as events sent to
  // it.
  const pressAgain = () => {
    if (way === 'a back button') return PRESSES[way]();
    const press = way === 'Escape' ? new KeyboardEvent('keydown', { key: 'Escape' }) : new Event('ionBackdropTap');
    return question.dispatchEvent(press);
  };
  await pressAgain();
  // Within the window the press neither dismisses the alert nor gets through to the kit.
  expect([dismiss.mock.calls.length, hearKit.mock.calls.length]).toEqual([0, 0]);
  vi.advanceTimersByTime(1000);
  await pressAgain();
  // Later the press counts again. The sum leaves open which of the two spies was called, as that
  // depends on the way.
  expect(dismiss.mock.calls.length + hearKit.mock.calls.length).toBe(1);
  // Settles the promise, so no question is left pending after the test.
  answer(false);
});

it('leaves the press to a page that has a cancel of its own, and passes what is closed', async () => {
  const effects = place(modal('editor', 1));
  topPage().addEventListener('kvBack', (press) => press.preventDefault());
  await findBackObstacle()!();
  expect(effects).toEqual([]);

  place('<ion-menu></ion-menu><ion-modal class="overlay-hidden"></ion-modal>');
  expect(findBackObstacle()).toBeUndefined();
});

it('lets a running player ask before it is left, under whatever lies over it, and a double press ask once', async () => {
  const player = document.createElement('x-player-page');
  let answer = () => {};
  // The question stays open until `answer` is called, as a real dialog would.
  const ask = vi.fn(() => new Promise<void>((resolve) => (answer = resolve)));
  let isRunning = false;
  askBeforeBack(player, () => isRunning && ask);
  notePageShown(player);
  place('');
  expect(findBackObstacle()).toBeUndefined();
  isRunning = true;
  // Something lies over the player, so the press goes to the menu first and the question waits.
  const underMenu = place(MENU);
  await findBackObstacle()!();
  expect(underMenu).toEqual(['close ion-menu']);
  expect(ask).not.toHaveBeenCalled();

  place('');
  // Not awaited, because it ends only with the answer. The press after it falls into the open
  // question and must not ask again.
  const asking = findBackObstacle()!();
  findBackObstacle()!();
  expect(ask).toHaveBeenCalledOnce();

  // Whoever answers quickly stands on the next page, which asks nothing.
  answer();
  await asking;
  // The player is still running by its own account; only the change of the shown page frees the
  // back button.
  notePageShown(document.createElement('x-end-page'));
  expect(findBackObstacle()).toBeUndefined();
});
