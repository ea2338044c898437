import { Component, Host, h, Prop, State, Watch } from '@stencil/core';
import { countTowards } from './count-up';

const prefersStillness = () => window.matchMedia('(prefers-reduced-motion: reduce)').matches;

/** A number that counts to each new value, alone or inside a counted text. */
@Component({ tag: 'kv-animate-number', styleUrl: 'kv-animate-number.css' })
export class KvAnimateNumber {
  /** The number to count to. */
  @Prop() number = 0;

  /** Key of a text with a count; `translateFunction` makes the text of it. */
  @Prop() translateString?: string;

  @Prop() translateFunction?: (key: string, count: number) => string;

  @State() shown = 0;

  private countedFrom = 0;
  private start?: number;
  private frame?: number;

  componentDidLoad() {
    this.count();
  }

  disconnectedCallback() {
    if (this.frame !== undefined) cancelAnimationFrame(this.frame);
    this.frame = undefined;
  }

  /** A count that runs takes its new target from the next frame on. */
  @Watch('number')
  count() {
    if (this.frame !== undefined || this.number === this.shown) return;
    if (prefersStillness()) {
      this.arrive();
      return;
    }
    this.frame = requestAnimationFrame(this.step);
  }

  private step = (time: number) => {
    this.start ??= time;
    const next = countTowards(this.countedFrom, this.number, time - this.start);
    if (next === this.number) {
      this.arrive();
      return;
    }
    this.shown = next;
    this.frame = requestAnimationFrame(this.step);
  };

  private arrive() {
    this.shown = this.number;
    this.countedFrom = this.number;
    this.start = undefined;
    this.frame = undefined;
  }

  render() {
    const { shown, translateFunction, translateString } = this;
    return (
      <Host>
        {translateFunction && translateString ? translateFunction(translateString, shown) : shown.toLocaleString()}
      </Host>
    );
  }
}
