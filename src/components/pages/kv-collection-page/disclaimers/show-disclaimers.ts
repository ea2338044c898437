/*
 * Opens the notice that belongs to a slug unless the caller says it was dismissed; for other slugs
 * nothing happens.
 */
import { translate } from '../../../../global/translations/translate';
import { presentModal } from '../../../../global/ui/modals';

async function showDisclaimer(tag: 'kv-pt-disclaimer' | 'kv-msk-disclaimer', cssClass: string) {
  const htmlAttributes = { 'aria-label': translate('BEFORE_YOU_START') };
  // Without backdropDismiss set to false, a tap beside the notice would close it unaccepted.
  await presentModal(tag, undefined, { cssClass, backdropDismiss: false, htmlAttributes });
}

export async function showPtDisclaimerIfNeeded(slug: string, dismissed: boolean) {
  if (slug === 'physical-therapy' && !dismissed) await showDisclaimer('kv-pt-disclaimer', 'pt-disclaimer');
}

export async function showMskDisclaimerIfNeeded(slug: string, dismissed: boolean) {
  if (slug === 'msk' && !dismissed) await showDisclaimer('kv-msk-disclaimer', 'msk-disclaimer');
}
