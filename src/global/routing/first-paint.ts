/**
 * Calls back when the member has seen the element: for what is out of sight at first and should not hold that up. A page
 * that has loaded stays invisible for some frames more, until every frame around it has been let in.
 */
export function afterFirstPaint(element: Element, callback: () => void) {
  requestAnimationFrame(() => {
    if (element.isConnected && element.closest('.ion-page-invisible')) afterFirstPaint(element, callback);
    // A task that a frame starts runs when that frame has been painted.
    else setTimeout(callback);
  });
}
