/*
 * Explains the use of the camera in translated text and ends with a sample of a saved record. The
 * sample is made up on the spot from fixed figures and the current time, so nothing of the
 * member's is read. Its picture is that of the beginner assessment.
 */
import { Component, Element, h } from '@stencil/core';
import { now } from '../../../../global/clock/clock';
import { formatDate } from '../../../../global/translations/dates';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { contentImageUrl } from '../../../../global/workouts/images';
import { renderIconButton } from '../../page-frames/back-header/back-header';

/**
 * The caller passes a label already translated for the same number, so that the wording can follow
 * the count.
 */
const renderFigure = (figure: number, label: string) => (
  <div>
    <strong>{figure}</strong> <small>{label}</small>
  </div>
);

/** Why an assessment needs the camera, and what is kept of it. */
@Component({ tag: 'kv-data-privacy', styleUrl: 'kv-data-privacy.css' })
export class KvDataPrivacy {
  /**
   * Handed to `closeModal` to say which modal the close button belongs to.
   */
  @Element() host!: HTMLElement;

  /**
   * Kept in a field rather than made in `render`, so the time shown does not move when the page is
   * drawn again. The figures appear as 27 calories, then 3 minutes.
   */
  private exampleLog = { timestampMillis: now(), minutesCompleted: 3, calories: 27 };

  render() {
    const { timestampMillis, minutesCompleted, calories } = this.exampleLog;
    // The `fixed` slot keeps the close button in place while the article scrolls beneath it.
    return (
      <ion-content>
        <ion-buttons slot="fixed">
          {renderIconButton('close', translate('CLOSE'), () => closeModal(this.host))}
        </ion-buttons>
        <article>
          <header>
            <ion-icon name="shield-checkmark" aria-hidden="true" />
            <h1>{translate('DATA_PRIVACY')}</h1>
          </header>
          <p>{translate('DATA_PRIVACY_DESC')}</p>
          <h2>{translate('WHY_VIDEO_ACCESS')}</h2>
          <p>{translate('WHY_VIDEO_ACCESS_DESC')}</p>
          <h2>{translate('WHAT_DATA_SAVED')}</h2>
          <p>{translate('WHAT_DATA_SAVED_DESC')}</p>
          <h2>{translate('EXAMPLE_DATA_SAVED')}</h2>
          <div class="example">
            <img src={contentImageUrl('beginner-fitness-assessment', 'assessments')} alt="" />
            <div class="what">
              <strong>{translate('FITNESS_ASSESSMENT')}</strong>
              <small>{formatDate(timestampMillis, 'MMM do - h:mm a')}</small>
            </div>
            {renderFigure(calories, translate('CALORIE', calories))}
            {renderFigure(minutesCompleted, translate('MINUTE', minutesCompleted))}
          </div>
        </article>
      </ion-content>
    );
  }
}
