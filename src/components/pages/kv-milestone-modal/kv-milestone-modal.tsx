import { Component, Element, h, Prop } from '@stencil/core';
import { translate } from '../../../global/translations/translate';
import { closeModal } from '../../../global/ui/modals';

/** Congratulates a member whose workouts have reached a round number. */
@Component({ tag: 'kv-milestone-modal' })
export class KvMilestoneModal {
  @Element() el!: HTMLElement;

  /** The total that was reached. */
  @Prop() workoutsCompleted = 0;

  render() {
    return (
      <ion-content class="ion-padding">
        <div class="kv-page-message">
          <ion-icon name="trophy-outline" aria-hidden="true" />
          <h2>{translate('CONGRATS')}</h2>
          <p>{translate('I_COMPLETED_WORKOUTS', { workouts: this.workoutsCompleted })}</p>
          <ion-button onClick={() => closeModal(this.el)}>{translate('CLOSE')}</ion-button>
        </div>
      </ion-content>
    );
  }
}
