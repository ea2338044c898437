/*
 * Builds the addresses of challenge and team pages from the root URL, which is read once, when the
 * module loads.
 */
import { getRootUrl } from '../environment/environment';

export const prodChallengeUrl = `${getRootUrl()}/challenges`;

export const prodTeamUrl = `${getRootUrl()}/team`;

export const challengeLink = (challengeId: string): string => `${prodChallengeUrl}/${challengeId}`;

/** Joins the member who opens it. */
export const teamLink = (teamId: string): string => `${prodTeamUrl}/${teamId}`;
