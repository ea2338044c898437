/*
 * Opens overlays of the kit through the calls that screens use, and judges by what stands in the
 * document and by what the returned promises give. The tests share that document and the list of
 * open overlays kept in overlays.ts, so whatever a test leaves open is dismissed after it. Most
 * steps first wait for an overlay to stand, because a repeated request is judged differently while
 * the first is still coming.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { startUiKit } from '../../components/shared/testing/ui-kit';
import { presentActionSheet } from './action-sheet';
import { confirmAction, presentAlert } from './alert';
import { dismissLoading, presentLoading, whileLoading, whileUncovered } from './loading';
import { closeModal, presentModal } from './modals';
import { closePageOverlays, type Overlay } from './overlays';
import { presentPopover } from './popover';

startUiKit();

const overlays = () => [
  ...document.querySelectorAll<Overlay>('ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading'),
];
const contents = () => overlays().map((overlay) => overlay.querySelector('.ion-page')?.id);

/** The kit puts the focus into an overlay as the last step of presenting it. */
async function standing(count = 1) {
  // The count is compared first, so the index is read only when that many overlays exist. It has
  // to match exactly: one overlay too many fails here too.
  await expect
    .poll(() => overlays().length === count && overlays()[count - 1].contains(document.activeElement))
    .toBe(true);
  return overlays()[count - 1];
}

async function press(text: string) {
  const buttons = (await standing()).querySelectorAll('button');
  [...buttons].find((button) => button.textContent === text)?.click();
}

afterEach(async () => {
  for (const overlay of overlays()) await overlay.dismiss();
});

it.each([
  ['modal', (tap: number) => presentModal('x-card', { tappedAt: tap })],
  ['popover', (tap: number) => presentPopover('x-card', { tappedAt: tap })],
  ['sheet', () => presentActionSheet({ buttons: [{ text: 'Copy', handler() {} }] })],
])('a double tap opens one %s, and only the first call gets the answer', async (_kind, open) => {
  // The arguments differ, as the time of two taps would. While the first overlay is still coming,
  // the subject alone decides, so the second call opens nothing and resolves to undefined once the
  // first has closed.
  const answers = Promise.all([open(1), open(2)]);
  await (await standing()).dismiss('yes');
  expect(await answers).toEqual(['yes', undefined]);
  expect(overlays()).toEqual([]);
});

it('a question that is asked twice is confirmed once, and can be asked again', async () => {
  const ask = () => confirmAction({ header: 'Delete?', confirm: 'Delete', isDestructive: true });
  const answers = Promise.all([ask(), ask()]);
  // Pressing waits for exactly one overlay, so this step also shows that the two questions became
  // one.
  await press('Delete');
  expect(await answers).toEqual([true, false]);

  const again = ask();
  await press('CANCEL');
  expect(await again).toBe(false);
});

it('an alert answers with its inputs, and another alert is no repetition', async () => {
  const inputs = [{ name: 'title', value: 'Legs' }];
  const answer = presentAlert({ header: 'Rename', inputs, buttons: [{ text: 'Save', role: 'confirm' }] });
  void presentAlert({ header: 'Offline' });
  // The second overlay is the one about being offline. Once it is gone, index 0 is surely the
  // renaming alert, still open and unanswered.
  await (await standing(2)).dismiss();
  overlays()[0].querySelector('button')?.click();
  expect(await answer).toEqual({ role: 'confirm', values: { title: 'Legs' } });
});

it('a modal that stands can open its own kind for another record, but not itself', async () => {
  const onDismiss = vi.fn();
  // Each call makes a new picked function. The fingerprint leaves functions out, so two calls for
  // the same id still count as equal.
  const open = (id: string) => presentModal('x-card', { id, picked() {} }, { onDismiss });
  void open('anna');
  await standing();
  // Now that the first modal stands, the details count as well: the same id waits for the open
  // modal, while another id opens a second one.
  const repeated = open('anna');
  void open('ben');
  await standing(2);
  expect(contents()).toEqual(['anna', 'ben']);

  await closeModal(document.getElementById('anna')!);
  await repeated;
  expect(contents()).toEqual(['ben']);
  // Two requests for anna passed this callback, but the repeated one returns before it would run
  // it. The modal for ben is still open and hasn't called it either.
  expect(onDismiss).toHaveBeenCalledOnce();
});

it('overlays go with their page, also on their way up, and leave the next page readable', async () => {
  const outlet = document.body.appendChild(document.createElement('ion-router-outlet'));
  const onDismiss = vi.fn();
  // A backdrop that ignores taps must not keep the modal from leaving with its page.
  const answers: Promise<unknown>[] = [presentModal('x-music', {}, { backdropDismiss: false, onDismiss })];
  answers.push(confirmAction({ header: 'End?', confirm: 'End' }));
  await expect.poll(() => overlays().filter((overlay) => !overlay.matches('.overlay-hidden'))).toHaveLength(2);
  // Nothing is awaited between this request and the change of page, so the popover is still
  // coming. It is marked as leaving and removed without ever being presented.
  answers.push(presentPopover('x-late'));
  closePageOverlays();
  expect(await Promise.all(answers)).toEqual([undefined, false, undefined]);
  expect([overlays(), outlet.ariaHidden]).toEqual([[], null]);
  expect(onDismiss).not.toHaveBeenCalled();
  outlet.remove();
});

it('an overlay whose code does not arrive ends in a sentence, and the next tap tries again', async () => {
  let isMissing = true;
  class Late extends HTMLElement {
    /**
     * As long as the code is missing this promise never settles, so only the event below can end
     * the wait. The event comes in a later task, after the observer that looks for the element has
     * had its turn.
     */
    componentOnReady = () => (isMissing ? new Promise(() => {}) : Promise.resolve(this));
    connectedCallback() {
      if (isMissing) setTimeout(() => this.dispatchEvent(new Event('kvCodeMissing')));
    }
  }
  customElements.define('x-refused', Late);
  expect(await presentModal('x-refused')).toBeUndefined();
  expect([overlays(), document.querySelector('[role="alert"]')?.textContent]).toEqual([[], expect.any(String)]);

  // The failed request has left the list of open overlays, so the same tag is no repetition, and
  // the new element reads the changed flag.
  isMissing = false;
  void presentModal('x-refused');
  expect((await standing()).querySelector('x-refused')).not.toBeNull();
});

it('the next page can open what the last one is just losing', async () => {
  const old = presentModal('x-notice', { id: 'notice' });
  await standing();
  // The old modal counts as leaving from this call on, so the next request is not taken for a
  // repetition. It waits until the old one has closed before it creates its own.
  closePageOverlays();
  void presentModal('x-notice', { id: 'notice' });
  await old;
  await expect.poll(contents).toEqual(['notice']);
});

it('what belongs to the application stays, and so does what was opened over it', async () => {
  const own = presentModal('x-own', { id: 'own' });
  // The order of the calls decides what lies over what, even before anything stands: help is asked
  // for after gate and stays with it, while own came earlier and has to go.
  void presentModal('x-gate', { id: 'gate' }, { outlivesPage: true });
  void presentModal('x-help', { id: 'help' });
  await expect.poll(contents).toEqual(['own', 'gate', 'help']);
  closePageOverlays();
  await own;
  expect(contents()).toEqual(['gate', 'help']);
});

it('works that overlap share one cover, which goes with the last, also when that fails', async () => {
  let refuse = (_error: Error) => {};
  const slow = new Promise((_resolve, reject) => (refuse = reject));
  // The expectation is attached before the work is refused, so the rejection never goes unhandled.
  const failure = expect(whileLoading(() => slow)).rejects.toThrow('refused');
  // The second work ends while the first still runs. It counts one overlay during its run, and the
  // line below finds the same cover still there afterwards.
  expect(await whileLoading(() => overlays().length)).toBe(1);
  expect(overlays()).toHaveLength(1);
  refuse(new Error('refused'));
  await failure;
  expect(overlays()).toEqual([]);

  // None of the three is awaited by itself: a single dismissal has to clear a cover that two calls
  // have just asked for.
  await Promise.all([presentLoading(), presentLoading(), dismissLoading()]);
  expect(overlays()).toEqual([]);
});

it('a question in the middle of covered work can be answered, and the cover comes back', async () => {
  const seen: (string | undefined)[] = [];
  const see = () => seen.push(overlays().map(({ localName }) => localName)[0]);
  const isConfirmed = whileLoading(async () => {
    const answer = await whileUncovered(() => confirmAction({ header: 'Replace?', confirm: 'Replace' }));
    see();
    return answer;
  });
  await standing();
  see();
  await press('Replace');
  // The answer is awaited before the list is spread, so what was seen after the question is
  // already in it.
  expect([await isConfirmed, ...seen]).toEqual([true, 'ion-alert', 'ion-loading']);
  expect(overlays()).toEqual([]);
});
