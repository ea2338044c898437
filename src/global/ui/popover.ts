// biome-ignore lint/style/noRestrictedImports: the one place for this controller
import { type PopoverOptions, popoverController } from '@ionic/core';
import type { ComponentCall } from './component-call';
import { type Lifetime, openOverlay } from './overlays';

/** With `event` the popover points at what was tapped; without it, it stands in the middle. */
type PopoverLook = Omit<PopoverOptions, 'component' | 'componentProps'> & Lifetime;

/** Resolves when the popover has closed: to what it gave to `closePopover`, else to nothing. */
export async function presentPopover<Answer = void>(
  ...[component, componentProps, { outlivesPage, onDismiss, ...look } = {}]: [...ComponentCall, look?: PopoverLook]
): Promise<Answer | undefined> {
  const closing = await openOverlay<Answer>({
    subject: ['popover', component],
    content: [component],
    details: componentProps,
    outlivesPage,
    onDismiss,
    create: () => popoverController.create({ component, componentProps, ...look }),
  });
  return closing?.data ?? undefined;
}

/** Closes the popover that holds the element. */
export async function closePopover(inside: HTMLElement, answer?: unknown): Promise<void> {
  await inside.closest<HTMLIonPopoverElement>('ion-popover')?.dismiss(answer);
}
