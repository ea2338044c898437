import { Component, h, Prop, State } from '@stencil/core';
import { DEFAULT_WEEKLY_GOAL, showWeeklyGoalPicker } from '../../../../global/goals/weekly-goal';
import { translate } from '../../../../global/translations/translate';
import { integerRange } from '../../../../global/utils/lists';
import { appStore } from '../../../../stores/app-store';

/** A circle for each workout of the member's weekly goal, ticked when it is done. */
@Component({ tag: 'kv-weekly-goal', styleUrl: 'kv-weekly-goal.css' })
export class KvWeeklyGoal {
  /** The heading of the row. */
  @Prop() label?: string;

  /** Workouts done this week. */
  @Prop() completed = 0;

  /** A tap lets the member choose another goal. */
  @Prop() editable = true;

  @State() goal = DEFAULT_WEEKLY_GOAL;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({
      goal: user.profile.weeklyGoal || DEFAULT_WEEKLY_GOAL,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    const { goal, completed } = this;
    return (
      <button type="button" disabled={!this.editable} onClick={() => showWeeklyGoalPicker(goal)}>
        <strong>{this.label}</strong>
        <span class="circles" aria-hidden="true">
          {integerRange(1, goal).map((workout) => (
            <span class={{ circle: true, done: workout <= completed }}>
              {workout <= completed && <ion-icon name="checkmark-sharp" />}
            </span>
          ))}
        </span>
        <span class="kv-visually-hidden">{translate('WORKOUTS_COMPLETED_LABEL')}</span>
        <span class="note">{translate('WORKOUTS_COMPLETED', { completed, total: goal })}</span>
      </button>
    );
  }
}
