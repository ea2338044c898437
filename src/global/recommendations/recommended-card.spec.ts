/*
 * Follows each card to where it leads: a test builds the card for a member, taps it and reads the
 * route that the mocked `goTo` received. The first table covers `getRecommendedCardOptions` on a
 * given day in May, the second `getSuggestedCardOptions`, which must end at a plan even where the
 * first function would offer the questionnaire or nothing.
 */
import { afterAll, expect, it, vi } from 'vitest';
import type { ContentCollection } from '../../packages/kv-api';
import { setClock } from '../clock/clock';
import { goTo } from '../routing/go-to';
import { PLAN_SLUGS } from '../workouts/slugs';
import { type CardMember, getRecommendedCardOptions, getSuggestedCardOptions } from './recommended-card';

// The mock records the route and navigates nowhere.
vi.mock('../routing/go-to');
vi.mock('../workouts/member-workouts');

afterAll(() => setClock());

/**
 * Holds just the content that the cases need. The challenge has workouts for two days only, and
 * `kids-workouts` is left out so that a choice can lead to missing content.
 */
const collections: ContentCollection[] = [
  ...[...PLAN_SLUGS, 'absolute-beginners', 'msk', 'cycle-series', 'sports-conditioning'].map((slug) => ({
    slug,
    name: slug,
  })),
  {
    slug: 'may-challenge',
    name: 'May',
    collection: ['first', 'second'].map((slug) => ({ slug, name: slug, dataType: 'workouts', exercises: [] })),
  },
];

type Member = Partial<Record<'goal' | 'level' | 'answer' | 'secondary' | 'card' | 'pinned', string>>;

// Each row holds the member, the day in May and the route, where `undefined` means that there is
// no card to tap. On May 2 the second workout is due; on May 3 the challenge has run out.
it.each<[Member, number, string | undefined]>([
  [{ goal: 'fitter', level: 'intermediate' }, 1, '/plans/fitter-intermediate/select'],
  [{ goal: 'custom', level: 'beginner' }, 1, '/recommendation/primary'],
  [{ answer: 'build-muscle', level: 'advanced' }, 1, '/plans/stronger-advanced/select'],
  [{ answer: 'lose-weight' }, 1, '/plans/leaner-beginner/select'],
  [{ answer: 'lose-weight', level: 'getting-started' }, 1, '/collections/absolute-beginners'],
  [{ answer: 'sports-performance', secondary: 'cycling' }, 1, '/collections/cycle-series'],
  [{ answer: 'sports-performance', secondary: 'other' }, 1, '/collections/sports-conditioning'],
  [{ answer: 'physical-therapy', card: 'other-recommendation' }, 1, '/collections/msk'],
  [{ answer: 'physical-therapy', card: 'my-plan', goal: 'leaner' }, 1, '/plans/leaner-beginner/select'],
  [{ card: 'my-plan', goal: 'custom' }, 1, undefined],
  [{ card: 'pinned-collection', pinned: 'msk' }, 1, '/collections/msk'],
  [{ card: 'pinned-collection', pinned: 'removed' }, 1, undefined],
  [{ card: 'daily-workouts' }, 2, '/collections/may-challenge/second'],
  [{ answer: 'daily-workouts' }, 3, undefined],
])('the card of %j on May %i leads to %s', ({ goal, level, answer, secondary, card, pinned }, day, expected) => {
  setClock(() => new Date(2030, 4, day).getTime());
  // Without this, a case that yields no card would still see the route of the case before it.
  vi.mocked(goTo).mockClear();
  const account = {
    onboardingChoice: answer,
    onboardingChoiceSecondary: secondary,
    homeDisplayCardChoice: card,
    pinnedCollection: pinned,
  };
  const member = { recommendedGoal: goal, recommendedLevel: level, account };
  // When there is no card nothing is called, and `lastCall` below stays undefined.
  getRecommendedCardOptions(collections, member)?.onCardClick?.();
  expect(vi.mocked(goTo).mock.lastCall?.[0]).toBe(expected);
});

// The third column overrides the defaults of goal `leaner` and no level. Without a level the plan
// is the one for beginners, hence the ending of all three routes.
it.each<[string, CardMember['account'], Partial<CardMember>, string]>([
  [
    'a pinned card',
    { onboardingChoice: 'build-muscle', homeDisplayCardChoice: 'my-plan' },
    {},
    '/plans/stronger-beginner/select',
  ],
  [
    'a goal that has no plan',
    { homeDisplayCardChoice: 'my-plan' },
    { recommendedGoal: 'custom' },
    '/plans/fitter-beginner/select',
  ],
  ['content that is missing', { onboardingChoice: 'access-kids' }, {}, '/plans/leaner-beginner/select'],
])('the questionnaire never ends where it began: %s', (_, account, member, expected) => {
  getSuggestedCardOptions(collections, {
    recommendedGoal: 'leaner',
    recommendedLevel: null,
    account,
    ...member,
  })?.onCardClick?.();
  expect(vi.mocked(goTo).mock.lastCall?.[0]).toBe(expected);
});
