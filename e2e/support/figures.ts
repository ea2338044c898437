import type { Locator, Page } from 'playwright';

/** Each row's name in a challenge's ranking, with the figure that it counts to. */
export const ranking = (page: Page, tag: string) =>
  page.locator(tag).evaluateAll((all) =>
    all.map((row) => {
      const figure = row.querySelector<HTMLElement>('[data-target]')?.dataset.target;
      return `${row.querySelector('.name')?.textContent}: ${figure}`;
    }),
  );

/** The members of a report's table, from the top. */
export const namesIn = (view: Locator) => view.locator('tbody kv-member-name > :first-child').allTextContents();

/** What stands under a header, from the first row to the totals. */
export const column = (view: Locator, header: string) =>
  view.locator('table').evaluateAll((tables, text) => {
    return (tables as HTMLTableElement[]).flatMap(({ rows: [head, ...rows] }) => {
      const index = [...head.cells].findIndex((cell) => cell.textContent === text);
      return rows.map((row) => row.cells[index].textContent);
    });
  }, header);

/** The figure on one of the dashboard's tiles. */
export const tile = (dashboard: Locator, title: string) =>
  dashboard.locator('dashboard-numbers-card', { hasText: title }).locator('.kv-figure').textContent();
