import { codeArrives } from '../routing/component-code';
import { translate } from '../translations/translate';

const NOTE_MS = 5000;

/** False when the code of what the overlay shows doesn't come, or nobody waits for it any more. */
export async function contentArrives(overlay: Element, tags: string[], signal: AbortSignal): Promise<boolean> {
  for (const tag of tags) {
    const part = await whenInside(overlay, tag, signal);
    if (!part || !(await codeArrives(part, signal))) return false;
  }
  return true;
}

/** The kit puts the content in a moment after it was asked to present. */
function whenInside(overlay: Element, tag: string, signal: AbortSignal): Promise<HTMLElement | undefined> {
  return new Promise((resolve) => {
    const look = () => {
      const part = overlay.querySelector<HTMLElement>(tag);
      if (!part && !signal.aborted && overlay.isConnected) return;
      additions.disconnect();
      resolve(part ?? undefined);
    };
    const additions = new MutationObserver(look);
    additions.observe(overlay, { childList: true, subtree: true });
    signal.addEventListener('abort', look);
    look();
  });
}

export const sayItFailed = (): void => showNote(`${translate('LOAD_FAILED')}. ${translate('LOAD_FAILED_DESC')}`);

/** Says it without any component, whose code might be missing too. */
export function showNote(textContent: string): void {
  const note = Object.assign(document.createElement('p'), {
    className: 'kv-opening-failed',
    role: 'alert',
    textContent,
  });
  document.body.append(note);
  setTimeout(() => note.remove(), NOTE_MS);
}
