/*
 * Follows CSV both ways: rows to escaped text to the bytes of a saved file, and the bytes of a
 * chosen file to text to rows, then single cells to a yes or a moment. Sharing is mocked, so the
 * finished file can be taken from the mock's first call and read byte by byte.
 */
import { expect, it, vi } from 'vitest';
import { downloadOrShare } from '../share/download-or-share';
import { isYes, readMoment } from './cells';
import { downloadReportCsv, parseCsv, toCsv } from './csv';
import { readTextFile } from './read-text-file';

vi.mock('../share/download-or-share');

// Texts that begin like a formula get an apostrophe on each such line, before the writer adds its
// quotation marks. Numbers take another path, so -5 stays a number while "-x" is escaped, and
// 0.30000000000000004 is rounded to 0.3.
it.each([
  ['=SUM(A1)', "'=SUM(A1)"],
  ['+49 30', "'+49 30"],
  ['-x', "'-x"],
  ['@cmd', "'@cmd"],
  ['=1\n+2', `"'=1\n'+2"`],
  ['Jo\n"=HYPERLINK(A1)', `"Jo\n""'=HYPERLINK(A1)"`],
  ['Jo\r\n\r\nAnn', '"Jo\r\n\r\nAnn"'],
  ['Jo;=HYPERLINK(A1)', "Jo;'=HYPERLINK(A1)"],
  ['Jo; Ann', 'Jo; Ann'],
  ['Lee, "Jo"', '"Lee, ""Jo"""'],
  [-5, '-5'],
  [1e-7, '0.0000001'],
  [0.1 + 0.2, '0.3'],
  [Number.NaN, ''],
  [null, ''],
])('writes %j as %j', (value, cell) => {
  expect(toCsv([{ id: 1, value }])).toBe(`id,value\r\n1,${cell}`);
});

it('keeps a column that the first row lacks', () => {
  // The header is collected over both rows, so "mail" follows "name" and Ann's missing cell is
  // written empty.
  expect(toCsv([{ name: 'Ann' }, { mail: 'b@c.example', name: 'Bo' }])).toBe('name,mail\r\nAnn,\r\nBo,b@c.example');
  expect(toCsv([])).toBe('');
});

it('saves UTF-8 with a byte-order mark, and CR LF even inside a cell', async () => {
  await downloadReportCsv([{ name: 'Jörg\nB' }], 'report.CSV');
  const [file, name] = vi.mocked(downloadOrShare).mock.calls[0];
  expect(name).toBe('report.CSV.csv');
  // Decoded through a Buffer because `Blob.text()` would drop the byte-order mark that is checked
  // here.
  expect(Buffer.from(await file.arrayBuffer()).toString()).toBe('\uFEFFname\r\n"Jörg\r\nB"');
});

// The last two aren't valid UTF-8, so the strict decoder throws. Then 0xfc, being at least 0xc0,
// speaks for Windows, while 0x9f without any byte that high speaks for the Mac.
it.each([
  ['UTF-8', [0x4a, 0xc3, 0xbc, 0x72, 0x67]],
  ['UTF-8 with its mark', [0xef, 0xbb, 0xbf, 0x4a, 0xc3, 0xbc, 0x72, 0x67]],
  ['UTF-16 of Windows', [0xff, 0xfe, 0x4a, 0, 0xfc, 0, 0x72, 0, 0x67, 0]],
  ['UTF-16 of others', [0xfe, 0xff, 0, 0x4a, 0, 0xfc, 0, 0x72, 0, 0x67]],
  ['Windows-1252', [0x4a, 0xfc, 0x72, 0x67]],
  ["an old Mac's encoding", [0x4a, 0x9f, 0x72, 0x67]],
])('reads a file in %s', async (_encoding, bytes) => {
  expect(await readTextFile(new Blob([new Uint8Array(bytes)]))).toBe('Jürg');
});

it('refuses a file whose open quotation mark would swallow the people below it', () => {
  expect(parseCsv('name,email\n"Lee, Jo",jo@a.example\n\n')).toEqual([{ name: 'Lee, Jo', email: 'jo@a.example' }]);
  expect(parseCsv('sep=;\r\nname;email\r\nJo, Lee;jo@a.example')).toEqual([{ name: 'Jo, Lee', email: 'jo@a.example' }]);
  // The open mark takes Ann's line into Lee's cell. The parser only reports that, and `parseCsv`
  // turns the report into an error.
  expect(() => parseCsv('name,email\n"Lee,jo@a.example\nAnn,ann@a.example')).toThrow('CSV_OPEN_QUOTATION_MARK');
});

it('takes only a known yes for one', () => {
  expect(['TRUE', 'WAHR ', 'yes', '1', 'Oui'].map(isYes)).toEqual([true, true, true, true, true]);
  expect(['FALSCH', 'FALSE', 'no', 'nein', 'FAUX', '0', '', null].some(isYes)).toBe(false);
});

// "31.02.2026" fails in the day-first formats and gets no second try. "27/04/2026" goes on to the
// browser's own parser, which knows no month 27, and "soon 5" never gets there for want of four
// digits in a row.
it.each([
  ['03.04.2026', new Date(2026, 3, 3)],
  ['27.4.26 9:30', new Date(2026, 3, 27, 9, 30)],
  ['2026-04-03', new Date(2026, 3, 3)],
  ['2026-04-03T10:00:00Z', new Date(Date.UTC(2026, 3, 3, 10))],
  ['March 30, 2034 12:12:00 PM', new Date(2034, 2, 30, 12, 12)],
  ['31.02.2026', undefined],
  ['27/04/2026', undefined],
  ['soon 5', undefined],
  ['', undefined],
])('reads the date %s', (cell, moment) => {
  expect(readMoment(cell)).toEqual(moment);
});
