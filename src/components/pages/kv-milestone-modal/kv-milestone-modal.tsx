/*
 * Shows the milestone total on a shield with a congratulating phrase, and offers the same total as
 * a picture to share. The total comes in as a prop and goes unchanged to analytics, the shield,
 * the phrase and the share card. Confetti is tied to the end of the shield's CSS animation, so the
 * name of that animation must match in the style sheet and here.
 */
import { Component, Element, h, Listen, Prop } from '@stencil/core';
import { AnalyticsEvent, trackEvent } from '../../../global/analytics/analytics';
import { sanitizeHtml } from '../../../global/html/sanitize';
import { translate } from '../../../global/translations/translate';
import { showConfetti } from '../../../global/ui/confetti';
import { closeModal, showShareSvgModal } from '../../../global/ui/modals';
import { renderLogo } from '../../shared/kv-logo/wordmark';
import { renderIconButton } from '../../shared/page-frames/back-header/back-header';
import { MilestoneShieldSvg } from '../../shared/sharing/milestone-shield/milestone-shield';
import { renderSharePictureButton } from '../../shared/sharing/share-card/share-picture-button';

/** Congratulates a member whose workouts have reached a round number. */
@Component({ tag: 'kv-milestone-modal', styleUrl: 'kv-milestone-modal.css' })
export class KvMilestoneModal {
  @Element() host!: HTMLElement;

  /** The total that was reached. */
  @Prop() workoutsCompleted = 0;

  componentDidLoad() {
    void trackEvent(AnalyticsEvent.viewed_milestone, { workoutsCompleted: this.workoutsCompleted });
  }

  /** The style sheet brings the shield in. */
  @Listen('animationend')
  celebrate({ animationName }: AnimationEvent) {
    // Animation events bubble, so this listener also hears other animations that end inside the
    // modal. Without the check on the name, each of them would set off confetti.
    if (animationName === 'kv-shield-arrives') void showConfetti(50);
  }

  render() {
    // The phrase is set as HTML, which is why it goes through sanitizeHtml after the total is
    // filled in.
    const workouts = this.workoutsCompleted;
    return [
      <ion-header class="ion-no-border">
        <ion-toolbar>
          <ion-buttons slot="start">
            {renderIconButton('close', translate('CLOSE'), () => closeModal(this.host))}
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <div class="celebration">
        {renderLogo({ color: 'var(--color-kv-white)', attrs: { class: 'wordmark' } })}
        <MilestoneShieldSvg number={workouts} attrs={{ id: 'congrats-badge' }} />
        <p innerHTML={sanitizeHtml(translate('I_COMPLETED_WORKOUTS', { workouts }))} />
        {renderSharePictureButton(() => showShareSvgModal('kv-milestone-svg', { workoutCount: workouts }), 'image')}
      </div>,
    ];
  }
}
