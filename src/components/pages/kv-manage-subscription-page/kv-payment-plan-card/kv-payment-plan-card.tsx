import { Component, Host, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';

/** A plan or a subscription with its price. Taps are for whoever holds it. */
@Component({ tag: 'kv-payment-plan-card', styleUrl: 'kv-payment-plan-card.css' })
export class KvPaymentPlanCard {
  @Prop() label?: string;

  @Prop() price?: string;

  /** A spinner stands for the price. */
  @Prop() loadingPrice = false;

  /** Stands beside the price, which is struck through. */
  @Prop() discountedPrice?: string;

  @Prop() description?: string;

  @Prop() discountAppliedText?: string;

  @Prop() discountApplied = false;

  /** At the bottom, in place of `subText`. */
  @Prop() flagText?: string;

  @Prop() subText?: string;

  /** The text of a seal; "star" draws one. */
  @Prop() badge?: string;

  @Prop() selected = false;

  /** Something about it needs attention. */
  @Prop() error = false;

  /** It looks as if it led somewhere. */
  @Prop() tappable = true;

  private renderPrice() {
    if (this.discountedPrice) return [<s>{this.price}</s>, ' ', this.discountedPrice];
    return this.loadingPrice ? <ion-spinner aria-label={translate('LOADING')} /> : this.price;
  }

  private renderFoot() {
    if (!this.flagText) return this.subText && <p class="accent">{this.subText}</p>;
    return <p class={this.tappable ? 'kv-recommended-flag left-side' : 'accent'}>{this.flagText}</p>;
  }

  render() {
    const { badge, tappable } = this;
    return (
      <Host
        class={{
          'discount-applied': this.discountApplied,
          'has-badge': Boolean(badge),
          'chosen-plan': this.selected,
          error: this.error,
          'ion-activatable': tappable,
        }}
      >
        <div class="texts">
          <div class="title-line">
            <h2>{this.label}</h2>
            <span class="price">{this.renderPrice()}</span>
          </div>
          {this.description && <p class="description">{this.description}</p>}
          {this.discountAppliedText && <p class="discount">{this.discountAppliedText}</p>}
          {this.renderFoot()}
        </div>
        {tappable && [<ion-icon name="chevron-forward" aria-hidden="true" />, <ion-ripple-effect />]}
        {badge && <span class="seal">{badge === 'star' ? '★' : badge}</span>}
      </Host>
    );
  }
}
