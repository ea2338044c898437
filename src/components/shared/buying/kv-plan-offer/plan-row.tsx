import { h } from '@stencil/core';
import type { PaymentPlan } from '../../../../global/purchases/payment-plan';
import { translate } from '../../../../global/translations/translate';

/** One plan, as a button. The tap is for whoever wraps it. */
export const renderPaymentPlanRow = ({ plan, showBadge }: { plan: PaymentPlan; showBadge: boolean }) => (
  <div class="kv-payment-plan">
    <ion-item button detail lines="none" color={plan.period === 12 ? 'primary' : undefined}>
      <ion-label class="ion-text-wrap">
        <h2>
          {plan.discountApplied && [
            <span class="kv-visually-hidden">{translate('REGULAR_PRICE')}</span>,
            <s>{plan.price}</s>,
            ' ',
          ]}
          {plan.discountApplied ? plan.discountedPrice : plan.price} {plan.title}
        </h2>
        <p>{plan.description}</p>
      </ion-label>
    </ion-item>
    {showBadge && plan.badge && <span class="ribbon">{plan.badge}</span>}
  </div>
);
