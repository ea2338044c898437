/*
 * Checks how a page gets its window title and the focus, on elements attached to the document,
 * since visibility and focus depend on that. Cases build a page with `place`, hand it to
 * `introducePage` and look at the title or the focused element. The first pass is synchronous, so
 * plain `expect` suffices; later changes pass through a MutationObserver and a timer, so those
 * cases poll.
 */
import { beforeEach, expect, it } from 'vitest';
import { headingText, introducePage, rememberFocus } from './page-heading';

const place = (markup: string) => {
  const page = document.createElement('main');
  page.innerHTML = markup;
  document.body.append(page);
  return page;
};

// Removing the focused element also returns the focus to the body, so no case inherits another's
// focus.
beforeEach(() => document.body.replaceChildren());

it.each([
  ['the toolbar’s title', '<ion-title>Settings</ion-title><h1>What is new</h1>', 'Settings'],
  ['the heading on its picture', '<ion-title hidden>Yoga</ion-title><h1>All of yoga</h1>', 'All of yoga'],
  ['its question', '<h2>Your age?</h2><input>', 'Your age?'],
  ['both lines of its title', '<ion-title>Reports<small>May</small></ion-title>', 'Reports May'],
])('names and focuses a page by %s', (_, markup, name) => {
  introducePage(place(markup), true);
  expect([document.title, headingText(document.activeElement!)]).toEqual([name, name]);
});

it('makes a heading of the title also of a page that its address has opened', () => {
  const page = place('<ion-title>Steps</ion-title>');
  introducePage(page, false);
  expect([page.firstElementChild?.role, document.activeElement]).toEqual(['heading', document.body]);
});

it('a form that turns into what follows it hands the focus on', async () => {
  const page = place('<h1>Your account</h1><button>Create</button>');
  introducePage(page, false);
  // Comes after `introducePage`, whose `focusin` listener has to note that the page was used;
  // otherwise the lost focus would not move to the new heading.
  page.querySelector('button')!.focus();
  page.innerHTML = '<h1>What brings you here?</h1>';
  await expect.poll(() => document.activeElement?.textContent).toBe('What brings you here?');
});

it('the menu gives the focus back to its button', async () => {
  const page = place('<ion-menu-button tabindex="0"></ion-menu-button><h1>Home</h1>');
  introducePage(page, false);
  window.dispatchEvent(new Event('ionDidClose'));
  await expect.poll(() => document.activeElement?.localName).toBe('ion-menu-button');
});

it('waits for a heading that comes late, and follows it', async () => {
  const page = place('<p>Loading</p>');
  introducePage(page, true);
  page.innerHTML = '<h1>Leaner</h1>';
  await expect.poll(() => [document.title, document.activeElement?.textContent]).toEqual(['Leaner', 'Leaner']);
  page.querySelector('h1')!.firstChild!.nodeValue = 'Fitter';
  await expect.poll(() => document.title).toBe('Fitter');
});

it('names the first page once the frame around it shows', async () => {
  const frame = place('<section><h1>Settings</h1></section>');
  frame.style.visibility = 'hidden';
  introducePage(frame.querySelector('section')!, false);
  // The observer watches no `style`, so this alone goes unnoticed; the class set next on the
  // parent makes it look for the heading again.
  frame.style.visibility = '';
  frame.className = 'hydrated';
  await expect.poll(() => document.title).toBe('Settings');
});

it('leaves the focus where the page, the member or a dialog has taken it', async () => {
  const page = place('<h1>Search</h1><input>');
  page.querySelector('input')!.focus();
  introducePage(page, true);
  expect(document.activeElement?.localName).toBe('input');

  const button = document.createElement('button');
  const late = place('');
  document.body.append(button);
  introducePage(late, true);
  // The input still had the focus when `late` was introduced, so that focus could be taken. The
  // button got it since then and keeps it.
  button.focus();
  late.innerHTML = '<h1>Late</h1>';
  await expect.poll(() => document.title).toBe('Late');
  expect(document.activeElement).toBe(button);
});

it('returns to the link that led away, also one inside a component', () => {
  const page = place('<h1>Home</h1><div></div>');
  const card = page.querySelector('div')!.attachShadow({ mode: 'open' });
  card.innerHTML = '<a href="#card">Yoga</a>';
  card.querySelector('a')!.focus();
  // Runs while the link is still focused and visible, before the page is hidden. It descends
  // through the shadow root, because `document.activeElement` gives only the host.
  rememberFocus(page);
  page.hidden = true;
  introducePage(place('<h1>Yoga</h1>'), true);
  page.hidden = false;
  introducePage(page, true);
  expect(card.activeElement?.textContent).toBe('Yoga');
});
