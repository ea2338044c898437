import { Component, Element, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';

/** What a member can do with the results of an assessment. */
@Component({ tag: 'kv-modal-end-assessment', styleUrl: 'kv-modal-end-assessment.css' })
export class KvModalEndAssessment {
  @Element() host!: HTMLElement;

  /** The picture behind the heading. */
  @Prop() backgroundImage?: string;

  render() {
    return [
      <ion-content>
        <kv-scroll-away-content headerBackground={this.backgroundImage} showDonut={false}>
          <h1>{translate('WHATS_NEXT')}</h1>
        </kv-scroll-away-content>
        <section>
          <h2>{translate('EVALUATE_YOUR_PROGRESS')}</h2>
          <p>{translate('EVALUATE_YOUR_PROGRESS_DESC')}</p>
          <h2>{translate('BOOST_YOUR_RESULTS')}</h2>
          <p>{translate('BOOST_YOUR_RESULTS_DESC')}</p>
          <h2>{translate('RECOMMENDED_FOR_YOU')}</h2>
          <p>{translate('RECOMMENDED_FOR_YOU_DESC')}</p>
        </section>
      </ion-content>,
      <ion-footer class="footer-cta">
        <ion-button id="select-workout-button" color="assessment" onClick={() => closeModal(this.host)}>
          {translate('OK_GOT_IT')}
        </ion-button>
      </ion-footer>,
    ];
  }
}
