/*
 * Builds a made-up member from the answers, has the library scored for it and lists the result.
 * Answers and weights are state that the form edits; the button runs updateChoice, which turns
 * them into the scorer's input and keeps what it returns. The list therefore stays as it was while
 * answers or weights change, until the button is pressed again.
 */
import { Component, h, State } from '@stencil/core';
import { getAllCollections, getWorkoutLibraryItems } from '../../../../global/catalogue/selectors';
import {
  type OnboardingAnswers,
  RECOMMENDATION_WEIGHTS,
  type RecommendationWeights,
  type RecommendedWorkout,
  recommendWorkouts,
} from '../../../../global/recommendations/recommend-workouts';
import { SIDED_INJURY_AREA_KEYS, WORKOUT_INTEREST_KEYS } from '../../../../global/recommendations/vocabulary';
import { FormSection, TextField } from '../../../shared/inputs/form/form';
import { renderToolPage } from '../tool-page';
import { type Answer, AnswerField, type OnboardingChoices, renderOnboardingChoices } from './tester-fields';

/**
 * Derived from the selector's return type, so it follows any change to the items.
 */
type LibraryWorkout = Awaited<ReturnType<typeof getWorkoutLibraryItems>>[number];

interface WorkoutAnswers extends OnboardingChoices {
  activityLevel: Answer;
  /** As it was typed. */
  birthYear: string;
  /**
   * Null can be among the entries, since the list questions offer it as a choice.
   */
  injuryArea: Answer[];
  workoutInterest: Answer[];
}

/** Ranks the workout library for made-up answers and weights, and shows where each workout's points come from. */
@Component({
  tag: 'kv-test-recommended-workouts-page',
  styleUrls: ['../../../shared/inputs/form/form.css', 'testers.css'],
})
export class KvTestRecommendedWorkoutsPage {
  @State() answers: WorkoutAnswers = {
    onboardingChoice: null,
    onboardingChoiceSecondary: null,
    activityLevel: null,
    birthYear: '1987',
    injuryArea: [],
    workoutInterest: [],
  };

  /**
   * Starts as the shared constant itself, so the sliders must replace the object; writing into it
   * would change the defaults for other users of the constant.
   */
  @State() weights = RECOMMENDATION_WEIGHTS;

  /**
   * Undefined until the first run ends, which keeps the result section off the page.
   */
  @State() recommended?: RecommendedWorkout<LibraryWorkout>[];

  private answer = (change: Partial<WorkoutAnswers>) => {
    this.answers = { ...this.answers, ...change };
  };

  private updateChoice = async () => {
    // The onboarding choices are split off for account and the rest becomes the profile. From the
    // starting answers, the profile has activityLevel null, two empty lists and birthYear 1987 as
    // a number. An emptied year becomes 0.
    const { onboardingChoice, onboardingChoiceSecondary, birthYear, ...profile } = this.answers;
    // The nulls in the lists go along: old accounts hold some, and the scorer has to bear them.
    const member = {
      profile: { ...profile, birthYear: Number(birthYear) },
      account: { onboardingChoice, onboardingChoiceSecondary },
    } as OnboardingAnswers;
    // The spread gives the scorer an array of its own, so reordering it would not touch the one
    // that the selector returned.
    const workouts = [...(await getWorkoutLibraryItems())];
    // The weights are read after the library has arrived, so a slider moved during that wait still
    // counts, while the answers were taken before it.
    this.recommended = await recommendWorkouts(member, workouts, getAllCollections(), [], this.weights);
  };

  /**
   * A weight runs from -10 to 10 in whole steps, so it can be zero or negative. The ionInput event
   * fires while the knob is dragged, which lets the label keep up with it.
   */
  private renderWeightSlider(source: keyof RecommendationWeights) {
    return (
      <ion-item class="kv-tester-weight">
        <ion-label>Weight: {this.weights[source]}</ion-label>
        <ion-range
          aria-label={`Weight of ${source}`}
          min={-10}
          max={10}
          step={1}
          ticks
          snaps
          value={this.weights[source]}
          onIonInput={({ detail }) => {
            this.weights = { ...this.weights, [source]: detail.value };
          }}
        >
          <small slot="start">-10</small>
          <small slot="end">10</small>
        </ion-range>
      </ion-item>
    );
  }

  /**
   * Puts a question next to the weight of the same source, so that both can be tried together.
   */
  private renderSource(source: keyof RecommendationWeights, questions: unknown) {
    return (
      <FormSection>
        {questions}
        {this.renderWeightSlider(source)}
      </FormSection>
    );
  }

  /**
   * The two fields allowed here are keys of the answers and of the weights alike, so one name
   * serves the question and its slider. Null is offered last, not first as in the activity level
   * question.
   */
  private renderListQuestion(label: string, field: 'injuryArea' | 'workoutInterest', choices: string[]) {
    return this.renderSource(
      field,
      <AnswerField
        label={label}
        choices={[[...choices, null]]}
        value={this.answers[field]}
        onChange={(value) => this.answer({ [field]: value })}
      />,
    );
  }

  /**
   * Map's third argument gives the length: of three workouts, the one at index 2 is the last item.
   * The slug as key lets a row be matched when a new run changes the order.
   */
  private renderItem = (workout: RecommendedWorkout<LibraryWorkout>, index: number, all: unknown[]) => (
    <kv-workout-item
      key={workout.slug}
      href={`/collections/workout-library/${workout.slug}`}
      workout={workout}
      lastItem={index === all.length - 1}
    />
  );

  render() {
    // Two sources are named differently from their answers: memberGoal goes with the onboarding
    // choices and age with the birth year. The source recentWorkouts has a weight but no question,
    // just a label. Results appear in the order in which the scorer returned them.
    const { answers } = this;
    return renderToolPage('Test Recommendation', [
      this.renderSource('memberGoal', renderOnboardingChoices(answers, this.answer)),
      this.renderSource(
        'activityLevel',
        <AnswerField<Answer>
          label="Activity Level"
          choices={[[null, 'beginner', 'intermediate', 'advanced', 'getting-started']]}
          value={answers.activityLevel}
          onChange={(activityLevel) => this.answer({ activityLevel })}
        />,
      ),
      this.renderSource(
        'age',
        <TextField
          label="Birth Year"
          inputmode="numeric"
          value={answers.birthYear}
          onInput={(birthYear) => this.answer({ birthYear })}
        />,
      ),
      this.renderListQuestion('Injuries or Pain Areas', 'injuryArea', SIDED_INJURY_AREA_KEYS),
      this.renderListQuestion('Workout Interest', 'workoutInterest', WORKOUT_INTEREST_KEYS),
      this.renderSource(
        'recentWorkouts',
        <ion-item>
          <ion-label>New Workout</ion-label>
        </ion-item>,
      ),
      <ion-button expand="block" fill="outline" onClick={this.updateChoice}>
        Get Recommendations
      </ion-button>,
      this.recommended && <FormSection>{this.recommended.map(this.renderItem)}</FormSection>,
    ]);
  }
}
