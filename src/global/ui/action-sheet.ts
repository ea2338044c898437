// biome-ignore lint/style/noRestrictedImports: the one place for this controller
import { type ActionSheetOptions, actionSheetController } from '@ionic/core';
import { type Lifetime, openOverlay } from './overlays';

/**
 * Offers a few ways on. Resolves when the sheet has closed: to the `data` of the chosen button, else to nothing. What
 * Safari allows only during the tap, such as to copy or to open a tab, goes into the button's `handler`.
 */
export async function presentActionSheet<Answer = void>({
  outlivesPage,
  onDismiss,
  ...options
}: ActionSheetOptions & Lifetime): Promise<Answer | undefined> {
  const closing = await openOverlay<Answer>({
    subject: ['sheet', options],
    outlivesPage,
    onDismiss,
    create: () => actionSheetController.create(options),
  });
  return closing?.data ?? undefined;
}
