/*
 * Lists three terms as headings with notes, putting the terms of a simple weekly event wherever a
 * prop is not given.
 */
import { Component, h, Prop } from '@stencil/core';

/** The terms on which an event is rewarded. */
@Component({ tag: 'reward-details', styleUrl: 'reward-details.css' })
export class RewardDetails {
  @Prop() frequency?: string;

  @Prop() rewardValue?: string;

  @Prop() syncUpload?: string;

  render() {
    // Only null and undefined fall back to the default. An empty string is kept and leaves the
    // note blank.
    return [
      ['Frequency', this.frequency ?? 'Weekly'],
      ['Reward Value', this.rewardValue ?? '1 point'],
      ['Sync Upload', this.syncUpload ?? 'Once per week'],
    ].map(([heading, value]) => (
      <div>
        <h4>{heading}</h4>
        <ion-note>{value}</ion-note>
      </div>
    ));
  }
}
