import { deployment, isEmulatorPage } from '../deployment/deployment';

const { mfp, strava, fitbit } = deployment.fitnessServices;
const standIn = `${deployment.emulators.functionsUrl}/fitnessServices`;

/** The local cloud stands in for the three services, and for the return pages that lie outside the application. */
export const standInServices: typeof deployment.fitnessServices = {
  mfp: { ...mfp, host: `${standIn}/mfp`, returnUrl: `${standIn}/mfp/return` },
  strava: { ...strava, host: `${standIn}/strava`, returnUrl: `${standIn}/strava/return` },
  fitbit: { ...fitbit, host: `${standIn}/fitbit` },
};

export const fitnessServices = isEmulatorPage() ? standInServices : deployment.fitnessServices;
