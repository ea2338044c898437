import { expect, it, onTestFinished } from 'vitest';
import { isTextLightBelowStatusBar } from './status-bar';

const page = (color: string, content = '', more = '') =>
  `<div style="position: fixed; inset: 0; color: ${color}; ${more}">${content}</div>`;

it.each([
  ['a dark page', page('white'), true],
  ['a light page', page('rgb(26 26 26)'), false],
  ['a mixed colour', page('color-mix(in srgb, white 90%, black)'), true],
  ['a picture over a light page', page('black', '<header style="color: white; height: 60px"></header>'), true],
  ['that picture, scrolled away', page('black', '<header style="color: white; margin-top: -60px"></header>'), false],
  ['a light page over a dark one', page('white') + page('black'), false],
  ['a page that waits hidden', page('white') + page('black', '', 'display: none'), true],
  ['a small dialog', `${page('white')}<ion-alert style="position: fixed; inset: 0; color: black"></ion-alert>`, true],
  ['a dialog over the whole screen', `${page('white')}<ion-modal>${page('black')}</ion-modal>`, false],
])('the icons of the status bar go by the text below it: %s', (_what, html, isLight) => {
  const screen = document.createElement('div');
  screen.innerHTML = html;
  document.body.append(screen);
  onTestFinished(() => screen.remove());
  expect(isTextLightBelowStatusBar()).toBe(isLight);
});
