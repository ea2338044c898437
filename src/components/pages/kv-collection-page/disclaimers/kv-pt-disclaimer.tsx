/*
 * Shows the physical therapy notice through the shared disclaimer layout and, once accepted,
 * stores that and closes its modal.
 */
import { Component, Element } from '@stencil/core';
import { dismissPtDisclaimer } from '../../../../actions/local-settings';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { appStore } from '../../../../stores/app-store';
import { renderDisclaimer } from './disclaimer';

/** Says, once on a device, that these workouts don't replace a physical therapy. */
@Component({ tag: 'kv-pt-disclaimer', styleUrl: 'disclaimer.css' })
export class KvPtDisclaimer {
  @Element() el!: HTMLKvPtDisclaimerElement;

  render() {
    return renderDisclaimer(translate('PT_DISCLAIMER'), translate('LETS_GO'), () => {
      // The acceptance goes to the store before the modal closes, so whoever waited for the modal
      // finds the flag already dispatched.
      appStore.getStore()?.dispatch(dismissPtDisclaimer());
      void closeModal(this.el);
    });
  }
}
