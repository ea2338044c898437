import { Component, Element } from '@stencil/core';
import { dismissMSKDisclaimer } from '../../../../actions/local-settings';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { appStore } from '../../../../stores/app-store';
import { renderDisclaimer } from './disclaimer';

/** Says, once on a device, that workouts for sore joints and muscles don't replace a doctor. */
@Component({ tag: 'kv-msk-disclaimer', styleUrl: 'disclaimer.css' })
export class KvMskDisclaimer {
  @Element() el!: HTMLKvMskDisclaimerElement;

  render() {
    return renderDisclaimer(translate('MSK_DISCLAIMER'), translate('CONQUER_PAIN'), () => {
      appStore.getStore()?.dispatch(dismissMSKDisclaimer());
      void closeModal(this.el);
    });
  }
}
