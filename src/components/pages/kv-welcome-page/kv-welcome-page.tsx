/*
 * Shows the landing screen for visitors, with a playing workout preview, a button to sign in and
 * one to begin. Ionic's view events set one flag, which suspends the preview while another page
 * lies on top and lets it run again on return.
 */
import { Component, h, Listen, State } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { translate } from '../../../global/translations/translate';

/** What a visitor sees first: a workout that plays, and the way in. */
@Component({ tag: 'kv-welcome-page', styleUrl: 'kv-welcome-page.css' })
export class KvWelcomePage {
  @State() isCovered = false;

  /**
   * Runs once for each instance, so coming back to a page that was kept alive is not counted as
   * another view.
   */
  componentDidLoad() {
    void trackEvent('viewed_welcome_page');
  }

  @Listen('ionViewWillEnter')
  shown() {
    this.isCovered = false;
  }

  /**
   * Ionic can keep a page in the DOM beneath the next one, in which case disconnectedCallback does
   * not run. Without this event the preview's clock and video would go on unseen.
   */
  @Listen('ionViewWillLeave')
  covered() {
    this.isCovered = true;
  }

  render() {
    return (
      <ion-content>
        <div class="screen">
          <header>
            <kv-logo color="#FFF" />
            <ion-button fill="outline" href="/login">
              {translate('SIGN_IN')}
            </ion-button>
          </header>
          <main>
            <div class="stage">
              <kv-donut-element />
              <kv-workout-preview suspended={this.isCovered} />
            </div>
            <div class="pitch">
              <div class="words">
                <h1>{translate('TRAIN_ANYWHERE')}</h1>
                <p>{translate('BEST_TRAINER_APP')}</p>
              </div>
              <ion-button class="begin" href="/onboarding/profile">
                {translate('LETS_GET_STARTED')}
                <ion-icon slot="end" name="arrow-forward" aria-hidden="true" />
              </ion-button>
            </div>
          </main>
        </div>
      </ion-content>
    );
  }
}
