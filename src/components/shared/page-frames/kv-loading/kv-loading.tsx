import { Component, Host, h, Prop } from '@stencil/core';

/** A stopwatch that beats like a heart while something loads. */
@Component({ tag: 'kv-loading', styleUrl: 'kv-loading.css' })
export class KvLoading {
  /** Of the stopwatch, the ripples and the text. */
  @Prop() color = 'var(--color-kv-orange)';

  /** Lets ripples spread from the stopwatch. */
  @Prop() showRipple = false;

  /** A line below the stopwatch. */
  @Prop() loadingText?: string;

  render() {
    return (
      <Host role="status" aria-busy="true">
        <div class="figure">
          <svg viewBox="0 0 512 512" width="56" height="56" fill={this.color} aria-hidden="true">
            <g class="stopwatch">
              <circle cx="256" cy="277" r="173" fill="none" stroke={this.color} stroke-width="34" />
              <path d="M222 72V49a10 10 0 0 1 10-10h48a10 10 0 0 1 10 10v23h-17v20h-34V72z" />
              <rect x="391" y="108" width="37" height="37" rx="6" transform="rotate(45 409.5 126.5)" />
            </g>
            {this.showRipple &&
              ['one', 'two', 'three', 'four', 'five', 'six'].map((name) => (
                <circle class={name} cx="256" cy="277" r="3000" fill="none" stroke={this.color} stroke-width="600" />
              ))}
          </svg>
          {this.loadingText && (
            <div class="text" style={{ color: this.color }}>
              {this.loadingText}
            </div>
          )}
        </div>
      </Host>
    );
  }
}
