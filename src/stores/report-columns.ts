import { createStore } from '@stencil/store';
import { translate } from '../global/translations/translate';
import { mapValues } from '../global/utils/map-values';

/** The header of each column that an export of members can carry, by the field of the row that fills it. */
const HEADERS = {
  uid: () => translate('UNIQUE_MEMBER_ID'),
  email: () => translate('EMAIL'),
  firstName: () => translate('FIRST_NAME'),
  lastName: () => translate('LAST_NAME'),
  activeDaysCount: () => translate('TOTAL_ACTIVE_DAYS'),
  activeMinutes: () => translate('TOTAL_MINUTES'),
  assessmentCount: () => translate('TOTAL_ASSESSMENTS'),
  assessmentMinutes: () => translate('TOTAL_ASSESSMENT_MINUTES'),
  distanceMeters: () => `${translate('TOTAL_DISTANCE')} (${translate('UNIT_METERS')})`,
  learningLibraryMinutes: () => translate('TOTAL_CONTENT_MINUTES'),
  learningLibraryViews: () => translate('TOTAL_CONTENT_VIEWS'),
  meditationCount: () => translate('TOTAL_MEDITATIONS'),
  meditationMinutes: () => translate('TOTAL_MEDITATION_MINUTES'),
  stepCount: () => translate('TOTAL_STEPS'),
  workoutCount: () => translate('TOTAL_WORKOUTS'),
  collectionWorkoutCount: () => translate('TOTAL_COLLECTION_WORKOUTS'),
  groups: () => translate('GROUP_ID'),
  groupName: () => translate('GROUP_NAME'),
};

export type ReportColumnKey = keyof typeof HEADERS;

export const MEMBER_REPORT_COLUMN_KEYS = Object.keys(HEADERS) as ReportColumnKey[];

export interface ReportColumn {
  /** Worded when it is read: this module may load before the texts. */
  readonly name: string;
  readonly isChecked: boolean;
}

const column = (key: string, isChecked: boolean): ReportColumn => ({
  get name() {
    return HEADERS[key as ReportColumnKey]();
  },
  isChecked,
});

/** Each group of a member makes a row of its own, so these have to be asked for. */
const GROUP_COLUMNS = ['groups', 'groupName'];

/** Which columns go into an export. All exports share the ticks, until the page is loaded again. */
export const { state: memberReportColumnsStore } = createStore({
  columns: mapValues(HEADERS, (_, key) => column(key, !GROUP_COLUMNS.includes(key))),
});

export function tickReportColumn(key: ReportColumnKey, isChecked: boolean) {
  memberReportColumnsStore.columns = { ...memberReportColumnsStore.columns, [key]: column(key, isChecked) };
}
