import type { Page } from 'playwright';

const leaving = new Set<Promise<unknown>>();

/** The database has heard of every page that has gone so far. */
export const listenersEnded = () => Promise.all(leaving);

/** The address that ends the listener to which a request belongs, if it does. */
export function leaveOf(requested: string): string | undefined {
  const { origin, pathname, searchParams } = new URL(requested);
  const SID = searchParams.get('SID');
  if (!SID || !pathname.endsWith('/Listen/channel')) return undefined;
  return `${origin}${pathname}?${new URLSearchParams({ VER: '8', SID, RID: '0', TYPE: 'terminate' })}`;
}

/**
 * The database emulator doesn't notice that a page has gone. It goes on piling up answers for it, the whole list with
 * every change, until it stalls for everybody. So the journeys take leave on behalf of each page: when it is replaced,
 * and when it closes.
 */
export function endListenersWith(page: Page): void {
  const ofThisDocument = new Set<string>();
  const ofFormerDocuments: string[] = [];
  const leaveDocument = () => {
    ofFormerDocuments.push(...ofThisDocument);
    ofThisDocument.clear();
  };
  const takeLeave = () => {
    for (const address of ofFormerDocuments.splice(0)) {
      // The cloud itself may have stopped by now.
      const request = fetch(address, { method: 'POST' }).catch(() => {});
      leaving.add(request);
      void request.then(() => leaving.delete(request));
    }
  };

  page.on('request', (request) => {
    if (request.isNavigationRequest() && !request.frame().parentFrame()) return leaveDocument();
    const leave = leaveOf(request.url());
    if (leave) ofThisDocument.add(leave);
  });
  page.on('domcontentloaded', takeLeave);
  page.on('close', () => {
    leaveDocument();
    takeLeave();
  });
}
