/*
 * Draws a fixed ring as one path of two circles, with radii 291.5 and 174; the even-odd rule
 * leaves the inner one empty.
 */
import { Component, h } from '@stencil/core';

/** The large pale ring that decorates picture headers. */
@Component({ tag: 'kv-donut-element', styleUrl: 'kv-donut-element.css' })
export class KvDonutElement {
  render() {
    return (
      <svg viewBox="0 0 583 583" aria-hidden="true">
        <path
          fill="#74B9F3"
          fill-opacity=".09"
          fill-rule="evenodd"
          d="M583 291.5a291.5 291.5 0 1 1-583 0a291.5 291.5 0 1 1 583 0ZM466 292a174 174 0 1 0-348 0a174 174 0 1 0 348 0Z"
        />
      </svg>
    );
  }
}
