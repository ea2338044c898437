import { expect, it } from 'vitest';
import { firstPages, preloadScript } from './first-pages';

it('names what a visitor’s first page needs beside the start, also where the address leads elsewhere', () => {
  const entries = ['kv-app', 'kv-welcome-page', 'kv-promo-page'].map((tag) => [`p-${tag}`, [[0, tag, {}]]]);
  const chunks = new Map([
    ['app.esm.js', `import{a}from"./p-core.js";JSON.parse('${JSON.stringify(entries)}')`],
    ['p-kv-app.entry.js', 'import"./p-core.js"'],
    ['p-kv-welcome-page.entry.js', 'import{h}from"./p-core.js";import("./p-later.js")'],
    ['p-kv-promo-page.entry.js', 'import{h}from"./p-core.js";import{p}from"./p-prices.js"'],
  ]);
  const pages = firstPages(chunks);
  const scriptsFor = (address: string) => pages.find(([, addresses]) => addresses.includes(address))?.[0];
  // `p-core.js` is missing because the start loads it already, and `p-later.js` because only
  // static imports count.
  expect(scriptsFor('/')).toEqual(['p-kv-welcome-page.entry.js']);
  expect(scriptsFor('/promo/*')).toEqual(['p-kv-promo-page.entry.js', 'p-prices.js']);
});

it.each([
  ['/', null, ['/build/welcome.js']],
  ['/collections/custom/', null, ['/build/welcome.js']],
  ['/collections/strength', null, ['/build/collection.js']],
  ['/elsewhere/and/further', null, []],
  ['/', '{}', []],
])('asks early for the code of %s (state on the device: %s)', (pathname, state, expected) => {
  // The order matters: "/collections/custom/" loses its last slash and also fits the pattern
  // listed first, yet gets `welcome.js`, because exact addresses are tried before patterns.
  const script = preloadScript([
    [['collection.js'], ['/collections/*']],
    [['welcome.js'], ['/welcome', '/', '/collections/custom']],
  ]);
  const asked: string[] = [];
  const head = { append: ({ href }: { href: string }) => asked.push(href) };
  // The parameters hide the globals of the same names.
  const run = new Function('location', 'localStorage', 'document', script.replace(/<\/?script>/g, ''));
  run({ pathname }, { getItem: () => state }, { createElement: () => ({}), head });
  expect(asked).toEqual(expected);
});
