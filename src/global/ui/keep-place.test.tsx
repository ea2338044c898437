/*
 * Takes controls away or switches them off under a keyboard user, and checks where the focus goes
 * on. `usePage` builds a page with a list, announces it as the shown one and focuses a button,
 * which records that button's place. The change to the document then starts the wait after which
 * the focus is moved, so the results are polled for.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { notePageShown } from '../routing/shown-page';
import { keepPlace } from './keep-place';

beforeAll(keepPlace);
beforeEach(() => document.body.replaceChildren());

const focused = () => document.activeElement?.textContent;

async function usePage(control: string) {
  const page = document.body.appendChild(document.createElement('main'));
  page.innerHTML = `<h1>Logs</h1><button>Back</button>
    <ul><li><button>Run</button></li><li><button>Walk</button></li><li><button>Swim</button></li></ul>`;
  notePageShown(page);
  const buttons = [...page.querySelectorAll('button')];
  const used = buttons.find(({ textContent }) => textContent === control)!;
  used.focus();
  // Shift moves no focus, but its keydown marks the member as a keyboard user; without that a lost
  // focus is left alone.
  await userEvent.keyboard('{Shift}');
  return { page, used };
}

// The recorded order is Back, Run, Walk, Swim. After Walk goes, Swim follows it; after Swim goes,
// nothing follows, so the search runs backwards and finds Walk.
it.each([
  ['the next row', 'Walk', 'Swim'],
  ['the last one that is left', 'Swim', 'Walk'],
])('after a row is deleted by keyboard, %s has the focus', async (_, deleted, next) => {
  const { used } = await usePage(deleted);
  used.parentElement?.remove();
  await expect.poll(focused).toBe(next);
});

it('after the last row, the page’s heading has it, and no button that stands elsewhere', async () => {
  const { page } = await usePage('Run');
  // With the list gone no holder of the button is left, so Back is no candidate although it comes
  // earlier in the order.
  page.querySelector('ul')?.remove();
  page.append('Nothing here yet');
  await expect.poll(focused).toBe('Logs');
});

it('a button that is switched off while it works gets the focus back', async () => {
  const { used } = await usePage('Walk');
  used.disabled = true;
  // The browser drops the focus a little after the button is disabled. Enabling it sooner would
  // test nothing, as the focus might never have been lost.
  await expect.poll(() => document.activeElement).toBe(document.body);
  used.disabled = false;
  await expect.poll(focused).toBe('Walk');
});

it('a dialog gets the focus back where it was, when another one over it has closed', async () => {
  await usePage('Walk');
  document.body.insertAdjacentHTML('beforeend', '<ion-modal><button>Add</button></ion-modal>');
  document.querySelector<HTMLElement>('ion-modal button')?.focus();
  document.body.insertAdjacentHTML('beforeend', '<ion-alert><button>Save</button></ion-alert>');
  // Focus arriving in the alert marks the place kept for the modal as interrupted, which is what
  // lets Add have it back.
  document.querySelector<HTMLElement>('ion-alert button')?.focus();
  await userEvent.keyboard('{Shift}');
  document.querySelector('ion-alert')?.remove();
  await expect.poll(focused).toBe('Add');
});
