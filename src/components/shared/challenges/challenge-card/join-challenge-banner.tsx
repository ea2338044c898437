/*
 * Decides whether to invite the member to a challenge, and words the time left before it starts.
 * The banner passes its start date to daysLeftText and shows the result as the card's status.
 */
import { h } from '@stencil/core';
import type { JoinedChallenges } from '../../../../global/challenges/challenge';
import { type ChallengeBanner, offeredChallengeIds } from '../../../../global/challenges/challenge-banner';
import { daysUntil } from '../../../../global/challenges/challenge-days';
import { translate } from '../../../../global/translations/translate';
import { ChallengeCard } from './challenge-card';

/** Nothing once the challenge has begun. */
export function daysLeftText(startDate?: string | null): string | undefined {
  if (!startDate) return undefined;
  // With 3 days to go the text counts 3, and on the day itself it says that the challenge starts
  // today. A negative count gives undefined, which leaves the card without a status but doesn't
  // hide it.
  const days = daysUntil(startDate);
  if (days === 0) return translate('CHALLENGE_STARTS_TODAY');
  return days > 0 ? translate('DAYS_LEFT_TO_JOIN', days) : undefined;
}

/** Invites to the banner's challenges until the member has joined one. The youth programme has no challenges. */
export function renderJoinChallengeBanner(
  banner: ChallengeBanner | undefined,
  challenges: JoinedChallenges | undefined,
  source: string | null,
) {
  if (!banner?.challengeStartDate || source === 'kavora-youth') return null;
  const options = offeredChallengeIds(banner);
  // One joined challenge among those offered is enough to withdraw the invitation.
  if (options.some((challengeId) => challenges?.[challengeId])) return null;
  return (
    <section class="join-banner" aria-label={translate('JOIN_BANNER_LABEL')}>
      <ChallengeCard
        challenge={banner}
        href={options.length ? `/choose-challenge/${banner.id}` : `/challenges/${banner.id}`}
        status={daysLeftText(banner.challengeStartDate)}
        invites
      />
    </section>
  );
}
