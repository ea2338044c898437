/** Whether markup has text to show. The parsed document is inert: nothing in it loads or runs. */
export function htmlHasText(html?: string | null): boolean {
  const { body } = new DOMParser().parseFromString(html ?? '', 'text/html');
  return Boolean(body.textContent?.trim());
}
