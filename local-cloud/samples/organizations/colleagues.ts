/*
 * Generates members without accounts and a plausible training history for them, with no
 * randomness: names, groups, pauses and workouts all follow from a member's index. sampleActivity
 * is set up once per organisation and returns a function that makes one member's logs.
 * colleagueDocuments then turns a member and those logs into the user document, the log documents
 * and the monthly figures.
 */
import type { OrgMember } from '../../../src/global/organizations/org-members';
import { DEFAULT_USER_DOC } from '../../../src/global/user-doc/user-doc';
import type { WorkoutLog } from '../../../src/global/workout-logs/workout-log';
import { allTimeStats, monthlyStats } from '../../effects/member-totals';
import type { SampleCatalogue } from '../../members/sample-history';
import { logStamp, sampleStepLogs, sampleWorkoutLog } from '../../members/sample-logs';
import type { Documents } from './organization-documents';

const FIRST_NAMES =
  'Ada Ben Chloé Dev Elif Finn Greta Hugo Imani Jörg Kai Lena Mateo Nia Omar Priya Quinn Rosa Theo Uma Vera Wen Zoë';
/**
 * There are 17 last names, taken in steps of five, against 23 first names taken one by one. As 17
 * and 23 share no factor, a full name comes back only after 391 members, more than any sample
 * organisation has.
 */
const LAST_NAMES =
  'Abbot Brandt Castillo Dunn Eze Fischer Gray Haddad Ito Jansen Kowal Lind Müller Novak Ortiz Park Reyes';

/**
 * Wraps round at the end of the list. For the prefix 'riverside', nine letters long, the first two
 * colleagues are Jörg Abbot and Kai Fischer.
 */
const pick = <Item>(items: Item[], index: number) => items[index % items.length];

/** Members without an account: nobody signs in as them, and accounts are slow to make. The same ones at every start. */
export const colleagues = (prefix: string, count: number, groupsOf: (index: number) => string[] = () => []) =>
  Array.from(
    { length: count },
    (_, index): OrgMember => ({
      uid: `${prefix}-${index + 1}`,
      firstName: pick(FIRST_NAMES.split(' '), index + prefix.length),
      lastName: pick(LAST_NAMES.split(' '), index * 5),
      email: `member${index + 1}@${prefix}.example`,
      groups: groupsOf(index),
      ...(index % 9 !== 8 && { lastSeenInApp: logStamp((index * 7) % 30).timestampMillis }),
    }),
  );

/** Makes logs of released content for the last so many days. Some members train often, some rarely, some never. */
export function sampleActivity(catalogue: SampleCatalogue, days: number) {
  // Filters before it cuts, so unreleased items don't use up the count.
  const released = (dataType: 'workouts' | 'meditations', count: number) =>
    catalogue
      .itemsOf(dataType)
      .filter(({ document }) => document.isProd)
      .slice(0, count)
      .map(({ document }) => ({
        slug: String(document.slug),
        name: String(document.name),
        category: dataType === 'meditations' ? 'meditation' : String(document.category),
      }));
  // At least one released item must exist as soon as a member has a log to make.
  const favourites = [...released('workouts', 14), ...released('meditations', 2)];

  return (index: number) => {
    // The base number of days between two workouts; 0 means that the member has none.
    const pause = pick([3, 9, 17, 6, 30, 12, 0, 22, 0, 14, 8], index);
    const workoutLogs: WorkoutLog[] = [];
    // An odd day adds one to the pause, which keeps the rhythm from being too regular. Member 0
    // with a pause of 3 and 21 days trains 0, 3, 7, 11, 15 and 19 days ago.
    for (let daysAgo = pause && index % pause; pause && daysAgo < days; daysAgo += pause + (daysAgo % 2)) {
      const played = pick(favourites, index + ((daysAgo * daysAgo) % 7));
      // Gives 10 to 30 minutes in steps of five: member 0 gets 25 for the workout three days ago.
      const minutes = 10 + ((index + daysAgo) % 5) * 5;
      workoutLogs.push(sampleWorkoutLog({ ...played, collectionSlug: played.category, daysAgo, minutes }));
    }
    // Members 1, 13, 25 and so on also have step logs, for 35 days at most.
    return { workoutLogs, stepLogs: index % 12 === 1 ? sampleStepLogs(Math.min(days, 35)) : [] };
  };
}

/** A colleague's own documents, with the logs that the figures follow from: a change of group computes them anew. */
export function colleagueDocuments(
  orgId: string,
  { uid, firstName, lastName, email, groups = [], lastSeenInApp }: OrgMember,
  activity: ReturnType<ReturnType<typeof sampleActivity>>,
): Documents {
  // The uid in the id tells apart logs of different members. Organisation and groups are stamped
  // on each log as well, to match the user document.
  const workoutLogs = activity.workoutLogs.map((log) => ({ ...log, id: `${log.id}-${uid}`, orgId, groups }));
  // Both kinds of totals are computed from this one object, so they can't disagree with the stored
  // logs.
  const logs = { workoutLogs, stepLogs: activity.stepLogs, learningLibraryLogs: [] };
  const at = (path: string, fields: object): Documents[number] => [`users/${uid}${path}`, fields];
  return [
    at('', {
      account: { ...DEFAULT_USER_DOC.account, uid, email, orgId, groups },
      profile: { firstName, lastName },
      meta: lastSeenInApp ? { releaseData: { currentSignInTimestamp: lastSeenInApp } } : {},
      allTimeStats: allTimeStats(logs),
    }),
    ...workoutLogs.map((log) => at(`/workoutLogs/${log.id}`, log)),
    ...logs.stepLogs.map((log) => at(`/stepLogs/${log.stepDay}`, log)),
    ...monthlyStats(logs, { orgId, groups }).map((month) => at(`/stats/${month.monthYear}`, month)),
  ];
}
