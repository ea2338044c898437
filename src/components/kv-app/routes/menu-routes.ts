/*
 * Offers the pages around the menu and the tabs as separate groups of route records, so that each
 * group can be placed in the route table by itself. Most groups are flat lists of full paths,
 * while the tab frame nests its records, and there a child's path goes on from its parent's:
 * "/stats" below "/my-kavora" opens at "/my-kavora/stats". The plans tab has no path, so its
 * "/goals" stays "/goals". Several components serve more than one address, and fixed props then
 * supply what the path doesn't: "/custom/:workoutSlug" gives the workout page "custom" as its
 * collection.
 */
import { PLAN_SLUGS } from '../../../global/workouts/slugs';
import { type RouteRecord, route } from './route-record';

/** Beside the menu. */
export const CATALOGUE_ROUTES = [
  route('/favorites', 'kv-favorites-page'),
  route('/choose-challenge/:challengeBannerId', 'kv-choose-challenge-page'),
  route('/studio-workouts', 'kv-studio-all-page'),
  route('/studio-workouts/:collectionSlug', 'kv-studio-collection-page'),
  route('/studio-workouts/:collectionSlug/:workoutSlug', 'kv-studio-page'),
  route('/collections/:collectionSlug', 'kv-collection-page'),
  route('/collections/:collectionSlug/:workoutSlug', 'kv-workout-page'),
  route('/collections/:collectionSlug/:workoutSlug/time-select', 'kv-time-select-page'),
  route('/collections/:collectionSlug/:workoutSlug/music-select', 'kv-music-playlist-page'),
  route('/discover/:slug', 'kv-collection-category-page'),
  route('/custom/:workoutSlug', 'kv-workout-page', { collectionSlug: 'custom' }),
];

/**
 * The reminders page stands here twice. Under "/settings/reminders" it also gets "/settings" as
 * defaultBackHref, under "/reminders" it gets no such prop. The integration page receives both of
 * its last segments, integration and status, as properties.
 */
export const SETTINGS_ROUTES = [
  route('/reminders', 'kv-reminders-page'),
  route('/settings', 'kv-settings-page'),
  route('/settings/debug-info', 'kv-debug-info-page'),
  route('/steps', 'kv-steps'),
  route('/settings/notifications', 'kv-notifications-page'),
  route('/settings/reminders', 'kv-reminders-page', { defaultBackHref: '/settings' }),
  route('/settings/integrations/:integration/:status', 'kv-integration-page'),
  route('/edit-workout-goals', 'kv-edit-workout-goals-page'),
];

/** The questions of the onboarding, asked again by a member who wants another recommendation. */
export const RECOMMENDATION_ROUTES = [
  route('/recommendation/primary', 'kv-onboarding-primary-page'),
  route('/recommendation/secondary/:onboardingChoice', 'kv-onboarding-secondary-page'),
  ...['activity-level', 'interest', 'injuries', 'pain', 'age', 'weight', 'gender', 'struggle', 'goal'].map((step) =>
    route(`/recommendation/${step}`, `kv-recommendation-${step}-page`),
  ),
  route('/recommendation/recommended-plan', 'kv-recommendation-collection-page'),
];

/** Beside the menu for members, over the whole screen for everybody else. */
export const LIBRARY_AND_PROMO_ROUTES = [
  route('/exercise-library/:exerciseSlug', 'kv-exercise-preview-page'),
  route('/promo/:promoId', 'kv-promo-page'),
  route('/exercise-library', 'kv-exercise-library-page'),
  route('/exercise-library/filter', 'kv-exercise-filter-page'),
];

/**
 * These are full paths side by side, not children of one another: the filter repeats
 * "/workout-library" in its own path, so a change to that address has to be made in both records.
 */
export const WORKOUT_LIBRARY_ROUTES = [
  route('/help', 'kv-help-page'),
  route('/workout-library', 'kv-workout-library-page'),
  route('/workout-library/filter', 'kv-workout-filter-page'),
  route('/my-kavora/workouts-summary', 'kv-my-workouts-summary-page'),
  route('/my-assignments', 'kv-user-assignments-page'),
];

/** The tabs; their names are those of the tab frame. */
export const TAB_FRAME: RouteRecord = {
  component: 'kv-tabs',
  children: [
    route('/', 'workouts-tab'),
    {
      component: 'plans-tab',
      children: [
        route('/goals', 'kv-plans-goal-select-page'),
        route('/goals/:goalSlug', 'kv-plans-level-select-page'),
        route('/plans/:collectionSlug', 'kv-plans-plan-select-page'),
        route('/plans/:collectionSlug/select', 'kv-plans-plan-select-page', { defaultBackHref: '/' }),
      ],
    },
    route('/custom', 'custom-tab'),
    // "custom" is no collection, but older links write it like one.
    route('/collections/custom', 'custom-tab'),
    {
      path: '/my-kavora',
      component: 'my-kavora-tab',
      children: [
        route('/', 'kv-my-kavora-page'),
        route('/stats', 'kv-user-stats'),
        route('/assessment-stats', 'kv-assessment-stats'),
        route('/workout-log', 'kv-workout-log-page'),
        ...['steps', 'distance'].map((viewOption) => route(`/${viewOption}`, 'kv-step-detail-page', { viewOption })),
      ],
    },
  ],
};

/**
 * Makes one record per plan slug. For a slug "x" the path is "/collections/x/:workoutSlug"; as the
 * collection is fixed text there, the router has no segment to pass on as collectionSlug, and the
 * prop supplies "x" instead. Without the prop the workout page would get only the workout's slug.
 * The same addresses also fit the general "/collections/:collectionSlug/:workoutSlug" of the
 * catalogue, which shows the same component, so both should go on giving it the same two
 * properties. An empty list of slugs gives no records.
 */
export const PLAN_WORKOUT_ROUTES = PLAN_SLUGS.map((collectionSlug) =>
  route(`/collections/${collectionSlug}/:workoutSlug`, 'kv-workout-page', { collectionSlug }),
);

/** Only for members. */
export const SIGNED_IN_ROUTES = [
  route('/redeem', 'kv-referral-code-page'),
  route('/redeem/:referralCode', 'kv-referral-code-page'),
  route('/subscribe/cancel', 'kv-subscribe-page'),
  route('/subscribe/success', 'kv-subscribe-success-page'),
  route('/subscribe/success/:stripeSessionId', 'kv-subscribe-success-page'),
  route('/coupon', 'kv-subscribe-page'),
  route('/coupon/:couponId', 'kv-subscribe-page'),
  route('/apple-tv', 'kv-activate-apple-tv-page'),
  route('/activate', 'kv-activate-apple-tv-page'),
  route('/group-workout/:workoutLogId', 'kv-add-workout-log-page'),
  route('/account', 'kv-account-page'),
  route('/account/profile', 'kv-edit-profile-page'),
  route('/account/profile/email', 'kv-edit-email-page'),
  route('/account/profile/update', 'kv-change-password-page'),
  route('/account/subscription', 'kv-manage-subscription-page'),
  route('/challenges/:challengeId', 'kv-challenge-page'),
  route('/team/:teamId', 'kv-challenge-page'),
];
