import { getCurrentUid } from '../global/cloud/current-uid';
import { sentDocument, unsentDocuments } from '../global/cloud/unsent-writes';
import { translate } from '../global/translations/translate';
import { presentAlert } from '../global/ui/alert';

/** What members would miss, by its collection: the fields in which a refused write shows, if there was a document before. */
const MISSED: Record<string, string[]> = {
  workoutLogs: [],
  learningLibraryLogs: [],
  customWorkouts: [],
  challengeMembers: ['deleted', 'challengeGroupId'],
};

/**
 * What was done offline before the application was closed is sent when it is opened again, and nobody hears how that
 * ends. So this looks what has become of it, and names to the member what the cloud has refused.
 */
export async function tellRefusedWrites(uid: string): Promise<void> {
  const paths = (await unsentDocuments(uid)).filter((path) => {
    const [name, id] = path.split('/').slice(-2);
    return name in MISSED && (path.startsWith(`users/${uid}/`) || id === uid);
  });
  const refused = (await Promise.all(paths.map(nameIfRefused))).filter((name) => name !== undefined);
  if (!refused.length || getCurrentUid() !== uid) return;
  await presentAlert({
    header: translate('OFFLINE_NOT_SAVED'),
    message: translate('OFFLINE_NOT_SAVED_DESC', { names: refused.join(', ') }),
    buttons: [translate('OK')],
    outlivesPage: true,
  });
}

async function nameIfRefused(path: string): Promise<string | undefined> {
  const sent = await sentDocument(path);
  if (!sent) return undefined;
  const { wanted, stored } = sent;
  const [collection, challengeId] = path.split('/').reverse().slice(1);
  if (stored && MISSED[collection].every((field) => !wanted || stored[field] === wanted[field])) return undefined;
  return collection === 'challengeMembers' ? titleOf(challengeId) : wanted?.name || translate('WORKOUTS', 1);
}

async function titleOf(challengeId: string): Promise<string> {
  const [{ challengeTitle }, { getChallengeNow }] = await Promise.all([
    import('../global/challenges/challenge'),
    import('../global/challenges/read-challenge'),
  ]);
  const challenge = await getChallengeNow(challengeId);
  return (challenge && challengeTitle(challenge)) || translate('CHALLENGE', 1);
}
