/*
 * Checks which titles the PDF takes as text and which it paints, by counting the pictures in the
 * finished file.
 */
import { expect, it } from 'vitest';
import { buildSummaryPdf } from './summary-pdf';

/** How many pictures the file holds, of which the content is one. */
async function picturesUnder(title: string): Promise<number | undefined> {
  const content = Object.assign(document.createElement('p'), { textContent: 'Yoga' });
  document.body.append(content);
  const pdf = await buildSummaryPdf(title, '3/3/24 - 3/9/24', [{ content }]);
  content.remove();
  return (await pdf.text()).match(/\/ColorSpace \/DeviceRGB/g)?.length;
}

it('paints a name that the font of the format lacks letters for', async () => {
  expect(await picturesUnder('Zoë Müller')).toBe(1);
  expect(await picturesUnder('Łukasz')).toBe(2);
  expect(await picturesUnder('美咲')).toBe(2);
});
