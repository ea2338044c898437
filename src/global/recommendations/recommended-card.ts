/*
 * Decides which card a member sees on the home feed and builds its texts, image and tap handlers.
 * `getRecommendedCardOptions` goes from the member's explicit choice to their answers and then to
 * their plan goal, looks up the matching collection by slug and hands it to one of the small
 * builders. The builders pass a missing collection on as `undefined`, so content that isn't there
 * gives no card instead of a broken one. `getSuggestedCardOptions` runs the same decision on a
 * reduced member and falls back to a plan.
 */
import type { ContentCollection } from '../../packages/kv-api';
import { today } from '../clock/clock';
import { goTo } from '../routing/go-to';
import { translate } from '../translations/translate';
import { CUSTOM_WORKOUT_IMAGE, contentImageUrl } from '../workouts/images';
import { isMemberWorkout } from '../workouts/member-workouts';
import { monthChallengeSlug, workoutRoute } from '../workouts/slugs';

/** What the large card near the top of the home feed shows, and where it leads. */
export interface RecommendedCardOptions {
  backgroundImageURL?: string;
  title?: string;
  subtitle?: string;
  /** What a screen reader says of the card. */
  description?: string;
  /** Offers to show something else here. */
  showEllipsis?: boolean;
  onCardClick?: () => void;
  /**
   * Set only on the workout of the day, and there only when `isMemberWorkout` holds.
   */
  flagText?: string;
  bottomButtonText?: string;
  bottomButtonColor?: string;
  bottomButtonIcon?: string;
  /** The tap goes on to the card unless this stops it. */
  onBottomButtonClick?: (tap: Event) => void;
}

type Answer = string | null | undefined;
/**
 * `undefined` means that there is no card to show, which callers have to expect.
 */
type Card = RecommendedCardOptions | undefined;

/** What of a member's record decides what the card shows. */
export interface CardMember {
  recommendedGoal: Answer;
  recommendedLevel: Answer;
  account: {
    onboardingChoice?: Answer;
    onboardingChoiceSecondary?: Answer;
    /**
     * `my-plan`, `daily-workouts` and `pinned-collection` decide the card by themselves; with any
     * other value the answers decide.
     */
    homeDisplayCardChoice?: Answer;
    /**
     * The slug of a collection, read only while the choice above is `pinned-collection`.
     */
    pinnedCollection?: Answer;
  };
}

export const QUESTIONNAIRE_ROUTE = '/recommendation/primary';

/**
 * Choices that lead straight to one collection. Those that depend on the level, the sport or the
 * day are handled in `getRecommendedCardOptions` before this is read.
 */
const COLLECTION_BY_CHOICE: Record<string, string> = {
  'access-kids': 'kids-workouts',
  'increase-flexibility': 'flexibility-challenge',
  'physical-therapy': 'msk',
  'pregnancy-workouts': 'pre-and-post-pregnancy-workouts',
};

const COLLECTION_BY_SPORT: Record<string, string> = { running: 'runners-series', cycling: 'cycle-series' };

/** The card that the member chose, else the one that suits their answers. Nothing when the content lacks it. */
export function getRecommendedCardOptions(
  collections: ContentCollection[],
  { recommendedGoal: goal, recommendedLevel: level, account }: CardMember,
): Card {
  const { onboardingChoice, onboardingChoiceSecondary, homeDisplayCardChoice, pinnedCollection } = account;
  const find = (slug: Answer) => collections.find((collection) => collection.slug === slug);
  const collectionCard = (slug: Answer) => collectionCardOptions(find(slug));
  // Plans are found by goal and level together: `stronger` and `advanced` give the slug
  // `stronger-advanced`. A goal without a plan, such as `custom`, finds nothing and gives no card.
  const planCard = (planGoal: Answer, buttonText = translate('RECOMMENDED')) =>
    planCardOptions(find(`${planGoal}-${planCardLevel(level)}`), planGoal, buttonText);
  // `getMonth` counts from zero, so `monthChallengeSlug` receives 4 in May.
  const todaysCard = () => workoutOfTheDayCardOptions(find(monthChallengeSlug(today().getMonth())));

  // The member's own choice has to come before the answers. Each of these three returns even when
  // its content is missing, so a pinned collection that was removed gives no card and not another
  // one.
  if (homeDisplayCardChoice === 'my-plan') return planCard(goal, translate('MY_PLAN'));
  if (homeDisplayCardChoice === 'daily-workouts') return todaysCard();
  if (homeDisplayCardChoice === 'pinned-collection') return collectionCard(pinnedCollection);

  if (onboardingChoice === 'daily-workouts') return todaysCard();
  if (onboardingChoice === 'build-muscle') return planCard('stronger');
  if (onboardingChoice === 'lose-weight') {
    // Those who are just getting started get a collection, because `planCardLevel` would otherwise
    // put them on the beginner's plan.
    return level === 'getting-started' ? collectionCard('absolute-beginners') : planCard('leaner');
  }
  if (onboardingChoice === 'sports-performance') {
    // A sport without a collection of its own, or none at all, leads to `sports-conditioning`.
    return collectionCard(COLLECTION_BY_SPORT[onboardingChoiceSecondary ?? ''] ?? 'sports-conditioning');
  }
  const slug = COLLECTION_BY_CHOICE[onboardingChoice ?? ''];
  if (slug) return collectionCard(slug);
  // Reached when no answer settled the card. A plan needs both a goal and a level here; a member
  // who lacks one, or whose goal is `custom`, is invited to the questionnaire.
  return goal && level && goal !== 'custom' ? planCard(goal) : getStartedCardOptions();
}

/**
 * What the questionnaire ends with: the card that suits the answers alone, whatever the member shows on their home page or
 * has begun. It never leads back to the questions.
 */
export function getSuggestedCardOptions(
  collections: ContentCollection[],
  { recommendedGoal, recommendedLevel, account }: CardMember,
): Card {
  // Only the answers are taken over. Passing the whole account would let a pinned card win over
  // what was just answered.
  const { onboardingChoice, onboardingChoiceSecondary } = account;
  // With a goal other than `custom` and a level that is never empty, the last line of
  // `getRecommendedCardOptions` picks a plan and can't reach the invitation to the questionnaire.
  const member = {
    recommendedGoal: !recommendedGoal || recommendedGoal === 'custom' ? 'fitter' : recommendedGoal,
    recommendedLevel: recommendedLevel || 'beginner',
  };
  // The second attempt drops the answers too. If `access-kids` finds no collection, a member with
  // the goal `leaner` and no level gets `leaner-beginner`. Without that plan there is still no
  // card.
  const card =
    getRecommendedCardOptions(collections, { ...member, account: { onboardingChoice, onboardingChoiceSecondary } }) ??
    getRecommendedCardOptions(collections, { ...member, account: {} });
  // Changes a copy, and only where a card was found.
  return card && { ...card, showEllipsis: false };
}

/**
 * Plans know three levels; `getting-started`, an unknown level and none at all count as
 * `beginner`.
 */
const planCardLevel = (level: Answer) => (level === 'advanced' || level === 'intermediate' ? level : 'beginner');

/**
 * The image depends on the goal alone, so all levels of a plan share it, while name and route come
 * from the plan that was found.
 */
const planCardOptions = (plan: ContentCollection | undefined, goal: Answer, bottomButtonText: string): Card =>
  plan && {
    backgroundImageURL: `/assets/img/plan-${goal}.jpg`,
    title: plan.name,
    description: plan.description,
    showEllipsis: true,
    onCardClick: () => goTo(`/plans/${plan.slug}/select`),
    bottomButtonText,
    bottomButtonColor: 'secondary',
  };

const collectionCardOptions = (collection?: ContentCollection): Card =>
  collection && {
    backgroundImageURL: contentImageUrl(collection.slug, 'collections'),
    title: collection.name,
    description: collection.description,
    showEllipsis: true,
    onCardClick: () => goTo(`/collections/${collection.slug}`),
    bottomButtonText: translate('COLLECTION'),
    bottomButtonColor: 'secondary',
    bottomButtonIcon: 'arrow-forward',
  };

function workoutOfTheDayCardOptions(challenge?: ContentCollection): Card {
  // Days count from 1 and the list from 0: on the 2nd the entry at index 1 is due. The list may be
  // shorter than the month or have gaps, and such a day has no card.
  const workout = challenge?.collection?.[today().getDate() - 1];
  if (!challenge || !workout) return undefined;
  return {
    backgroundImageURL: contentImageUrl(workout.slug, workout.dataType),
    title: translate('WORKOUT_OF_THE_DAY'),
    subtitle: workout.name,
    description: challenge.description,
    showEllipsis: true,
    // Keeps the workout that the card was built with, so a tap after midnight still opens the one
    // that is shown.
    onCardClick: () => goTo(workoutRoute(challenge.slug, workout.slug)),
    flagText: isMemberWorkout(workout.slug) ? translate('MEMBER_WORKOUT') : undefined,
    bottomButtonText: challenge.name,
    bottomButtonIcon: 'arrow-forward',
    onBottomButtonClick(tap) {
      // The button lies within the card. Without this the tap would also reach `onCardClick`,
      // which goes to the workout instead of the challenge.
      tap.stopPropagation();
      goTo(`/collections/${challenge.slug}`);
    },
  };
}

/** Invites the member to the questionnaire. */
export const getStartedCardOptions = (): RecommendedCardOptions => ({
  backgroundImageURL: CUSTOM_WORKOUT_IMAGE,
  title: translate('GIVE_RECOMMENDED_PLAN'),
  onCardClick: () => goTo(QUESTIONNAIRE_ROUTE),
  bottomButtonText: translate('LETS_GET_STARTED'),
  bottomButtonColor: 'secondary',
  bottomButtonIcon: 'arrow-forward',
});
