import { Component, Event, type EventEmitter, h, Prop } from '@stencil/core';
import { getStoreName } from '../../../../global/cloud/device-services';
import { privacyPolicyUrl, termsOfServiceUrl } from '../../../../global/deployment/product-pages';
import type { PaymentPlan } from '../../../../global/purchases/payment-plan';
import { translate } from '../../../../global/translations/translate';
import { renderPaymentPlanRow } from './plan-row';

/**
 * Plans to choose from, and the terms on which they are sold.
 *
 * @slot - Between the two.
 */
@Component({ tag: 'kv-plan-offer', styleUrl: 'kv-plan-offer.css' })
export class KvPlanOffer {
  /** In the order in which they are shown. */
  @Prop() plans: PaymentPlan[] = [];

  /** The member tapped a plan. */
  @Event() planChosen!: EventEmitter<PaymentPlan>;

  render() {
    const source = getStoreName();
    return [
      <div class="plans">
        {this.plans.map((plan) => (
          // biome-ignore lint/a11y: the row is a button, whose click arrives here also from the keyboard
          <div onClick={() => this.planChosen.emit(plan)}>{renderPaymentPlanRow({ plan, showBadge: true })}</div>
        ))}
      </div>,
      <slot />,
      <section class="conditions">
        <h2>{translate('SUB_CONDITIONS')}</h2>
        <p>{translate('SUB_COND_1', { source })}</p>
        <p>{translate('SUB_COND_2')}</p>
        <p>{translate('SUB_COND_3')}</p>
        <p>{translate('SUB_COND_4', { source })}</p>
        <p>{translate('SUB_COND_5')}</p>
        <p class="links">
          <a href={termsOfServiceUrl} target="_blank" rel="noopener">
            {translate('TERMS')}
          </a>
          <a href={privacyPolicyUrl} target="_blank" rel="noopener">
            {translate('PRIVACY')}
          </a>
        </p>
      </section>,
    ];
  }
}
