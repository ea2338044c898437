/*
 * Opens real overlays in a browser and checks what someone without a mouse or without sight meets:
 * where Tab goes, where the focus ends, and what name the dialog has. Each test starts from a
 * focused button, which serves both as the place to return to and as the name of last resort.
 * Overlays are dismissed after each test before the body is emptied.
 */
import { afterEach, expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { startUiKit } from '../../components/shared/testing/ui-kit';
import { presentActionSheet } from './action-sheet';
import { closeModal, presentModal } from './modals';
import type { Overlay } from './overlays';
import { presentPopover } from './popover';

startUiKit();

afterEach(async () => {
  for (const overlay of document.querySelectorAll<Overlay>('ion-modal, ion-popover, ion-action-sheet'))
    await overlay.dismiss();
  document.body.replaceChildren();
});

const focusedText = () => document.activeElement?.textContent;
const dialog = () => {
  // A sheet can remain in the document while hidden, so only a shown one counts.
  const overlay = document.querySelector('ion-modal, ion-popover, ion-action-sheet:not(.overlay-hidden)');
  return overlay?.shadowRoot?.querySelector('[role="dialog"]') ?? overlay;
};

function addOpener() {
  const opener = document.body.appendChild(document.createElement('button'));
  opener.textContent = 'Sort';
  // The opener's name is read from the focused element when the overlay is set up, so the focus
  // has to be here before anything opens.
  opener.focus();
  return opener;
}

it('Tab stays in the page of a dialog that is shown, and the opener has the focus afterwards', async () => {
  const opener = addOpener();
  const closed = presentModal('x-editor');
  await expect.poll(() => document.querySelector('x-editor')?.checkVisibility()).toBe(true);
  const editor = document.querySelector('x-editor') as HTMLElement;
  // Hidden buttons stand before and after the visible ones, so a focus trap that simply took the
  // first or last control would land on one nobody sees.
  editor.innerHTML = `<div style="display: none"><button>Covered</button></div>
    <button>Back</button><button>Save</button><div style="display: none"><button>Later</button></div>`;
  await expect.poll(() => document.activeElement?.localName).toBe('ion-modal');
  const walk: unknown[] = [];
  // From the dialog itself Tab reaches Back, then Save, then wraps to Back; Shift+Tab from there
  // wraps backwards to Save.
  for (const key of ['{Tab}', '{Tab}', '{Tab}', '{Shift>}{Tab}{/Shift}']) {
    await userEvent.keyboard(key);
    walk.push(focusedText());
  }
  expect(walk).toEqual(['Back', 'Save', 'Back', 'Save']);
  await closeModal(editor);
  await closed;
  await expect.poll(() => document.activeElement).toBe(opener);
});

// A label given by the caller wins over the heading, and the opener's text is used only where
// there is no heading, as in the sheet.
it.each([
  ['its heading', 'modal', 'Goals', () => presentModal('x-goals', { innerHTML: '<h2>Goals</h2>' })],
  ['its heading', 'popover', 'Goals', () => presentPopover('x-goals', { innerHTML: '<h2>Goals</h2>' })],
  ['what opened it', 'sheet', 'Sort', () => presentActionSheet({ buttons: ['Name'] })],
  [
    'the name it was given',
    'modal',
    'Own',
    () => presentModal('x-goals', { innerHTML: '<h2>Goals</h2>' }, { htmlAttributes: { 'aria-label': 'Own' } }),
  ],
])('a screen reader hears %s as the name of a %s', async (_from, _kind, name, open) => {
  addOpener();
  void open();
  await expect.poll(() => dialog()?.getAttribute('aria-label')).toBe(name);
});
