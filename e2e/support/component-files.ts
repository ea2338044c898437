import { readFileSync } from 'node:fs';
import type { Page } from 'playwright';

/** What the server does when it is asked for the file of a component. */
export async function answerForComponents(page: Page) {
  const answers = new Map<string, 'refusal' | 'silence'>();
  await page.route('**/build/*.entry.js*', async (route) => {
    const code = readFileSync(`www${new URL(route.request().url()).pathname}`, 'utf8');
    const [, answer] = [...answers].find(([tag]) => code.includes(` as ${tag.replaceAll('-', '_')}`)) ?? [];
    if (answer === 'refusal') await route.abort();
    else if (!answer) await route.continue();
  });
  return answers;
}
