/*
 * Draws the tab bar and the content of each tab. Two tabs name the component they show, while the
 * plan and my-kavora tabs hold a router outlet for the routes below them. The plan button's
 * address is worked out from the active plan's slug, which the store writes into state, so a
 * change of plan renders the bar with a new address. The store subscription lives exactly as long
 * as the element is in the document.
 */
import { Component, h, State } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { platform } from '../../../global/environment/environment';
import { planRoute } from '../../../global/plans/plan-slugs';
import { translate } from '../../../global/translations/translate';
import { appStore } from '../../../stores/app-store';

/**
 * The member's four home screens with their tab bar. The route table names the tabs and what they show.
 * Each button has an address: without one the UI kit would write the history by itself.
 */
@Component({ tag: 'kv-tabs', styleUrl: 'kv-tabs.css' })
export class KvTabs {
  /**
   * Null as long as the store has given no slug; it is handed to `planRoute` unchanged.
   */
  @State() activePlanSlug: string | null = null;

  private releaseStore?: () => void;

  /**
   * Stencil runs this each time the element is attached, unlike `componentWillLoad`, which runs
   * once. Subscribing here therefore restores the link to the store after the element has been
   * moved.
   */
  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ plans }) => ({ activePlanSlug: plans.activePlanSlug }));
  }

  /**
   * Must undo what `connectedCallback` did, or a detached element would go on receiving store
   * changes and each new attachment would add another subscription.
   */
  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    return (
      <ion-tabs>
        <ion-tab tab="workouts-tab" component="kv-home-page" />
        <ion-tab tab="plans-tab">
          <ion-router-outlet />
        </ion-tab>
        <ion-tab tab="custom-tab" component="kv-custom-page" />
        <ion-tab tab="my-kavora-tab">
          <ion-router-outlet />
        </ion-tab>

        <ion-tab-bar slot="bottom" class={{ 'android-tab-bar': platform === 'android' }}>
          <ion-tab-button tab="workouts-tab" href="/">
            <ion-icon src="/assets/icons/workouts.svg" aria-hidden="true" />
            <ion-label>{translate('WORKOUTS')}</ion-label>
          </ion-tab-button>
          <ion-tab-button tab="plans-tab" href={planRoute(this.activePlanSlug)}>
            <ion-icon src="/assets/icons/plan.svg" aria-hidden="true" />
            <ion-label>{translate('MY_PLAN')}</ion-label>
          </ion-tab-button>
          <ion-tab-button tab="custom-tab" href="/custom">
            <ion-icon name="star-outline" aria-hidden="true" />
            <ion-label>{translate('CUSTOM')}</ion-label>
          </ion-tab-button>
          <ion-tab-button tab="my-kavora-tab" href="/my-kavora" onClick={() => trackEvent('tapped_my_kavora_tab')}>
            <ion-icon src="/assets/icons/my-kavora.svg" aria-hidden="true" />
            <ion-label>{translate('MY_KAVORA')}</ion-label>
          </ion-tab-button>
        </ion-tab-bar>
      </ion-tabs>
    );
  }
}
