/*
 * Gives tests working Ionic elements: importing it loads the style sheets, and calling
 * `startUiKit` configures Ionic and registers the elements.
 */
import '@ionic/core/css/core.css';
import '@ionic/core/css/structure.css';
import { initialize } from '@ionic/core/components';
import { defineCustomElement as defineActionSheet } from '@ionic/core/components/ion-action-sheet.js';
import { defineCustomElement as defineAlert } from '@ionic/core/components/ion-alert.js';
import { defineCustomElement as defineContent } from '@ionic/core/components/ion-content.js';
import { defineCustomElement as defineDatetime } from '@ionic/core/components/ion-datetime.js';
import { defineCustomElement as defineLoading } from '@ionic/core/components/ion-loading.js';
import { defineCustomElement as defineModal } from '@ionic/core/components/ion-modal.js';
import { defineCustomElement as definePopover } from '@ionic/core/components/ion-popover.js';
import { defineCustomElement as defineProgressBar } from '@ionic/core/components/ion-progress-bar.js';
import '../../../global/theme/tokens.css';

/** Brings the real overlays and scrolling area into a test, where the UI kit's tags are otherwise empty shells. */
export function startUiKit() {
  // Without animations, overlays open and close at once, so tests needn't wait for transitions. It
  // runs before the elements are defined so that they find this setting from the start.
  initialize({ animated: false });
  // Each function skips a tag that is already registered, so a repeated call does no harm.
  for (const define of [
    defineActionSheet,
    defineAlert,
    defineContent,
    defineDatetime,
    defineLoading,
    defineModal,
    definePopover,
    defineProgressBar,
  ])
    define();
}
