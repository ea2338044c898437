/** What the reports read of the cloud. All of it is for staff alone. */
import { collection, query, where } from 'firebase/firestore';
import type { StoredChallenge } from '../challenges/challenge';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenToEach } from '../cloud/listen-to';
import { readFromCloud } from '../cloud/read';
import { type LoadedOrganization, toOrganization } from '../organizations/organization';
import type { ReportRange, ReportRows, ReportType } from './report-rows';

export async function getReportData<Type extends ReportType>(
  reportType: Type,
  about?: { orgId: string } & Partial<ReportRange>,
): Promise<ReportRows[Type][]> {
  const answer = await callCloudFunction<{ results?: ReportRows[Type][] }>(
    'getReportData',
    { reportType, ...about },
    { isLong: true },
  );
  return answer?.results ?? [];
}

/** Every organisation, without the keys of its reward platforms. */
export const listenAllOrganizations = (answered: (organizations: LoadedOrganization[]) => void, failed: Failed) =>
  listenToEach(firestoreDb && collection(firestoreDb, 'organizations'), answered, failed, (found) =>
    toOrganization(found.id, found.data()),
  );

/** A day sorts before every time of that day, so the range's first day is left out and its last is in. */
export async function getChallengesStartingIn({ startDate, endDate }: ReportRange): Promise<StoredChallenge[]> {
  if (!firestoreDb) return [];
  const starting = [where('challengeStartDate', '>=', startDate), where('challengeStartDate', '<', endDate)];
  return readFromCloud<StoredChallenge>(query(collection(firestoreDb, 'challenges'), ...starting));
}
