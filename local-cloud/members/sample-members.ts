/*
 * Describes the accounts one can sign in with on the local cloud and creates them. Each entry
 * pairs an e-mail address with a function that builds the member's state, and seedSampleMembers
 * passes these states with the shared password to seedMember, which writes account and documents.
 * What an entry leaves out gets its default there. The content catalogue is handed in at that
 * moment, because Robin's logs take names and categories from it.
 */
import { addDays } from 'date-fns';
import type { CustomWorkoutDoc } from '../../src/global/custom-workouts/custom-workout';
import type { Cloud } from '../cloud';
import { HISTORY_DAYS, type SampleCatalogue, sampleHistory } from './sample-history';
import { activeSubscription, type MemberState, seedMember } from './seed-member';

/** One password for all sample members: they exist on this machine only. */
export const SAMPLE_PASSWORD = 'kavora-demo';

/** The organisation of Robin and Olivia. */
export const SAMPLE_ORGANIZATION = 'sample-organization';

interface SampleMember {
  email: string;
  /** Who it is, as the start prints it. */
  description: string;
  /**
   * A function, so that the catalogue is there and the days are counted from the seeding, not from
   * the loading of this module.
   */
  state: (catalogue: SampleCatalogue) => MemberState;
}

/**
 * Milliseconds, as the user document stores times; a negative number reaches into the past.
 */
const inDays = (days: number) => addDays(new Date(), days).getTime();

/**
 * Made once at load and shared by several members. seedMember spreads it into a new object for
 * each, so no member changes another's.
 */
const subscribed = { currentAccountStatus: activeSubscription() };

export const SAMPLE_MEMBERS: SampleMember[] = [
  {
    email: 'fresh@kavora.example',
    description: 'has just signed up',
    // With no uid the account gets a random one, and with no subscription here it keeps the
    // default account status. Signing up 0 days ago makes the application greet a new member.
    state: () => ({
      signedUpDaysAgo: 0,
      firstName: 'Fiona',
      lastName: 'Fresh',
      userDoc: { account: { freeWorkoutLimit: 1 } },
    }),
  },
  {
    email: 'robin@kavora.example',
    description: 'trains regularly: logs, favourites, custom workouts, an organisation',
    // The sign-up lies as far back as the history reaches. The slug given to sampleHistory has to
    // equal the id of one of the custom workouts below, here -sample-robin-2, or the logs of that
    // workout would point to nothing.
    state: (catalogue) => ({
      uid: 'robin',
      signedUpDaysAgo: HISTORY_DAYS,
      firstName: 'Robin',
      lastName: 'Rivers',
      claims: { orgId: SAMPLE_ORGANIZATION },
      userDoc: {
        ...subscribed,
        account: {
          orgId: SAMPLE_ORGANIZATION,
          groups: [],
          locale: 'en',
          onboardingChoice: 'build-muscle',
          stepSource: 'apple-health',
        },
        // What was released in the last two weeks is new to Robin.
        meta: { releaseData: { previousSignInTimestamp: inDays(-14), currentSignInTimestamp: inDays(0) } },
        profile: {
          goal: 'GOAL_BUILD',
          activityLevel: 'intermediate',
          workoutInterest: ['strength', 'yoga'],
          injuryArea: ['none'],
          weeklyGoal: 3,
        },
      },
      ...sampleHistory(catalogue, SAMPLE_ORGANIZATION, { slug: '-sample-robin-2', name: 'Legs Before Lunch' }),
      favorites: ['upper-body-dumbbells', 'morning-yoga-flow', 'low-impact-cardio'],
      customWorkouts: [
        customWorkout('-sample-robin-1', 'Office Reset', 'stretching', [
          'side-stretch',
          'shoulder-shrug',
          'chest-expander',
        ]),
        customWorkout('-sample-robin-2', 'Legs Before Lunch', 'strength', [
          'forward-lunge',
          'sumo-squat',
          'glute-bridge',
          'lateral-squats',
        ]),
        customWorkout('-sample-robin-3', 'Sunday Core', 'strength', [
          'plank-pose',
          'bear-crawls',
          'standing-side-crunch',
        ]),
      ],
    }),
  },
  {
    email: 'sam@kavora.example',
    description: 'has a custom workout to share: /share/-sample-sam-1',
    // The id of the workout is part of the path in the description, so change both together. The
    // sign-up falls back to 100 days ago, the same day as the purchase in activeSubscription.
    state: () => ({
      uid: 'sam',
      firstName: 'Sam',
      lastName: 'Summers',
      userDoc: subscribed,
      customWorkouts: [
        customWorkout('-sample-sam-1', "Sam's Garden Circuit", 'cardio', [
          'running-in-place',
          'step-touch',
          'grapevine',
          'inch-worm',
        ]),
      ],
    }),
  },
  {
    email: 'staff@kavora.example',
    description: 'works here: content administration',
    // The admin right is a claim on the account, set through setCustomUserClaims; the user
    // document holds nothing of it.
    state: () => ({
      uid: 'staff',
      firstName: 'Stella',
      lastName: 'Staff',
      claims: { kavoraAdmin: true },
      userDoc: subscribed,
    }),
  },
  {
    email: 'olivia@kavora.example',
    description: "administers Robin's organisation",
    // The organisation stands in the claims and in the user document, and both have to name the
    // same one as Robin's.
    state: () => ({
      uid: 'olivia',
      firstName: 'Olivia',
      lastName: 'Owens',
      claims: { orgId: SAMPLE_ORGANIZATION, orgPermission: 'owner', orgOwner: [SAMPLE_ORGANIZATION] },
      userDoc: { ...subscribed, account: { orgId: SAMPLE_ORGANIZATION, groups: [] } },
    }),
  },
];

/** Makes the members that the README lists. */
export async function seedSampleMembers(cloud: Cloud): Promise<void> {
  // The members are made side by side, which works because each has a uid and documents of its
  // own. If one fails, the whole promise rejects while the others carry on. A second run on the
  // same accounts fails, as the e-mail addresses are taken.
  await Promise.all(
    SAMPLE_MEMBERS.map(({ email, state }) => seedMember(cloud, email, SAMPLE_PASSWORD, state(cloud.content))),
  );
}

/**
 * Both lists of exercises come from the same slugs in the same order. A stretching workout such as
 * Office Reset allows neither rest breaks nor a warm-up; the other categories allow both.
 */
function customWorkout(id: string, name: string, category: string, workout: string[]): CustomWorkoutDoc {
  return {
    id,
    name,
    category,
    workout,
    exercisesWithOptions: workout.map((slug) => ({ slug, timing: 'default' })),
    description: null,
    timingStyle: 'standard',
    deleted: false,
    allowShuffle: true,
    allowRestBreaks: category !== 'stretching',
    allowWarmup: category !== 'stretching',
  };
}
