import type { StoredChallenge } from '../challenges/challenge';
import { parseDayEnd, parseDayStart } from '../clock/days';
import { countable } from '../utils/numbers';
import type { OrgEntry } from './org-figures';

/** An organisation with the challenges that it began in the range, the deleted ones too. */
export type ChallengeGroup = OrgEntry & { challenges: StoredChallenge[] };

/** In the order of the challenges. Our own organisations only try things out, so they are left out. */
export function groupChallenges(challenges: StoredChallenge[], orgs: OrgEntry[]): ChallengeGroup[] {
  const customers = new Map(orgs.filter(({ name }) => !name?.includes('Kavora')).map((org) => [org.id, org]));
  const groups = new Map<OrgEntry, StoredChallenge[]>();
  for (const challenge of challenges) {
    const org = customers.get(challenge.orgId ?? '');
    if (org) groups.set(org, [...(groups.get(org) ?? []), challenge]);
  }
  return [...groups].map(([org, own]) => ({ challenges: own, ...org }));
}

/** One for each challenge that still exists, with the fields of its organisation. */
export const toChallengeRows = (groups: ChallengeGroup[]) =>
  groups.flatMap((group) =>
    group.challenges
      .filter(({ state }) => state !== 'deleted')
      .map((challenge) => ({
        ...group,
        ...challenge,
        titles: Object.values(challenge.title ?? {}),
        challengeCount: group.challenges.length,
        orgName: group.name,
        workoutsBySlug: challenge.workoutSlugs?.join(),
      })),
  );

export interface TimelineRow {
  label: string;
  start: number;
  end: number;
  /** Of the activated members, those who joined; nothing where none is activated. */
  share?: number;
  valueLabel: string;
}

/** A challenge without an end runs until now. */
export function toTimelineRows({ challenges, totalActivatedRedemptions }: ChallengeGroup, now: number): TimelineRow[] {
  return challenges.map(({ title, challengeStartDate, challengeEndDate, memberCount }) => {
    const start = parseDayStart(challengeStartDate)?.getTime() ?? now;
    const joined = countable(memberCount);
    return {
      label: title?.en ?? '',
      start,
      end: Math.max(start, parseDayEnd(challengeEndDate)?.getTime() ?? now),
      share: totalActivatedRedemptions ? joined / totalActivatedRedemptions : undefined,
      valueLabel: `${joined} members participating`,
    };
  });
}
