/*
 * Gathers the address, the accessible content and the last complaints of a page into one text,
 * asking for the latter two side by side.
 */
import type { Page } from 'playwright';
import { sleep } from '../../src/global/utils/sleep';
import { ignoreMotion } from './motion';

const ANSWER_PATIENCE_MS = 5000;

/** What a page showed and complained of, for whoever reads the log of a failed journey. */
export async function pageReport(page: Page): Promise<string> {
  await ignoreMotion(page);
  // An error becomes text and silence ends after five seconds, so one failed answer doesn't cost
  // the other.
  const orSilence = (answer: Promise<string>) =>
    Promise.race([answer.catch(String), sleep(ANSWER_PATIENCE_MS).then(() => 'The page does not answer.')]);
  const [shown, complaints] = await Promise.all([
    orSilence(page.locator('body').ariaSnapshot()),
    orSilence(lastComplaints(page)),
  ]);
  return [`Open at the failure: ${page.url()}`, shown.slice(0, 3000), 'On its console:', complaints].join('\n');
}

async function lastComplaints(page: Page): Promise<string> {
  const lines = (await page.consoleMessages()).filter((line) => ['error', 'warning'].includes(line.type()));
  // Cut before they are compared: messages alike in their first 300 characters count once towards
  // the ten.
  return [...new Set(lines.map((line) => line.text().slice(0, 300)))].slice(-10).join('\n');
}
