import { todayDayKey } from '../clock/days';
import { kvApi } from '../content/content-client';
import type { Language, TextByLanguage } from '../translations/languages';
import type { ChallengeFigures, ChallengeTeam } from './challenge-participants';
import type { ChallengeDistanceUnit, ChallengeFormat, ChallengeGoals, ChallengeType } from './challenge-types';

export type ChallengeState = 'draft' | 'published' | 'ended' | 'deleted';

export type ParticipantManagementType = 'INDIVIDUAL' | 'ORGANIZATION' | 'TEAM_VS_TEAM';

export interface ChallengeSettings {
  showGroupStats?: boolean;
  showTotalStats?: boolean;
  /** The leaderboard, and the members' rings on a team's page. */
  showTeamRankings?: boolean;
  showLastTenWorkouts?: boolean;
  /** Miles unless it says otherwise. */
  challengeDistanceUnit?: ChallengeDistanceUnit;
  maxTeamSize?: number | null;
  allowParticipantsToCreateTeams?: boolean;
  /** Staff offer the challenge to administrators as a starting point. */
  archiveAsExample?: boolean;
  /** From 1; 0 until staff have placed the example. */
  archiveAsExampleOrder?: number;
  countOnlyFeaturedWorkouts?: boolean;
}

/**
 * A goal that the members of an organisation pursue together, challenges/{id}. Days are "yyyy-MM-dd", both included. A
 * blank draft has nothing but its state and figures.
 */
export interface Challenge extends ChallengeSettings, ChallengeGoals, ChallengeFigures {
  /** Null until the first save. */
  id: string | null;
  state: ChallengeState;
  createdByUid?: string;
  orgId?: string | null;
  /** Members of every organisation may join. */
  public?: boolean;
  showInvite?: boolean;
  /** The members who declined. */
  hideChallengeInvite?: string[];
  title?: Partial<TextByLanguage>;
  /** Markup. */
  description?: Partial<TextByLanguage>;
  backgroundImageUrl?: string | null;
  learnMoreUrl?: string | null;
  challengeStartDate?: string | null;
  challengeEndDate?: string | null;
  challengeType?: ChallengeType;
  challengeFormat?: ChallengeFormat;
  perMemberGoalPeriod?: string;
  /** The challenge's own workouts, in their order. */
  workoutSlugs?: string[] | null;
  /** The key of the heading that a workout stands under, by its slug; empty after the end of a section. */
  workoutSlugsWithDividers?: Record<string, string>;
  participantManagementType?: ParticipantManagementType;
  /** What the support team's tool tags those with who join. */
  intercomTags?: string[];
  /** The record was made from the list of examples. */
  exampleChallenge?: boolean;
}

export type StoredChallenge = Challenge & { id: string };

/** Pins a challenge to the member's screens: users/{uid}, `challenges.{challengeId}`. */
export interface UserChallengeEntry {
  challengeId: string;
  joinedOnTimeStampMillis: number;
}

/** The challenges that a member has joined, by id. */
export type JoinedChallenges = Record<string, unknown>;

/** The names by language. The oldest challenges have a plain text, which is an English one. */
export const namesOf = ({ title }: Pick<Challenge, 'title'>): Partial<TextByLanguage> =>
  typeof title === 'string' ? { en: title } : (title ?? {});

/** In the reader's language, else in English, else in whichever it has. */
export function challengeTitle(challenge: Pick<Challenge, 'title'>): string {
  const names = namesOf(challenge);
  const choices = [names[kvApi?.language as Language], names.en, ...Object.values(names)];
  return choices.find((name) => name?.trim()) ?? '';
}

/** A challenge is stored only once it has a name in some language. */
export const isTitled = ({ title }: Pick<Challenge, 'title'>): boolean =>
  Object.values(title ?? {}).some((text) => text?.trim());

export const isChallengeInviteVisible = ({ hideChallengeInvite }: Challenge, uid = ''): boolean =>
  !hideChallengeInvite?.includes(uid);

export function challengeHasEnded(challenge?: Partial<Pick<Challenge, 'state' | 'challengeEndDate'>> | null): boolean {
  const lastDay = challenge?.challengeEndDate;
  return challenge?.state === 'ended' || (!!lastDay && lastDay < todayDayKey());
}

/** Members never see drafts and deleted challenges. */
export const isChallengeVisible = (challenge?: Challenge | null): boolean =>
  challenge?.state === 'published' || challenge?.state === 'ended';

/** Whether members can still join; they can before the first day too. */
export const isChallengeOpen = (challenge?: Challenge | null): boolean =>
  challenge?.state === 'published' && !challengeHasEnded(challenge);

export const requiresTeamChoice = (challenge?: Challenge | null, teams?: ChallengeTeam[]): boolean =>
  challenge?.participantManagementType === 'TEAM_VS_TEAM' &&
  Boolean(teams?.length || challenge.allowParticipantsToCreateTeams);

export function isTeamFull(challenge?: Challenge | null, team?: ChallengeTeam | null): boolean {
  const places = challenge?.maxTeamSize ?? 0;
  return places > 0 && (team?.memberCount ?? 0) >= places;
}
