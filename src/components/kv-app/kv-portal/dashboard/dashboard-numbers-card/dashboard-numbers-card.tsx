import { Component, Host, h, Prop } from '@stencil/core';
import { formatNumber } from '../../../../../global/translations/numbers';

/** One large figure under its name. */
@Component({ tag: 'dashboard-numbers-card', styleUrl: 'dashboard-numbers-card.css' })
export class DashboardNumbersCard {
  @Prop() cardTitle?: string;

  /** A number counts up; a text stands as it is. */
  @Prop() valueOne?: number | string;

  /** What the first is a part of. Left out when 0. */
  @Prop() valueTwo?: number;

  render() {
    const { valueOne, valueTwo } = this;
    return (
      <Host>
        <p class="kv-quiet">{this.cardTitle}</p>
        <p class="kv-figure">
          {typeof valueOne === 'number' ? <kv-animate-number number={valueOne} /> : <span>{valueOne}</span>}
          {valueTwo ? ` / ${formatNumber(valueTwo)}` : ''}
        </p>
      </Host>
    );
  }
}
