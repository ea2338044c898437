import {
  ADMIN_DATA_TYPES,
  type AdminDataTypeName,
  adminListPath,
  TRANSLATED_DATA_TYPES,
} from '../../../global/content-administration/admin-data-types';
import { type RouteRecord, route } from './route-record';

const dataTypes = Object.keys(ADMIN_DATA_TYPES) as AdminDataTypeName[];

const generatedRoutes: RouteRecord[] = [
  ...dataTypes.map((dataType) => route(adminListPath(dataType), `kv-${ADMIN_DATA_TYPES[dataType].key}-admin-page`)),
  ...dataTypes.map((dataType) =>
    route(`${adminListPath(dataType)}/:slug`, `kv-edit-${ADMIN_DATA_TYPES[dataType].key}`),
  ),
  ...[...TRANSLATED_DATA_TYPES, 'aiAudio' as const, 'uiTranslations' as const].map((dataType) =>
    route(`${adminListPath(dataType)}/:slug/translations`, 'firestore-data-translation-edit'),
  ),
];

/** The pages of our own staff. Of two routes with one path the first wins, so those made by hand stand first. */
export const STAFF_ROUTES: RouteRecord[] = [
  route('/test-ads', 'kv-test-ads-page'),
  route('/view-promos', 'kv-view-promos-page'),
  route('/data-admin', 'kv-firestore-data-settings-page'),
  route('/assessment-admin', 'kv-assessment-admin-page'),
  route('/assessment-admin/assessments', 'kv-assessment-admin-page', { activeSegment: 'assessments' }),
  route('/assessment-admin/exercises', 'kv-assessment-admin-page', { activeSegment: 'assessmentExercises' }),
  route('/assessment-admin/exercises/:urlSlug', 'kv-edit-assessment-exercise-page'),
  // An assessment is edited in two steps, which only open from its list.
  route('/assessment-admin/assessments/:slug', 'kv-assessment-admin-page'),
  route('/ai-audio-admin', 'kv-ai-audio-admin-page'),
  // A script, too, is only edited from its list.
  route('/ai-audio-admin/:slug', 'kv-ai-audio-admin-page'),
  route('/view-challenge-banners', 'kv-view-challenge-banners-page'),
  route('/view-challenges', 'kv-view-challenges-page'),
  route('/challenge-examples', 'kv-challenge-examples'),
  route('/test-recommendations', 'kv-test-recommended-collection-page'),
  route('/test-workout-recommendations', 'kv-test-recommended-workouts-page'),
  route('/test-billboards', 'kv-test-billboards-page'),
  ...generatedRoutes,
];
