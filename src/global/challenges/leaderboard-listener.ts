import type { Failed } from '../cloud/listen-to';
import type { Challenge } from './challenge';
import { listenChallengeLeaderboard, listenChallengeMembers } from './challenge-members';
import type { ChallengeMember } from './challenge-participants';

/** From so many documents on, the database's client takes noticeably long to sort them into its cache. */
const CROWD = 200;

/** The leaders get so long to be drawn, and so long to arrive at all. */
const DRAWING_MS = 300;
const PATIENCE_MS = 2000;

/** Answers with everybody who takes part; of a crowd first with its leaders alone, who fill the screen. */
export function listenRankedMembers(
  challenge: Challenge,
  orgId: string | null | undefined,
  report: (members: ChallengeMember[]) => void,
  failed: Failed,
): (() => void) | undefined {
  const listenToAll = () => listenChallengeMembers(challenge, orgId, report, failed);
  const { id, challengeType, memberCount = 0 } = challenge;
  // The leaders of a public challenge may belong to other organisations.
  if (!id || !challengeType || memberCount < CROWD || (challenge.public && orgId)) return listenToAll();

  const goOn = () => {
    stop?.();
    stop = listenToAll();
  };
  let timer = setTimeout(goOn, PATIENCE_MS);
  let hasLeaders = false;
  let stop = listenChallengeLeaderboard(id, challengeType, (leaders) => {
    if (hasLeaders) return;
    hasLeaders = true;
    report(leaders);
    clearTimeout(timer);
    timer = setTimeout(goOn, DRAWING_MS);
  });
  return () => {
    clearTimeout(timer);
    stop?.();
  };
}
