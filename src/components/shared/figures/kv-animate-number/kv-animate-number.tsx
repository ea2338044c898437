import { Component, Host, h, Prop, State, Watch } from '@stencil/core';
import { formatNumber } from '../../../../global/translations/numbers';
import { prefersReducedMotion } from '../../../../global/ui/reduced-motion';
import { countTowards } from './count-up';

/** A number that counts to each new value, alone or inside a counted text. */
@Component({ tag: 'kv-animate-number', styleUrl: 'kv-animate-number.css' })
export class KvAnimateNumber {
  /** The number to count to. */
  @Prop() number = 0;

  /** Key of a text with a count; `translateFunction` makes the text of it. */
  @Prop() translateString?: string;

  /** Normally `translate`. */
  @Prop() translateFunction?: (key: string, count: number) => string;

  /** The number that is shown. */
  @State() numberState = 0;

  /** Where the running count began, and when. */
  private storeNumber = 0;
  private start?: number;
  private frame?: number;

  connectedCallback() {
    this.count();
  }

  disconnectedCallback() {
    if (this.frame !== undefined) cancelAnimationFrame(this.frame);
    this.frame = undefined;
  }

  /** A count that runs takes its new target from the next frame on. */
  @Watch('number')
  count() {
    if (this.frame !== undefined) return;
    if (this.target === this.numberState || prefersReducedMotion()) this.arrive();
    else this.frame = requestAnimationFrame(this.step);
  }

  /** A count to what is no number, such as an average of nothing, would never end. */
  private get target() {
    return Number.isFinite(this.number) ? this.number : 0;
  }

  private step = (time: number) => {
    this.start ??= time;
    this.numberState = countTowards(this.storeNumber, this.target, time - this.start);
    if (this.numberState === this.target) this.arrive();
    else this.frame = requestAnimationFrame(this.step);
  };

  private arrive() {
    this.numberState = this.target;
    this.storeNumber = this.target;
    this.start = undefined;
    this.frame = undefined;
  }

  private textOf(count: number) {
    const { translateFunction, translateString } = this;
    return translateFunction && translateString ? translateFunction(translateString, count) : formatNumber(count);
  }

  render() {
    return <Host data-target={this.textOf(this.target)}>{this.textOf(this.numberState)}</Host>;
  }
}
