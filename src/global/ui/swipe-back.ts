interface SwipeStack extends HTMLElement {
  swipeGesture?: boolean;
}

/** Keeps a stray swipe from leaving a player. Returns the function that allows it again, also after the page has gone. */
export function suspendSwipeBack(page: HTMLElement): () => void {
  const stack = page.closest<SwipeStack>('ion-nav, ion-router-outlet');
  if (!stack?.swipeGesture) return () => {};
  stack.swipeGesture = false;
  return () => (stack.swipeGesture = true);
}
