/*
 * Draws the shared letter paths as one labelled picture in a single colour.
 */
import { Component, h, Prop } from '@stencil/core';
import { BetaBadge, LETTERS } from './wordmark';

/** The product's wordmark. */
@Component({ tag: 'kv-logo', styleUrl: 'kv-logo.css' })
export class KvLogo {
  @Prop() color = '#FF8614';

  /** Adds the badge of the beta edition. */
  @Prop() beta = false;

  /**
   * The badge follows the letters so that it is painted over them. The even-odd rule keeps the
   * holes in letters open.
   */
  render() {
    return (
      <svg width="220" height="38" viewBox="0 0 220 38" role="img" aria-label="Kavora">
        <g fill={this.color} fill-rule="evenodd">
          {LETTERS.map((letter) => (
            <path d={letter} />
          ))}
        </g>
        {this.beta && <BetaBadge />}
      </svg>
    );
  }
}
