/*
 * Joins groups of route records into one list, with the reports, style guide and share pages
 * placed between and after them. A record pairs a path with a component and, where needed, fixed
 * props; segments with a colon reach the component as properties. The lists are built once, when
 * the module loads, and don't depend on who is signed in.
 */
import { type RouteRecord, route } from './route-record';

/**
 * Gives one record per path, all with the same component and the same props object: two paths for
 * the Solera page make two records.
 */
const routes = (paths: string[], component: string, props?: Record<string, unknown>) =>
  paths.map((path) => route(path, component, props));

/**
 * routeChanged recognises these pages by the text "player" or "end-workout" in the address.
 * Renaming such a segment changes when voice commands start and when leaving cancels the workout.
 * "/player/20" fits the record with a length and passes 20 as workoutLength, "/player" the one
 * without.
 */
const PLAYER_ROUTES = [
  route('/collections/:collectionSlug/:workoutSlug/meditation-player', 'kv-meditation-player-page'),
  route('/studio-workouts/:collectionSlug/:workoutSlug/player', 'kv-studio-player-page'),
  route('/collections/:collectionSlug/:workoutSlug/studio-player', 'kv-studio-player-page'),
  route('/collections/:collectionSlug/:contentSlug/learning-library-player', 'kv-learning-library-player-page'),
  route('/collections/:collectionSlug/:slug/end-meditation', 'kv-end-meditation-page'),
  route('/collections/:collectionSlug/:contentSlug/end-learning-library', 'kv-end-learning-library-page'),
  route('/collections/:collectionSlug/:workoutSlug/player', 'kv-workout-player-page'),
  route('/assessments', 'kv-assessments-page'),
  route('/assessments/:assessmentSlug', 'kv-assessment-page'),
  route('/assessments/:assessmentSlug/player', 'kv-assessment-player-page'),
  route('/collections/:collectionSlug/:workoutSlug/player/:workoutLength', 'kv-workout-player-page'),
  route(
    '/collections/:collectionSlug/:workoutSlug/end-workout/:caloriesBurned/:minutesCompleted',
    'kv-end-workout-page',
  ),
];

/**
 * The redirects for signed-out members lead to "/virgin-pulse", "/auth/personify" and "/saml/"
 * with a provider, so these paths must stay in step with them. "/saml/tvs" passes "tvs" as
 * providerId, "/tvs" passes none.
 */
const SIGN_IN_ROUTES = [
  route('/login', 'kv-login-page'),
  route('/clever', 'kv-clever-login-page'),
  route('/auth/fitbit', 'kv-fitbit-redirect-page'),
  ...routes(['/zorvan', '/pimlow', '/morvalen'], 'kv-zorvan-signup-page'),
  ...routes(
    ['/coralmere', '/thevitalring', '/brevant', '/signup-page', '/signup/:orgIdOrLandingPagePath'],
    'kv-eligibility-file-signup-page',
  ),
  ...routes(['/saml/:providerId', '/quellmark-physicians', '/brenmoor-county', '/tvs'], 'kv-saml-login'),
  ...routes(['/vp', '/auth/vp', '/virgin-pulse'], 'kv-virgin-pulse-login-page'),
  route('/auth/personify', 'kv-personify-login-page'),
  ...routes(['/solera', '/auth/solera'], 'kv-solera-login-page'),
  route('/auth/:orgIdOrLandingPagePath', 'kv-user-token-auth-page'),
  route('/partners/:partnerCode', 'kv-partner-page'),
  route('/invite/:inviteId', 'kv-consume-invite-page'),
  route('/welcome', 'kv-welcome-page'),
];

/**
 * Tells the onboarding from the "/recommendation" addresses, which show many of the same
 * components without this prop.
 */
const onboardingFlow = { onboardingFlow: true };

/**
 * A step's name makes both its path and its tag: "pain" gives "/onboarding/pain" and
 * "kv-recommendation-pain-page". A new step needs a component named that way.
 */
const ONBOARDING_ROUTES = [
  ...routes(
    ['/onboarding', '/onboarding/profile', '/onboarding/primary'],
    'kv-onboarding-primary-page',
    onboardingFlow,
  ),
  route('/onboarding/secondary/:onboardingChoice', 'kv-onboarding-secondary-page', onboardingFlow),
  route('/onboarding/kids', 'kv-kids-intent-page', onboardingFlow),
  ...['activity-level', 'interest', 'injuries', 'pain', 'gender', 'age', 'weight', 'struggle', 'goal'].map((step) =>
    route(`/onboarding/${step}`, `kv-recommendation-${step}-page`, onboardingFlow),
  ),
  route('/onboarding/connect-devices', 'kv-connect-devices-page', onboardingFlow),
  route('/onboarding/physical-therapy', 'kv-recommendation-pt-page', onboardingFlow),
  route('/onboarding/push', 'kv-recommendation-push-page'),
  route('/onboarding/recommended-plan', 'kv-recommendation-collection-page', onboardingFlow),
];

/** What takes the whole screen: players, ways to sign in, the onboarding, shared workouts. */
export const FULL_SCREEN_ROUTES: RouteRecord[] = [
  ...PLAYER_ROUTES,
  ...SIGN_IN_ROUTES,
  route('/reports', 'kv-admin-report-page'),
  ...ONBOARDING_ROUTES,
  route('/style-guide', 'kv-style-guide'),
  route('/share/:sharedWorkoutId', 'kv-share-page'),
  route('/share/:sharedWorkoutId/sign-in', 'kv-share-page', { signIn: true }),
];
