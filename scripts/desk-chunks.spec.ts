import { expect, it } from 'vitest';
import { deskChunks } from './desk-chunks';

it('leaves out only what no member’s screen leads to', () => {
  const entries = [
    ['p-home', [[512, 'kv-home-page', { user: [32] }]]],
    ['p-desk', [[512, 'portal-dashboard-page']]],
    [
      'p-both',
      [
        [0, 'portal-table'],
        [0, 'kv-logo'],
      ],
    ],
  ];
  const chunks = new Map([
    ['app.esm.js', `import"./p-core.js";JSON.parse('${JSON.stringify(entries)}')`],
    ['p-home.entry.js', 'import("./p-charts.js")'],
    ['p-desk.entry.js', 'import"./p-core.js";import"./p-charts.js";import"./p-reports.js"'],
    ['p-both.entry.js', ''],
    ['p-reports.js', 'import("./p-csv.js")'],
  ]);
  expect(deskChunks(chunks, new Set(['portal-dashboard-page', 'portal-table']))).toEqual([
    'p-desk.entry.js',
    'p-reports.js',
    'p-csv.js',
  ]);
});
