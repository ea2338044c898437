import { expect, it } from 'vitest';
import { firstPages } from './first-pages';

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
  expect(scriptsFor('/')).toEqual(['p-kv-welcome-page.entry.js']);
  expect(scriptsFor('/promo/*')).toEqual(['p-kv-promo-page.entry.js', 'p-prices.js']);
});
