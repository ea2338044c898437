import type { OverlayEventDetail } from '@ionic/core';
import { overlayArrives, showOnItsWay } from '../routing/component-code';
import { makeAccessible, OPEN_OVERLAYS } from './dialog-access';
import { contentArrives, sayItFailed } from './overlay-content';

/** What all overlays of the UI kit have in common. */
export interface Overlay extends HTMLElement {
  present(): Promise<void>;
  dismiss(data?: unknown, role?: string): Promise<boolean>;
  onWillDismiss(): Promise<unknown>;
  onDidDismiss(): Promise<OverlayEventDetail>;
}

/** What every call that opens an overlay takes beside the UI kit's options. */
export interface Lifetime {
  /** It belongs to the whole application and stays when the page changes, as does what is opened over it. */
  outlivesPage?: boolean;
  /** Runs when it was closed: once for a double tap, and not when it went with its page. */
  onDismiss?: () => void;
}

interface Request extends Lifetime {
  /** What is shown, such as a component's tag. */
  subject: unknown;
  /** What tells two of a subject apart, such as the record. */
  details?: unknown;
  /** The tags of what stands in it, from the outermost. Their code may still have to be fetched. */
  content?: string[];
  create(): Promise<Overlay>;
}

interface Opened {
  subject: string;
  details: string;
  outlivesPage?: boolean;
  /** The overlay that was on top when this one was asked for. */
  over?: Opened;
  phase: 'coming' | 'standing' | 'leaving';
  isPageLeft?: boolean;
  /** Ends the wait for its content. */
  patience: AbortController;
  element?: Overlay;
  closed?: Promise<unknown>;
}

const PAGE_LEFT = 'page-left';

const KIT_PATIENCE_MS = 10_000;

/** From the request until the overlay is gone, the topmost last. */
const opened = new Set<Opened>();

/**
 * The one way in which overlays open; screens call `presentModal` and its kin. Resolves to how the member closed it.
 * It resolves to nothing when the overlay went with its page, and so does a repeated request, once the first one's
 * overlay has closed: only one caller gets the answer.
 */
export async function openOverlay<Data>(request: Request): Promise<OverlayEventDetail<Data> | undefined> {
  const subject = fingerprint(request.subject);
  const details = fingerprint(request.details);
  const staying = [...opened].filter(({ phase }) => phase !== 'leaving');
  // Before it stands, nobody can have asked for another record: details that differ then are the time, or the like.
  const first = staying.find(
    (other) => other.subject === subject && (other.phase === 'coming' || other.details === details),
  );
  if (first) return first.closed?.then(nothing, nothing);

  const predecessor = [...opened].find((other) => other.subject === subject && other.phase === 'leaving');
  const entry: Opened = {
    subject,
    details,
    outlivesPage: request.outlivesPage,
    over: staying.at(-1),
    phase: 'coming',
    patience: new AbortController(),
  };
  opened.add(entry);
  const closed = show(entry, request, predecessor);
  entry.closed = closed;
  const closing = await closed;
  if (!closing || closing.role === PAGE_LEFT) return undefined;
  request.onDismiss?.();
  return closing;
}

/** Another page is about to be shown: what the present one has opened goes, even what is still on its way. */
export function closePageOverlays(): void {
  for (const entry of [...opened].filter((entry) => entry.phase !== 'leaving' && !outlivesPage(entry))) {
    // The kit can't dismiss what it hasn't presented yet.
    if (entry.phase === 'standing') void entry.element?.dismiss(undefined, PAGE_LEFT);
    entry.phase = 'leaving';
    entry.isPageLeft = true;
    entry.patience.abort();
  }
}

const outlivesPage = ({ outlivesPage: byItself, over }: Opened): boolean =>
  !!byItself || (!!over && opened.has(over) && outlivesPage(over));

async function show(entry: Opened, { create, content = [] }: Request, predecessor?: Opened) {
  try {
    if (predecessor) await predecessor.closed?.catch(nothing);
    const element = await showOnItsWay(overlayArrives(create(), KIT_PATIENCE_MS));
    if (!element) {
      if (!entry.isPageLeft) sayItFailed();
      return undefined;
    }
    entry.element = element;
    if (entry.isPageLeft) return undefined;
    makeAccessible(element);
    // Listening comes first: an overlay may close itself while it comes up.
    void element.onWillDismiss().then(() => (entry.phase = 'leaving'));
    const dismissal = element.onDidDismiss();
    const presented = element.present();
    // The kit would wait for ever, and the next tap with it.
    if (!(await contentArrives(element, content, entry.patience.signal))) {
      if (!entry.isPageLeft) sayItFailed();
      // Should it come after all, it has covered the page by then.
      void presented.then(() => element.dismiss()).then(uncoverPage);
      return undefined;
    }
    await presented;
    if (entry.isPageLeft) void element.dismiss(undefined, PAGE_LEFT);
    else if (entry.phase === 'coming') entry.phase = 'standing';
    return await dismissal;
  } finally {
    opened.delete(entry);
    entry.element?.remove();
    uncoverPage();
  }
}

/** When the last two overlays leave together, the kit leaves the page hidden from screen readers. */
export function uncoverPage(): void {
  if (document.querySelector(OPEN_OVERLAYS)) return;
  document.querySelector('ion-router-outlet')?.removeAttribute('aria-hidden');
  document.body.classList.remove('backdrop-no-scroll');
}

const nothing = () => undefined;

/** Equal for equal data. Functions and elements, which each tap makes anew, don't count. */
function fingerprint(value: unknown): string {
  const seen = new WeakSet<object>();
  return JSON.stringify([value], (_key, part: unknown) => {
    if (typeof part !== 'object' || !part) return part;
    if (seen.has(part) || part instanceof EventTarget) return undefined;
    seen.add(part);
    return part;
  });
}
