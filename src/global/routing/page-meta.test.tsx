/*
 * Follows the title and the meta elements through storing, describing and switching pages. The
 * steps build on each other: the head is filled first, because missing ids are skipped and the
 * original contents are remembered once, at the first `describePage`.
 */
import { expect, it } from 'vitest';
// @ts-expect-error The test runner hands the file over as a text.
import page from '../../public/index.html?raw';
import { describePage, updatePageMeta } from './page-meta';

it('describes the shown page in the head’s elements, and keeps what it leaves out', () => {
  document.head.append(...new DOMParser().parseFromString(page, 'text/html').querySelectorAll('meta[id]'));
  document.title = 'Kavora';
  const contents = () => [...document.querySelectorAll<HTMLMetaElement>('meta[id]')].map(({ content }) => content);
  const before = contents();
  const [workout, settings, dialog] = ['main', 'main', 'div'].map((tag) => document.createElement(tag));

  updatePageMeta(workout, { href: 'H', title: 'T', description: 'D', keywords: ['a', 'b'], image: 'I', imageAlt: 'A' });
  expect(contents()).toEqual(before);
  describePage(workout);
  expect(contents().sort().join(' ')).toBe('A A D D D H I I Kavora T T T a,b');
  expect(window.prerenderReady).toBe(true);

  // The empty description is dropped and D stays, but an empty array counts as given: keywords
  // become an empty text, which sorts first and leaves the leading space expected below.
  updatePageMeta(workout, { title: 'U', description: '', keywords: [] });
  updatePageMeta(dialog, { title: 'Windmill' });
  expect(contents().sort().join(' ')).toBe(' A A D D D H I I Kavora U U U');
  expect(document.title).toBe('U');

  describePage(settings, 'Settings');
  expect([document.title, contents()]).toEqual(['Settings', before]);
  describePage(workout, 'Heading');
  expect(document.title).toBe('U');
});
