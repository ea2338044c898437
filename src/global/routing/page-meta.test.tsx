import { expect, it } from 'vitest';
// @ts-expect-error The test runner hands the file over as a text.
import page from '../../public/index.html?raw';
import { updatePageMeta } from './page-meta';

it('describes a page in the head’s elements, and keeps what the next page leaves out', () => {
  document.head.append(...new DOMParser().parseFromString(page, 'text/html').querySelectorAll('meta[id]'));
  const contents = () => [...document.querySelectorAll<HTMLMetaElement>('meta[id]')].map(({ content }) => content);

  updatePageMeta({ href: 'H', title: 'T', description: 'D', keywords: ['a', 'b'], image: 'I', imageAlt: 'A' });
  expect(contents().sort().join(' ')).toBe('A A D D D H I I Kavora T T T a,b');
  expect(window.prerenderReady).toBe(true);

  updatePageMeta({ title: 'U', description: '', keywords: [] });
  expect(contents().sort().join(' ')).toBe(' A A D D D H I I Kavora U U U');
  expect(document.title).toBe('U');
});
