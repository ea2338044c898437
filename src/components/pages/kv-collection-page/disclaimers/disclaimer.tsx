import { h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';

/** A notice to read before a health collection. Its button is the only way out. */
export const renderDisclaimer = (text: string, buttonText: string, accept: () => void) => [
  <ion-content>
    <img src="/assets/img/onboarding/goal-female.jpg" alt="" />
    <div class="body-frame" inert>
      <kv-body showMuscles />
    </div>
    <h2>{translate('BEFORE_YOU_START')}</h2>
    <p>{text}</p>
  </ion-content>,
  <ion-footer class="ion-no-border">
    <ion-button expand="block" color="secondary" onClick={accept}>
      {buttonText}
    </ion-button>
  </ion-footer>,
];
