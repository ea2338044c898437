import { Component, Host, h, Prop } from '@stencil/core';
import { formatNumber } from '../../../../global/translations/numbers';

/** A number the way the device's region writes it. */
@Component({ tag: 'kv-format-number' })
export class KvFormatNumber {
  @Prop() number = 0;

  render() {
    const { number } = this;
    return <Host>{typeof number === 'number' && !Number.isNaN(number) ? formatNumber(number) : 0}</Host>;
  }
}
