/*
 * Shows one event with its two buttons and, beneath it, its terms. It holds no state: the name and
 * description are drawn here, and the three terms go on to reward-details.
 */
import { Component, h, Prop } from '@stencil/core';

/** An activity that can earn a reward. A sketch: its buttons do nothing yet. */
@Component({ tag: 'reward-event-select', styleUrl: 'reward-event-select.css' })
export class RewardEventSelect {
  @Prop() eventName?: string;

  @Prop() eventDescription?: string;

  @Prop() frequency?: string;

  @Prop() rewardValue?: string;

  @Prop() syncUpload?: string;

  /**
   * The terms are passed on even when undefined, which is what lets reward-details put in its own
   * defaults.
   */
  render() {
    return [
      <ion-list lines="none">
        <ion-item>
          <ion-label>
            <h3>{this.eventName}</h3>
            <p>{this.eventDescription}</p>
          </ion-label>
          <div slot="end" class="buttons">
            <ion-button fill="outline">View Details</ion-button>
            <ion-button>Select</ion-button>
          </div>
        </ion-item>
      </ion-list>,
      <reward-details frequency={this.frequency} rewardValue={this.rewardValue} syncUpload={this.syncUpload} />,
    ];
  }
}
