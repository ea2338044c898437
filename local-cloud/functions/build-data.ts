import { deployment } from '../../src/global/deployment/deployment';
import { isContentDataType } from '../published-content/content-files';
import { callable, Refusal } from './cloud-function';

/** Makes a build of a data type's documents as they stand now; members get it once its version is published. */
export const buildData = callable(async ({ customer, version, dataType, env }, caller, { content }) => {
  if (!caller.isStaff) throw new Refusal('permission-denied', 'Only staff publish content.');
  if (
    typeof customer !== 'string' ||
    typeof env !== 'string' ||
    !isContentDataType(dataType) ||
    !Number.isSafeInteger(version)
  ) {
    throw new Refusal('invalid-argument', 'A build needs a customer, a version, a data type and an environment.');
  }
  await content.build(dataType, { customer, environment: env }, version as number);
  const query = new URLSearchParams({ customer, dataType, env, version: String(version), language: 'en' });
  return { successPath: `${deployment.emulators.functionsUrl}/serveData?${query}` };
});
