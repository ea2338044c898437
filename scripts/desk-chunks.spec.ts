/*
 * Tries `deskChunks` on a small invented build whose scripts lead to each other by static import,
 * by dynamic import and by naming a component.
 */
import { expect, it } from 'vitest';
import { deskChunks } from './desk-chunks';

it('leaves out only what no member’s screen leads to', () => {
  const entry = (id: string, ...tags: string[]) => [id, tags.map((tag) => [0, tag, { backHref: [1, 'back-href'] }])];
  const entries = [
    entry('p-root', 'kv-app'),
    entry('p-home', 'kv-home-page'),
    entry('p-desk', 'portal-dashboard-page'),
    entry('p-both', 'portal-table', 'kv-logo'),
    entry('p-editor', 'kv-rich-text-editor'),
    entry('p-search', 'kv-searchbar'),
  ];
  // The root names the desk's page only as a route, which must not count as a member's way to it.
  const chunks = new Map([
    ['app.esm.js', `import"./p-core.js";JSON.parse('${JSON.stringify(entries)}')`],
    ['p-root.entry.js', 'route("/portal","portal-dashboard-page")'],
    ['p-home.entry.js', 'import("./p-charts.js");h("kv-logo");h("kv-searchbar")'],
    ['p-desk.entry.js', 'import"./p-core.js";import"./p-charts.js";import"./p-reports.js";h("kv-searchbar")'],
    ['p-reports.js', 'import("./p-csv.js");h("kv-rich-text-editor")'],
  ]);
  // `p-both`, `p-search` and `p-charts.js` are missing because the home page leads to them too,
  // and `p-core.js` because the loader imports it. `p-csv.js` and `p-editor` are reached through
  // `p-reports.js` alone.
  expect(deskChunks(chunks, new Set(['portal-dashboard-page', 'portal-table']))).toEqual([
    'p-desk.entry.js',
    'p-reports.js',
    'p-csv.js',
    'p-editor.entry.js',
  ]);
});
