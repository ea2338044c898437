import { Component, h, Prop } from '@stencil/core';
import { showStandInPicture } from '../../../../global/workouts/local-picture';

/**
 * The picture at the top of a page, with its title and badges.
 *
 * @slot bottom - Below the centre, above the picture's edge.
 */
@Component({ tag: 'kv-scroll-away-content', styleUrl: 'kv-scroll-away-content.css' })
export class KvScrollAwayContent {
  /** Address of the picture. */
  @Prop() headerBackground?: string;

  /** What the picture shows. */
  @Prop() altText?: string;

  /** Draws the ring in the picture's corner. */
  @Prop() showDonut = true;

  render() {
    return (
      <div class="content-wrapper">
        <div class="center-content">
          <slot />
        </div>
        <div class="bottom">
          <slot name="bottom" />
        </div>
        {this.headerBackground && (
          <div class="background-image">
            <img src={this.headerBackground} alt={this.altText ?? ''} onError={showStandInPicture} />
            {this.showDonut && <kv-donut-element />}
          </div>
        )}
      </div>
    );
  }
}
