import { createStore } from '@stencil/store';
import { collection, orderBy, query, type Unsubscribe, where } from 'firebase/firestore';
import type { AssessmentEvents, AssessmentResult } from '../../packages/pose-library';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenToEach } from '../cloud/listen-to';

/** What the assessment player hands to the end page. */
export type AssessmentEnd = AssessmentEvents['assessment-end'];

/** One finished assessment, users/{uid}/assessmentLogs/{id}. */
export interface AssessmentLog {
  platform: string;
  results?: AssessmentResult[];
  slug: string;
  name: string;
  appVersion: string;
  createdOn: string;
  timestampMillis: number;
  utcCreated: string;
}

/** Nobody took an assessment before this day. */
export const FIRST_ASSESSMENT_MILLIS = new Date(2024, 4, 1).getTime();

interface AssessmentLogsState {
  /** Newest first. */
  assessmentLogs: AssessmentLog[];
  /** The most repetitions of each exercise. It follows the logs. */
  personalBestBySlug: Record<string, number | undefined>;
}

const store = createStore<AssessmentLogsState>({ assessmentLogs: [], personalBestBySlug: {} });

export const assessmentLogsStore = store.state;

store.onChange('assessmentLogs', (logs) => {
  const bests: Record<string, number> = {};
  for (const { exerciseSlug, reps } of logs.flatMap(({ results }) => results ?? [])) {
    bests[exerciseSlug] = Math.max(bests[exerciseSlug] ?? 0, reps);
  }
  assessmentLogsStore.personalBestBySlug = bests;
});

/** Calls back with the member's logs between two moments in milliseconds, both included, newest first. */
export function listenAssessmentLogs(
  from: number,
  to: number,
  callback: (logs: AssessmentLog[]) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  const uid = getCurrentUid();
  if (!uid || !firestoreDb) {
    console.error('User ID or Firestore instance is not available');
    return undefined;
  }
  const logs = query(
    collection(firestoreDb, 'users', uid, 'assessmentLogs'),
    where('timestampMillis', '>=', from),
    where('timestampMillis', '<=', to),
    orderBy('timestampMillis', 'desc'),
  );
  return listenToEach<AssessmentLog>(logs, callback, failed);
}
