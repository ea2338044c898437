/** Runs in the page: measures from the end of each pause in typing to the end of the frame with another first row. */
export function timeSearches(rows: string) {
  const firstRow = () => document.querySelector(rows)?.textContent;
  const timeSearch = () => {
    const [start, before] = [performance.now(), firstRow()];
    const look = () => {
      if (firstRow() && firstRow() !== before) setTimeout(() => performance.measure('search', { start }));
      else requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
  };
  document.addEventListener('kvSearch', timeSearch, true);
}
