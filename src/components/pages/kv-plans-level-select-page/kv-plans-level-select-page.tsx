/*
 * Lists the levels of one goal as links to the matching plans. The goal arrives as a slug, and
 * render looks it up among the plan goals; without an entry there, the unknown-plan view takes the
 * place of the list. The store supplies the active plan and the recommended level, which every row
 * compares with its own slug and level to decide on its badge and flag.
 */
import { Component, h, Prop, State } from '@stencil/core';
import { getPlanGoals, getPlanLevels } from '../../../global/plans/plan-goals';
import { planRoute } from '../../../global/plans/plan-slugs';
import { planGoalLabel } from '../../../global/translations/labels';
import { translate } from '../../../global/translations/translate';
import { appStore } from '../../../stores/app-store';
import { renderBackButton } from '../../shared/page-frames/back-header/back-header';
import { renderUnknownPlan } from '../../shared/plans/unknown-plan';

/** The second step to a plan: its level. */
@Component({ tag: 'kv-plans-level-select-page', styleUrl: 'kv-plans-level-select-page.css' })
export class KvPlansLevelSelectPage {
  @Prop() goalSlug = '';

  @State() activePlanSlug: string | null = null;
  @State() recommendedLevel: string | null = null;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ plans, user }) => ({
      activePlanSlug: plans.activePlanSlug,
      recommendedLevel: user.recommendedLevel,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * An arrow function in a field, because render hands it bare to map and it still needs this page
   * as `this`.
   */
  private renderLevel = ([level, name]: [string, string], index: number) => {
    // Goal and level joined by a dash, the form in which the active slug is compared: goal
    // "strength" and level "beginner" give "strength-beginner".
    const planSlug = `${this.goalSlug}-${level}`;
    const isSelected = planSlug === this.activePlanSlug;
    return (
      <ion-item key={level} lines="none" href={planRoute(planSlug)} detail={!isSelected}>
        <span slot="start" class="number kv-figure">
          {index + 1}
        </span>
        <div class="name">
          <span class="level">{name}</span>
          {isSelected && <ion-badge>{translate('SELECTED')}</ion-badge>}
          {level === this.recommendedLevel && <span class="kv-recommended-flag">{translate('RECOMMENDED')}</span>}
        </div>
      </ion-item>
    );
  };

  render() {
    // An unknown slug gives undefined, and the header then gets neither slug nor label.
    const goal = getPlanGoals()[this.goalSlug];
    return (
      <ion-content>
        <kv-plan-header goalSlug={goal && this.goalSlug} label={goal && planGoalLabel(this.goalSlug)} namesPage>
          <ion-toolbar slot="toolbar">
            <ion-buttons slot="start">{renderBackButton('/goals')}</ion-buttons>
          </ion-toolbar>
        </kv-plan-header>
        {goal ? (
          <div class="levels">
            <div>
              <h2>{goal.motto}</h2>
              <p>{goal.description}</p>
            </div>
            {Object.entries(getPlanLevels()).map(this.renderLevel)}
          </div>
        ) : (
          renderUnknownPlan()
        )}
      </ion-content>
    );
  }
}
