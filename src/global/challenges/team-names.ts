import { translate } from '../translations/translate';
import { containsText } from '../utils/texts';
import type { Challenge } from './challenge';
import type { ChallengeTeam } from './challenge-participants';

const SHORTEST_TEAM_NAME = 2;
export const LONGEST_TEAM_NAME = 50;

export const teamNameContains = ({ name }: ChallengeTeam, text: string): boolean => containsText(name, text);

/** Finds a team by a part of its name, or of the id that its link ends in. */
export const searchTeamsFilter = (team: ChallengeTeam, text: string): boolean =>
  teamNameContains(team, text) || containsText(team.id, text);

/** Why a participant can't give a new team this name. Nothing is wrong with one that hasn't been typed yet. */
export function teamNameProblem(typed: string, teams: ChallengeTeam[]): string | undefined {
  const name = typed.trim().toLowerCase();
  if (!name) return undefined;
  if (name.length < SHORTEST_TEAM_NAME) return translate('TEAM_NAME_TOO_SHORT', { count: SHORTEST_TEAM_NAME });
  if (name.length > LONGEST_TEAM_NAME) return translate('TEAM_NAME_TOO_LONG', { count: LONGEST_TEAM_NAME });
  return teams.some((team) => team.name?.trim().toLowerCase() === name) ? translate('JOIN_EXISTING_TEAM') : undefined;
}

/** Such as "3 of 8 members". */
export const teamSizeText = ({ maxTeamSize }: Challenge, { memberCount = 0 }: ChallengeTeam): string =>
  maxTeamSize
    ? translate('COUNT_OF_MEMBERS', { number1: memberCount, number2: maxTeamSize })
    : translate('MEMBER_COUNT', memberCount);
