/*
 * Shows one plan either as an offer to begin it or as the progress of the active plan, depending
 * on whether its slug equals the active slug in the store. The plan comes from a single read that
 * a content refresh repeats, the ticked workouts from a live subscription. Both land in state, and
 * the progress getter derives the counts and the next workout from them at each access. The
 * buttons change the store or the stored completions, and the page follows through what it
 * subscribes to.
 */
import { Component, Element, h, Listen, Prop, State } from '@stencil/core';
import { updateUserPlanSlug } from '../../../actions/plans';
import { signInFirst } from '../../../actions/sign-in-first';
import { isSignInKnown } from '../../../global/auth/sign-in-known';
import { PageReads } from '../../../global/pages/page-reads';
import { loadPlan } from '../../../global/plans/plan';
import { getPlanLevels } from '../../../global/plans/plan-goals';
import { type PlanProgress, planProgress } from '../../../global/plans/plan-progress';
import { firstDashPart, secondDashPart } from '../../../global/plans/plan-slugs';
import { currentAddress } from '../../../global/routing/history-entries';
import { planGoalLabel } from '../../../global/translations/labels';
import { translate } from '../../../global/translations/translate';
import { confirmAction } from '../../../global/ui/alert';
import { prefersReducedMotion } from '../../../global/ui/reduced-motion';
import {
  type CollectionWorkoutCompletion,
  resetCollectionCompletions,
  subscribeCollectionCompletions,
} from '../../../global/workout-logs/collection-completions';
import type { ContentPlan } from '../../../packages/kv-api';
import type { PlansState } from '../../../reducers/plans';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { workoutsThisWeek } from '../../../stores/recent-workout-logs';
import { renderBackButton } from '../../shared/page-frames/back-header/back-header';
import { renderMenuButton } from '../../shared/page-frames/menu-header/menu-header';
import { renderUnknownPlan } from '../../shared/plans/unknown-plan';
import { renderPlanRows } from './plan-rows';

/**
 * These go only into the length text of the offer; the total in the progress text comes from the
 * plan's own workouts.
 */
const WEEKS = 6;
const SESSIONS = 18;

/**
 * Each call of scrollToNext starts this wait again, so two calls 100 ms apart end in one scroll.
 */
const SCROLL_DELAY_MS = 300;
const SCROLL_MS = 500;

/** A plan: what it is for and how to begin it, and once it is the member's, how far they have come. */
@Component({ tag: 'kv-plans-plan-select-page', styleUrl: 'kv-plans-plan-select-page.css' })
export class KvPlansPlanSelectPage {
  @Element() el!: HTMLElement;

  /** The plan's slug. */
  @Prop() collectionSlug = '';

  /** Where the back button leads when the page was opened by its address; without it, to the levels of the goal. */
  @Prop() defaultBackHref?: string;

  /** Begins the plan as soon as it has loaded. */
  @Prop() selectPlanOnLoad = false;

  @State() plans!: PlansState;
  /**
   * Stays false until the sign-in is known, so a member whose sign-in is still pending is not
   * taken for a visitor.
   */
  @State() isVisitor = false;
  @State() isRecommended = false;
  @State() plan?: ContentPlan;
  @State() isUnknown = false;
  @State() completions: CollectionWorkoutCompletion[] = [];
  @State() justBegun = false;

  updateUserPlanSlug!: Dispatched<typeof updateUserPlanSlug>;

  private reads = new PageReads(this);
  private releaseStore?: () => void;
  private scrollTimer?: ReturnType<typeof setTimeout>;

  connectedCallback() {
    // Has to come before load, whose callback may call updateUserPlanSlug.
    appStore.mapDispatchToProps(this, { updateUserPlanSlug });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, plans, user }) => ({
      plans,
      isVisitor: isSignInKnown(auth) && !auth.isAuthenticated,
      isRecommended: this.collectionSlug === `${user.recommendedGoal}-${user.recommendedLevel}`,
    }));
    this.load();
    this.reads.forMember(() =>
      this.reads.live<CollectionWorkoutCompletion[]>(
        'completions',
        (report, failed) => subscribeCollectionCompletions(this.collectionSlug, report, failed),
        (completions) => {
          // Read before the completions are replaced: progress is a getter, and afterwards it
          // would already give the new index. A move from 2 to 3 scrolls the page, while an update
          // that leaves it at 2 does not pull the member away from where they are.
          const { nextIndex } = this.progress;
          this.completions = completions;
          if (this.progress.nextIndex !== nextIndex) this.scrollToNext();
        },
      ),
    );
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
    // A scroll still waiting would otherwise run on a page that is gone.
    clearTimeout(this.scrollTimer);
  }

  /**
   * Runs when the page connects and again at each content refresh, so its callback must cope with
   * a plan that is already on show.
   */
  @Listen('kvApiDataRefresh', { target: 'window' })
  load() {
    void this.reads.once(
      'plan',
      () => loadPlan(this.collectionSlug),
      (plan) => {
        // Taken before the assignment below, which would make it false for every plan found. It
        // keeps a refresh from beginning the plan or scrolling again. After an answer without a
        // plan, the next one found still counts as the first.
        const isFirst = !this.plan;
        this.plan = plan;
        this.isUnknown = !plan;
        if (!plan) return;
        if (isFirst && this.selectPlanOnLoad) this.updateUserPlanSlug(plan.slug);
        if (isFirst) this.scrollToNext();
      },
    );
  }

  /** Before the first workout, what the trainer says stays in sight. */
  @Listen('ionViewWillEnter')
  scrollToNext() {
    clearTimeout(this.scrollTimer);
    this.scrollTimer = setTimeout(() => {
      // The `next` class is set by renderPlanRows. When the first row is next, or none is, nothing
      // matches and the page scrolls to 0. The query waits for the timer so that the rows of a new
      // state can be rendered first.
      const row = this.el.querySelector<HTMLElement>('li.next:not(:first-child)');
      void this.el
        .querySelector('ion-content')
        ?.scrollToPoint(0, row?.offsetTop ?? 0, prefersReducedMotion() ? 0 : SCROLL_MS);
    }, SCROLL_DELAY_MS);
  }

  private get isActive() {
    return this.collectionSlug === this.plans.activePlanSlug;
  }

  /**
   * Worked out anew at each access; until the plan has come it stands on an empty list of
   * workouts.
   */
  private get progress(): PlanProgress {
    return planProgress(this.plan?.workouts ?? [], this.completions);
  }

  /**
   * Does nothing more if the sign-in is not completed. The flag is set before the store changes,
   * so the progress panel has its `just-begun` class from its first rendering.
   */
  private begin = async () => {
    if (!(await signInFirst(translate('SIGN_IN'), currentAddress()))) return;
    this.justBegun = true;
    this.updateUserPlanSlug(this.collectionSlug);
  };

  /** What is lost of an unfinished plan has to be ticked again by hand. */
  private startOver = async () => {
    const question = {
      header: translate('RESET_PLAN'),
      message: translate('RESET_PLAN_DESC'),
      confirm: translate('RESET_PLAN'),
      isDestructive: true,
    };
    // A finished plan is reset without the question, since `||` stops at the first true value. The
    // completions are not emptied here; the new ones come through the subscription.
    if (this.progress.isFinished || (await confirmAction(question))) {
      await resetCollectionCompletions(this.collectionSlug);
    }
  };

  /**
   * A visitor gets the offer, and so does a member whose loaded active plan is another one. The
   * two panels carry different keys, so that switching replaces the element instead of patching
   * the old one.
   */
  private renderPanel({ completedCount, done }: PlanProgress) {
    // Until the member's document has come, the plan is most likely theirs: the tab leads here.
    if (this.isActive || !(this.plans.activePlanLoaded || this.isVisitor)) {
      return (
        <div key="progress" class={{ panel: true, 'just-begun': this.justBegun }}>
          <p>{this.plan && translate('WORKOUTS_COMPLETED', { completed: completedCount, total: done.length })}</p>
          <kv-weekly-goal label={translate('WEEKLY_GOAL')} completed={workoutsThisWeek()} />
        </div>
      );
    }
    const length = { weeks: translate('SMART_WEEK', WEEKS), sessions: translate('SMART_SESSION', SESSIONS) };
    return (
      <div key="offer" class="panel">
        <p>{translate('PLAN_LENGTH', length)}</p>
        <ion-button disabled={!this.plan} onClick={this.begin}>
          {translate('BEGIN_PLAN')}
        </ion-button>
      </div>
    );
  }

  /**
   * Gives heading and text, in that order. Being active is asked first, so a finished plan that is
   * not the active one still shows its description.
   */
  private trainerWords({ description }: ContentPlan, isFinished: boolean) {
    if (!this.isActive) return [translate('WHOS_IT_FOR'), description];
    if (isFinished) return [translate('GREAT_WORK'), translate('CONGRATS_PLAN')];
    return [translate('HOW_DO_PLANS_WORK'), translate('HOW_PLANS_WORK')];
  }

  /**
   * A finished active plan shows these buttons both above and below the rows; the key tells the
   * two siblings apart.
   */
  private renderButtons = (key: string) => (
    <div class="buttons" key={key}>
      <ion-button fill="outline" onClick={this.startOver}>
        <ion-icon slot="start" name="repeat" aria-hidden="true" />
        {translate('RESET_PLAN')}
      </ion-button>
      <ion-button fill="outline" href="/goals">
        {translate('EXPLORE_OTHER_PLANS')}
      </ion-button>
    </div>
  );

  /**
   * The order of the cases matters: an unknown plan comes first, then a failure or the loading
   * items while there is no plan. Once the plan is there, a failure no longer hides it and appears
   * above the rows, for the active plan only.
   */
  private renderPlan(progress: PlanProgress) {
    const { plan, isActive } = this;
    if (this.isUnknown) return renderUnknownPlan();
    const failure = this.reads.hasFailed() && <kv-load-failed onRetry={this.reads.retry} />;
    if (!plan) return failure || <kv-loading-items image="circle" />;
    const [heading, words] = this.trainerWords(plan, progress.isFinished);
    return [
      plan.trainerImage && (
        <div class="trainer" key="trainer">
          <img src={plan.trainerImage} alt="" width="56" height="56" />
          <div>
            <h3>{heading}</h3>
            <p>{words}</p>
          </div>
        </div>
      ),
      isActive && failure,
      progress.isFinished && this.renderButtons('finished'),
      renderPlanRows(plan, isActive ? progress : undefined),
      isActive && this.renderButtons('end'),
    ];
  }

  render() {
    const { progress, isActive } = this;
    const goal = firstDashPart(this.collectionSlug) ?? undefined;
    // Without a matching level this is undefined, and the line under the title is left out.
    const level = getPlanLevels()[secondDashPart(this.collectionSlug) ?? ''];
    // The panel already shows while the plan loads and goes when the plan is unknown or its read
    // has failed. A plan that has come keeps it, even if a later read fails.
    return [
      <kv-plan-header goalSlug={goal} label={planGoalLabel(goal)} namesPage>
        <ion-toolbar slot="toolbar">
          <ion-buttons slot="start">
            {isActive ? renderMenuButton() : renderBackButton(this.defaultBackHref ?? `/goals/${goal}`)}
          </ion-buttons>
          {this.plan && !isActive && this.isRecommended && (
            <span slot="end" class="kv-recommended-flag">
              {translate('RECOMMENDED')}
            </span>
          )}
        </ion-toolbar>
        {level && <p class="level">{level}</p>}
        {(this.plan || !(this.isUnknown || this.reads.hasFailed('plan'))) && (
          <div class="panel">{this.renderPanel(progress)}</div>
        )}
      </kv-plan-header>,
      <ion-content>
        <div class="plan">{this.renderPlan(progress)}</div>
      </ion-content>,
    ];
  }
}
