import { Component, Host, h, Prop } from '@stencil/core';
import { planGoalLabel } from '../../../../global/translations/labels';

/**
 * The picture of a plan's goal with its name.
 *
 * @slot - Under the title.
 * @slot toolbar - The page's toolbar.
 */
@Component({ tag: 'kv-plan-header', styleUrl: 'kv-plan-header.css' })
export class KvPlanHeader {
  @Prop() goalSlug?: string;

  @Prop() label?: string;

  /** Its label is the page's title. */
  @Prop() namesPage = false;

  /** Says in a frame that this is the member's goal. */
  @Prop() selected?: string;

  render() {
    const picture = `/assets/img/plan-${encodeURIComponent(this.goalSlug ?? 'custom')}`;
    // The four goals have one, in every language; a plan that goes by a name of its own has none.
    const hasArtwork = Boolean(this.label) && this.label === planGoalLabel(this.goalSlug ?? 'custom');
    const Label = this.namesPage ? 'h1' : 'h2';
    return (
      <Host style={{ backgroundImage: `url("${picture}.jpg")` }}>
        <slot name="toolbar" />
        <div class="middle">
          <div class="title">
            {hasArtwork && <img src={`${picture}.svg`} alt="" width="102" height="18" />}
            {this.label && <Label>{this.label}</Label>}
            {this.selected && <span class="selected">{this.selected}</span>}
          </div>
          <slot />
        </div>
      </Host>
    );
  }
}
