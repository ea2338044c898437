/*
 * Seeds Firestore with sample challenges, their members, teams and figures, and a banner for the
 * public ones. Each entry of the sample list is laid over common defaults, then filled with
 * made-up colleagues and, where asked, with Robin, whose logs are read from Firestore. Figures are
 * computed from the logs of each member, so they agree with them. Robin's own documents are
 * updated too, which is why Robin and the logs must be stored before the seeding starts.
 */
import { FieldValue, type Firestore } from 'firebase-admin/firestore';
import type { Challenge, StoredChallenge } from '../../src/global/challenges/challenge';
import type { ChallengeBanner } from '../../src/global/challenges/challenge-banner';
import type { ChallengePerson } from '../../src/global/challenges/challenge-participants';
import { toDayKey } from '../../src/global/clock/days';
import type { StepLogDoc } from '../../src/global/steps/step-log';
import { emptyTranslationsByLanguage } from '../../src/global/translations/languages';
import { integerRange } from '../../src/global/utils/lists';
import type { WorkoutLog } from '../../src/global/workout-logs/workout-log';
import type { Cloud } from '../cloud';
import { writeDocuments } from '../documents';
import { type CountedMember, memberFigures } from '../effects/challenge-figures';
import type { MemberLogs } from '../effects/member-totals';
import { logStamp, sampleStepLogs } from '../members/sample-logs';
import { SAMPLE_ORGANIZATION } from '../members/sample-members';
import { challengeDocuments, challengeWith, dayIn } from './challenge-documents';
import { SAMPLE_ORGANIZATIONS } from './organizations/sample-organizations';

type Person = ChallengePerson & MemberLogs;

/**
 * Fields of the challenge itself, and a few that only steer the seeding and are taken out before
 * it is stored. The id gets the prefix "sample-" there.
 */
interface Sample extends Partial<Challenge> {
  id: string;
  /** How many colleagues take part. */
  colleagues?: number;
  /**
   * Robin joins after the colleagues and also gets a pin in the user document.
   */
  withRobin?: boolean;
  /** The first is full; the others share the rest. */
  teams?: Record<string, string>;
}

/**
 * Must reach back past the earliest start, which is 40 days ago for "ended", or that challenge
 * would lack its first logs.
 */
const HISTORY_DAYS = 45;
/**
 * Serves both as the limit stored with the challenge and as the number of people put into the
 * first team, so that team is exactly full.
 */
const TEAM_SIZE = 4;
/**
 * One list per week. Colleagues' logs pick from the six slugs by a remainder of 6, so that number
 * must follow when a slug is added or removed.
 */
const WEEKS = [
  ['full-body-strength-beginner', 'morning-yoga-flow', 'low-impact-cardio'],
  ['upper-body-dumbbells', 'quick-core-boost', 'evening-stretch'],
];

const about = (picture: string, [en, de]: string[], [textEn, textDe]: string[]) => ({
  backgroundImageUrl: `/assets/img/${picture}.jpg`,
  title: { ...emptyTranslationsByLanguage(), en, de },
  description: { ...emptyTranslationsByLanguage(), en: `<p>${textEn}</p>`, de: `<p>${textDe}</p>` },
});
/**
 * Both days count: days(-4, 9) is a challenge of 14 days, in its fifth today. The dates are fixed
 * when the module loads.
 */
const days = (first: number, last: number) => ({ challengeStartDate: dayIn(first), challengeEndDate: dayIn(last) });
/**
 * The format has to be set as well, since the default is "workouts".
 */
const steps = (perMemberStepsGoal: number) =>
  ({ challengeType: 'steps', challengeFormat: 'steps', perMemberStepsGoal }) as const;
const activeDays = (perMemberActiveDaysGoal: number) =>
  ({ challengeType: 'activeDays', perMemberActiveDaysGoal }) as const;

const MINUTES = ['Every minute counts, whatever you do.', 'Jede Minute zählt, egal, was du machst.'];
const STEPS = ['Take the stairs, and the long way home.', 'Nimm die Treppe und den langen Weg nach Hause.'];
const HABIT = ['A little on most days beats a lot on one.', 'Oft ein wenig bringt mehr als einmal viel.'];

/**
 * The goal of 6 is the whole collection, three workouts in each of two weeks. The dividers map
 * each slug to its week, so "evening-stretch" gets WEEK_2. A sample that spreads this can still
 * replace title and picture by calling about after it.
 */
const IN_WEEKS = {
  ...about(
    'category-strength',
    ['Strong Foundations', 'Starke Basis'],
    ['Three workouts a week, picked for you.', 'Drei Workouts pro Woche, für dich ausgewählt.'],
  ),
  challengeType: 'collection',
  perMemberCollectionWorkoutsGoal: 6,
  workoutSlugs: WEEKS.flat(),
  workoutSlugsWithDividers: Object.fromEntries(
    WEEKS.flatMap((slugs, week) => slugs.map((slug) => [slug, `WEEK_${week + 1}`])),
  ),
} satisfies Partial<Challenge>;

/**
 * The null must be given explicitly: the seeding puts the sample company and "olivia" in first,
 * and only a field that is present overrides them.
 */
const OF_STAFF = { orgId: null, createdByUid: 'staff' };
const PUBLIC = { ...OF_STAFF, public: true, ...days(5, 32) };
const example = (archiveAsExampleOrder: number) =>
  ({ ...OF_STAFF, state: 'draft', archiveAsExample: true, archiveAsExampleOrder }) as const;

/**
 * Later spreads win within an entry. One without dates keeps the default, from 7 days ago to 20
 * days ahead.
 */
const SAMPLES: Sample[] = [
  {
    id: 'minutes',
    ...about('category-cardio', ['Move 400 Minutes', '400 Minuten Bewegung'], MINUTES),
    perMemberMinutesGoal: 400,
    colleagues: 9,
    withRobin: true,
  },
  {
    id: 'teams',
    ...about('athlete', ['Battle of the Floors', 'Duell der Etagen'], MINUTES),
    perMemberMinutesGoal: 300,
    participantManagementType: 'TEAM_VS_TEAM',
    maxTeamSize: TEAM_SIZE,
    allowParticipantsToCreateTeams: true,
    teams: { 'sample-otters': 'River Otters', 'sample-herons': 'Grey Herons', 'sample-beavers': 'Busy Beavers' },
    colleagues: 9,
  },
  { id: 'weeks', ...IN_WEEKS, ...days(-4, 9), colleagues: 5, withRobin: true },
  {
    id: 'steps',
    ...about('plan-leaner', ['Step It Up', 'Schritt für Schritt'], STEPS),
    ...steps(200_000),
    showInvite: false,
    colleagues: 7,
    withRobin: true,
  },
  {
    id: 'upcoming',
    ...IN_WEEKS,
    ...about('plan-stronger', ['Next Level', 'Nächste Stufe'], HABIT),
    ...days(6, 19),
    showInvite: false,
    colleagues: 3,
    withRobin: true,
  },
  {
    id: 'reached',
    ...about('category-yoga', ['Three Good Days', 'Drei gute Tage'], HABIT),
    ...activeDays(3),
    ...days(-10, 3),
    colleagues: 6,
    withRobin: true,
  },
  {
    id: 'ended',
    ...about('plan-fitter', ['Kick-Off Month', 'Auftaktmonat'], MINUTES),
    ...days(-40, -11),
    colleagues: 8,
    withRobin: true,
  },
  {
    id: 'draft',
    ...about('forward-stretch', ['Stretch Break', 'Dehnpause'], HABIT),
    ...activeDays(10),
    ...days(14, 27),
    state: 'draft',
  },
  {
    id: 'invitation',
    ...about('category-stretching', ['Lunchtime Movers', 'Bewegte Mittagspause'], MINUTES),
    ...days(-2, 11),
    perMemberMinutesGoal: 90,
    colleagues: 4,
  },
  {
    id: 'public-minutes',
    ...about('plan-custom', ['Everybody Moves: Minutes', 'Alle in Bewegung: Minuten'], MINUTES),
    ...PUBLIC,
    colleagues: 4,
  },
  {
    id: 'public-steps',
    ...about('plan-leaner', ['Everybody Moves: Steps', 'Alle in Bewegung: Schritte'], STEPS),
    ...steps(210_000),
    ...PUBLIC,
    colleagues: 2,
  },
  {
    id: 'example-habit',
    ...about('category-yoga', ['Build a Habit', 'Eine neue Gewohnheit'], HABIT),
    ...activeDays(15),
    ...days(0, 20),
    ...example(1),
  },
  {
    id: 'example-steps',
    ...about('plan-leaner', ['10,000 a Day', '10.000 am Tag'], STEPS),
    ...steps(140_000),
    ...days(0, 13),
    ...example(2),
  },
  { id: 'example-weeks', ...IN_WEEKS, ...days(0, 13), ...example(3) },
];

/**
 * The option ids are written with the prefix that the seeding adds, so they must change together
 * with the ids of the two public samples. The banner's days, from -3 to 12, enclose their start on
 * day 5.
 */
const BANNER: ChallengeBanner = {
  id: 'sample-banner',
  ...about(
    'blue-bg',
    ['Everybody Moves', 'Alle in Bewegung'],
    ['Four weeks, all companies. Pick minutes or steps.', 'Vier Wochen, alle Firmen. Wähle Minuten oder Schritte.'],
  ),
  active: ['alpha'],
  challengeOptions: [{ challengeId: 'sample-public-minutes' }, { challengeId: 'sample-public-steps' }],
  showJoinChallengeBanner: dayIn(-3),
  challengeStartDate: PUBLIC.challengeStartDate,
  hideJoinChallengeBanner: dayIn(12),
  learnMoreUrl: null,
};

/** Made-up weeks, different for each colleague. Only the figures that follow from them are stored. */
const colleague = (person: ChallengePerson, index: number): Person => ({
  ...person,
  workoutLogs: integerRange(0, HISTORY_DAYS)
    .filter((daysAgo) => (daysAgo + index) % (2 + (index % 3)) === 0)
    .map((daysAgo) => ({
      timestampMillis: logStamp(daysAgo).timestampMillis - index * 7 * 60_000,
      slug: WEEKS.flat()[(daysAgo + index) % 6],
      minutesCompleted: 10 + ((daysAgo * 7 + index * 11) % 35),
    })),
  learningLibraryLogs: [],
  stepLogs: sampleStepLogs(HISTORY_DAYS).map((day) => {
    // The first nine colleagues get nine different shares between 0.6 and 1.4: index 0 gives 0.6,
    // index 1 gives 1.0, index 2 gives 1.4 and index 3 gives 0.9. Steps and distance take the same
    // share, so they stay in proportion.
    const share = 0.6 + ((index * 4) % 9) / 10;
    return {
      ...day,
      stepCount: Math.round(day.stepCount * share),
      distanceMeters: Math.round(day.distanceMeters * share),
    };
  }),
});

/**
 * The figures are counted from copies of the logs that name this challenge alone. The person's own
 * logs stay as they are, since the same person takes part in several samples.
 */
function membership(challenge: StoredChallenge, person: Person, teamId?: string): CountedMember {
  const workoutLogs = person.workoutLogs.map((log) => ({ ...log, challengeIds: [challenge.id] }));
  return {
    uid: person.uid,
    firstName: person.firstName ?? '',
    lastName: person.lastName ?? '',
    challengeGroupId: teamId ?? null,
    orgId: SAMPLE_ORGANIZATION,
    deleted: false,
    ...memberFigures(challenge, { ...person, workoutLogs }),
  };
}

async function readRobin(firestore: Firestore): Promise<Person> {
  // Workouts are bounded by a time in milliseconds and step logs by a day key, so each query
  // brings its own field and first value.
  const since = async <Log>(logs: string, field: string, first: unknown) =>
    (await firestore.collection(`users/robin/${logs}`).where(field, '>=', first).get()).docs.map(
      (log) => log.data() as Log,
    );
  const [workoutLogs, stepLogs] = await Promise.all([
    since<WorkoutLog>('workoutLogs', 'timestampMillis', logStamp(HISTORY_DAYS).timestampMillis),
    since<StepLogDoc>('stepLogs', 'stepDay', dayIn(-HISTORY_DAYS)),
  ]);
  return { uid: 'robin', firstName: 'Robin', lastName: 'Rivers', workoutLogs, learningLibraryLogs: [], stepLogs };
}

/** Robin's figures are counted anew with the next workout, so the pins and the earlier logs must name the challenges. */
async function pinForRobin(firestore: Firestore, { workoutLogs }: Person, challenges: StoredChallenge[]) {
  // A batch is written as a whole or not at all, and an update fails for a missing document. So
  // Robin's document has to exist, or no log is marked either.
  const batch = firestore.batch();
  for (const { id, challengeStartDate } of challenges) {
    const pin = { challengeId: id, joinedOnTimeStampMillis: Date.now() };
    // The dotted path replaces this one pin and leaves those of other challenges alone.
    batch.update(firestore.doc('users/robin'), `challenges.${id}`, pin);
    for (const log of workoutLogs) {
      // A log from the starting day itself counts. "upcoming" starts in 6 days, so it gets a pin
      // but marks no log; a log without a time falls into 1970 and is skipped.
      if (toDayKey(log.timestampMillis ?? 0) < (challengeStartDate ?? '')) continue;
      // The union keeps the ids that other challenges added to the same log, and seeding twice
      // adds no duplicate.
      batch.update(firestore.doc(`users/robin/workoutLogs/${log.id}`), { challengeIds: FieldValue.arrayUnion(id) });
    }
  }
  await batch.commit();
}

/** A challenge of every kind and in every state, dated from today. */
export async function seedChallenges({ firestore }: Cloud): Promise<void> {
  const robin = await readRobin(firestore);
  const company = SAMPLE_ORGANIZATIONS.find(({ id }) => id === SAMPLE_ORGANIZATION);
  // Nine is the most that a sample asks for. They are made once, so a colleague has the same logs
  // in each challenge.
  const everybody = (company?.colleagues ?? []).slice(0, 9).map(colleague);
  const robins: StoredChallenge[] = [];
  const documents = SAMPLES.flatMap(({ id, colleagues = 0, withRobin, teams = {}, ...fields }) => {
    const challenge = challengeWith({
      orgId: SAMPLE_ORGANIZATION,
      createdByUid: 'olivia',
      ...fields,
      id: `sample-${id}`,
    });
    // Colleagues come first, so Robin's presence doesn't shift their places in the teams.
    const people = [...everybody.slice(0, colleagues), ...(withRobin ? [robin] : [])];
    // With nine people, places 0 to 3 fill the first team, 4, 6 and 8 go to the second, 5 and 7 to
    // the third. Without teams there is no key to find, and the member is stored with null.
    const teamOf = (index: number) => Object.keys(teams)[index < TEAM_SIZE ? 0 : 1 + (index % 2)];
    if (withRobin) robins.push(challenge);
    return challengeDocuments(
      challenge,
      people.map((person, index) => membership(challenge, person, teamOf(index))),
      teams,
    );
  });
  // The two can run side by side because they write different documents. The list of Robin's
  // challenges is complete by now, as the loop above fills it without waiting for anything.
  await Promise.all([
    writeDocuments(firestore, new Map([...documents, [`challenge-banners/${BANNER.id}`, BANNER]])),
    pinForRobin(firestore, robin, robins),
  ]);
}
