/*
 * Closes an assessment with an optional message, recommended workouts and an optional button. The
 * close icon, the button and a tap on a workout card all end in the same `close`, which acts on
 * the modal around this element.
 */
import { Component, Element, h, Prop } from '@stencil/core';
import { sanitizeHtml } from '../../../../global/html/sanitize';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { renderIconButton } from '../../page-frames/back-header/back-header';
import { PicturePage } from '../../page-frames/picture-page/picture-page';

/** What a member can do with the results of an assessment. */
@Component({ tag: 'kv-modal-end-assessment', styleUrl: 'kv-modal-end-assessment.css' })
export class KvModalEndAssessment {
  @Element() host!: HTMLElement;

  /** The picture behind the heading. */
  @Prop() backgroundImage?: string;

  /** Markup. */
  @Prop() message?: string;

  /** Without a text there is no button. */
  @Prop() primaryCTAText?: string;

  /**
   * An arrow function, because it is passed on as a handler and still needs `this.host`.
   */
  private close = () => closeModal(this.host);

  /** The row's own arrows only scroll it. */
  private closeForWorkout = (tap: MouseEvent) => {
    // The tap may land on anything inside a card, such as its picture, so the search climbs from
    // there. Outside a card it finds null and the modal stays open.
    if ((tap.target as Element).closest('kv-workout-card')) void this.close();
  };

  render() {
    // The message is set as `innerHTML`, so it passes through `sanitizeHtml` first. The footer is
    // drawn even without a button, and takes the class `footer-only` when there is no picture.
    const { backgroundImage, message, primaryCTAText } = this;
    return [
      <PicturePage
        title={translate('WHATS_NEXT')}
        image={backgroundImage}
        showDonut={false}
        startButton={renderIconButton('close', translate('CLOSE'), this.close)}
      >
        {message && <div class="message" innerHTML={sanitizeHtml(message)} />}
        <kv-recommended-workouts onClick={this.closeForWorkout} />
      </PicturePage>,
      <ion-footer class={{ 'footer-cta': true, 'footer-only': !backgroundImage }}>
        {primaryCTAText && (
          <ion-button id="select-workout-button" color="assessment" onClick={this.close}>
            {primaryCTAText}
          </ion-button>
        )}
      </ion-footer>,
    ];
  }
}
