// Every function of the local cloud, under the name that the application calls. A line a feature.

export { buildData } from './build-data';
export { fetchCustomTokenCallable } from './fetch-custom-token';
export { fitbitAuth, fitbitGetAllSteps, fitbitSyncAll } from './fitness-services/fitbit';
export { sendLogToIntegration } from './fitness-services/send-log';
export { fitnessServices } from './fitness-services/stand-in';
export { getCustomWorkout } from './get-custom-workout';
export { mergeUidToAuthUser } from './merge-uid-to-auth-user';
export { personifyEnhanceUser } from './personify-enhance-user';
export { saveWorkoutLogBackup } from './save-workout-log-backup';
export { serveData } from './serve-data';
export { verifyUser } from './verify-user';
