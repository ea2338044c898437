// Every function of the local cloud, under the name that the application calls. A line a feature.

export { intercomAddTagToContact } from './add-support-tag';
export { billingPage, stripeGetUpcomingInvoice, stripeLaunchBillingPortal } from './billing';
export { blogSite } from './blog-site';
export { buildData } from './build-data';
export {
  checkoutPage,
  getStripeCoupon,
  paymentScript,
  stripeGetCheckoutSession,
  stripeLaunchCheckout,
} from './checkout';
export { consumeAccessCode } from './consume-access-code';
export { fetchCustomTokenCallable } from './fetch-custom-token';
export { fitbitAuth, fitbitGetAllSteps, fitbitSyncAll } from './fitness-services/fitbit';
export { sendLogToIntegration } from './fitness-services/send-log';
export { fitnessServices } from './fitness-services/stand-in';
export { getCustomWorkout } from './get-custom-workout';
export { mergeUidToAuthUser } from './merge-uid-to-auth-user';
export * from './partners';
export * from './people';
export { getReportData } from './reports/get-report-data';
export { sampleCurriculum } from './sample-curriculum';
export { saveWorkoutLogBackup } from './save-workout-log-backup';
export { serveData } from './serve-data';
export { textToSpeech } from './text-to-speech';
export { updateTranslations } from './update-translations';
export { verifyUser } from './verify-user';
