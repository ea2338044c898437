/*
 * Lists the plan goals as links and flags the one selected and the one recommended. Both flags
 * come from the store, which this page reads but doesn't write: a tap merely opens the goal's own
 * address.
 */
import { Component, h, State } from '@stencil/core';
import { getPlanGoals } from '../../../global/plans/plan-goals';
import { planGoalLabel } from '../../../global/translations/labels';
import { translate } from '../../../global/translations/translate';
import { appStore } from '../../../stores/app-store';
import { renderMenuButton } from '../../shared/page-frames/menu-header/menu-header';

/** The first step to a plan: its goal. */
@Component({ tag: 'kv-plans-goal-select-page', styleUrl: 'kv-plans-goal-select-page.css' })
export class KvPlansGoalSelectPage {
  /**
   * Null matches no goal, so nothing is flagged until the store names one.
   */
  @State() selectedGoal: string | null = null;
  @State() recommendedGoal: string | null = null;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ plans, user }) => ({
      selectedGoal: plans.selectedGoal,
      recommendedGoal: user.recommendedGoal,
    }));
  }

  disconnectedCallback() {
    // Ends the store's updates to an element that is no longer on the page.
    this.releaseStore?.();
  }

  /**
   * The goal's key serves as list key, as end of the address and for both comparisons, so it has
   * to be spelled as the store spells it. One goal can carry both flags at once.
   */
  private renderGoal(goal: string, motto: string) {
    const selected = goal === this.selectedGoal ? translate('SELECTED') : undefined;
    return (
      <a key={goal} href={`/goals/${goal}`}>
        <kv-plan-header goalSlug={goal} label={planGoalLabel(goal)} selected={selected}>
          <p>{motto}</p>
        </kv-plan-header>
        {goal === this.recommendedGoal && (
          <span class="kv-recommended-flag absolute-flag">{translate('RECOMMENDED')}</span>
        )}
      </a>
    );
  }

  /**
   * The goals stand in the order in which getPlanGoals lists them; a recommendation doesn't move
   * one to the top.
   */
  render() {
    return [
      <ion-header>
        <ion-toolbar>
          <ion-buttons slot="start">{renderMenuButton()}</ion-buttons>
          <ion-title>
            <kv-logo color="var(--kv-text)" />
            <span class="wide">{translate('CHOOSE_PLAN')}</span>
          </ion-title>
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        <div class="goals">
          {Object.entries(getPlanGoals()).map(([goal, { motto }]) => this.renderGoal(goal, motto))}
        </div>
      </ion-content>,
    ];
  }
}
