import settings from './deployment-settings.json';
import { isDeviceFull } from './full-device';

/**
 * Addresses, ids and public keys of the deployment. A build for another deployment takes its own file: set
 * KAVORA_DEPLOYMENT to the path of one with the same fields.
 */
export const deployment = settings;

/** The page of the local cloud: there the application turns to the emulators by itself. */
export function isEmulatorPage(): boolean {
  const { appPort, persistentCacheHost } = deployment.emulators;
  const hosts = [`localhost:${appPort}`, `${persistentCacheHost}:${appPort}`];
  return typeof location !== 'undefined' && hosts.includes(location.host);
}

/**
 * Whether the device is to keep documents and unsent writes. The local cloud forgets its data at every start, so there it
 * does only under the host name that the settings give for it.
 */
export const keepsDocuments = (): boolean =>
  !isEmulatorPage() || location.hostname === deployment.emulators.persistentCacheHost;

/** Whether documents and unsent writes outlast the page. */
export const hasPersistentCache = (): boolean => keepsDocuments() && !isDeviceFull();

/** Where the services answer: at their own addresses, or on this machine. */
export const serviceAddresses = isEmulatorPage()
  ? {
      cloudFunctions: deployment.emulators.functionsUrl,
      realtimeDatabase: deployment.emulators.realtimeDatabaseUrl,
      storage: deployment.emulators.storageBaseUrl,
      contentApi: deployment.emulators.contentApiBaseUrl,
      plans: deployment.emulators.contentApiBaseUrl,
      oldContentApi: deployment.emulators.contentApiBaseUrl,
      developmentVersions: deployment.emulators.realtimeDatabaseUrl,
      paymentScript: `${deployment.emulators.functionsUrl}/paymentScript`,
      blog: `${deployment.emulators.functionsUrl}/blogSite`,
    }
  : {
      cloudFunctions: deployment.cloudFunctionsBaseUrl,
      realtimeDatabase: deployment.firebase.databaseURL,
      storage: deployment.storageBaseUrl,
      contentApi: deployment.contentApiBaseUrl,
      plans: deployment.plansBaseUrl,
      oldContentApi: deployment.oldContentApiBaseUrl,
      developmentVersions: deployment.developmentVersionsBaseUrl,
      paymentScript: deployment.payments.stripeScriptUrl,
      blog: deployment.blogSiteUrl,
    };

/** The public assets: pictures, clips and sounds lie below this address. */
export const assetsBaseUrl = `${serviceAddresses.storage}/${deployment.assetsBucket}`;
