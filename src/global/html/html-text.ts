/** What a reader sees of markup, without its tags. The parsed document is inert: nothing in it loads or runs. */
export const htmlText = (html?: string | null): string =>
  new DOMParser().parseFromString(html ?? '', 'text/html').body.textContent?.trim() ?? '';

/** Whether markup has text to show. */
export const htmlHasText = (html?: string | null): boolean => htmlText(html) !== '';
