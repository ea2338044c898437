interface Deed {
  /** Selects what shows the result. */
  watched: string;
  /** Typed into the search field. */
  term?: string;
  /** Clicked instead: a selector, and which of its matches. */
  click?: [string, number];
}

/** Runs in the page: from the deed to the end of the frame in which the list reads differently. */
export function timeUntilListChanges({ watched, term = '', click }: Deed): Promise<number> {
  const shown = () => document.querySelector(watched)?.textContent;
  const [start, before] = [performance.now(), shown()];
  if (click) document.querySelectorAll<HTMLElement>(click[0])[click[1]].click();
  else {
    const field = document.querySelector<HTMLInputElement>('kv-search-field input')!;
    field.value = term;
    field.dispatchEvent(new Event('input', { bubbles: true }));
  }
  return new Promise((resolve) => {
    const look = () => {
      if (shown() === before) requestAnimationFrame(look);
      else setTimeout(() => resolve(performance.now() - start));
    };
    look();
  });
}
