import { afterEach, expect, it } from '@stencil/vitest';
import { addMissingMethods } from './missing-methods';

/** An older browser's elements, which the present ones lend the rest. */
const older = Object.create(null) as Element;
addMissingMethods(older);

afterEach(() => document.body.replaceChildren());

it('sees what a newer browser sees', () => {
  document.body.innerHTML = `
    <p>Shown<span></span></p>
    <p style="display: none">Gone<b>with it</b></p>
    <p style="visibility: hidden">Hidden<b>with it</b><b style="visibility: visible">but not this</b></p>
    <p style="display: contents"><b>Without a box of its own</b></p>`;
  // The last paragraph is never attached, so it has no boxes and must count as unseen.
  const elements = [...document.body.querySelectorAll('*'), document.createElement('p')];
  for (const options of [undefined, { visibilityProperty: true }]) {
    const seen = elements.map((element) => older.checkVisibility.call(element, options));
    expect(seen).toEqual(elements.map((element) => element.checkVisibility(options)));
    // Both true and false have to occur, or two constant answers would agree as well.
    expect(new Set(seen).size).toBe(2);
  }
});

it('keeps a name where a screen reader looks for it', () => {
  const button = document.createElement('button');
  // With the button as receiver, the setter runs on the button and writes its attribute.
  Reflect.set(older, 'ariaLabel', 'Close', button);
  expect(button.getAttribute('aria-label')).toBe('Close');
  expect(Reflect.get(older, 'ariaLabel', button)).toBe('Close');
});
