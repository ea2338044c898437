/*
 * Scans two small made-up sources and checks the index that comes out of them.
 */
import { expect, it } from 'vitest';
import { scanFile, toKeyIndex } from './scan-source';

it('indexes the keys that are written into a call, each with its files', () => {
  const page = `
    const LEVELS = ['BEGINNER', 'ADVANCED'];
    // translate('IN_A_COMMENT')
    const view = <p title={translate("running.jogging")}>{LEVELS.map((level) => translate(level))}</p>;
    translate('WEEK', 1);
    translate(
      'WEEK', { name: 'NOT_THE_KEY' });
    translate(state === 'DONE' ? 'YES' : 'NO');`;
  const uses = [
    ...scanFile('components/my page/page.tsx', page),
    ...scanFile('actions/plan.ts', 'translate(`WEEK`); other("SAVE")'),
  ];

  const onPage = ['components/my page/page.tsx'];
  // `DONE` is missing because it belongs to the condition and is no possible result. `WEEK` stands
  // twice on the page, but a file is listed once for each key.
  expect(toKeyIndex(uses, new Date(0))).toEqual({
    generatedAt: '1970-01-01T00:00:00.000Z',
    root: 'src',
    count: 4,
    items: [
      { key: 'NO', files: onPage },
      { key: 'WEEK', files: ['actions/plan.ts', ...onPage] },
      { key: 'YES', files: onPage },
      { key: 'running.jogging', files: onPage },
    ],
  });
  // Found by its form alone, outside a call, so the scan reports it and the index leaves it out.
  expect(uses.filter(({ isTranslated }) => !isTranslated).map(({ key }) => key)).toContain('BEGINNER');
});
