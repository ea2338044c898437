import type { ContentCustomer, ContentDataType } from '../../packages/kv-api';
import { callCloudFunction } from '../cloud/call-cloud-function';
import {
  expectEditsSent,
  nextVersion,
  readCustomerDataVersions,
  readDataVersions,
  setCustomerDataVersion,
  setDataVersions,
} from './data-versions';
import { DEFAULT_CUSTOMER, type DeployEnvironment } from './environments';

export interface DeployTarget {
  dataType: ContentDataType;
  customer: ContentCustomer;
  environment: DeployEnvironment;
}

export const callBuildData = (customer: string, version: number, dataType: ContentDataType, env: DeployEnvironment) =>
  callCloudFunction<{ successPath?: string }>('buildData', { customer, version, dataType, env }, { isLong: true });

/**
 * Builds the next version and then publishes its number; resolves to the build's address. The number is read just now:
 * one from the time the page was opened may be taken, and members who hold that one would never load this build. A build
 * takes a minute, in which a colleague may publish the same number: then this one is made anew under the next.
 */
export async function deployContent(target: DeployTarget): Promise<string> {
  const { dataType, customer, environment } = target;
  await expectEditsSent();
  const version = await readNextVersion(target);
  const build = await callBuildData(customer, version, dataType, environment);
  if (!build) throw new Error('error, not deploying');
  if ((await readNextVersion(target)) !== version) return deployContent(target);

  if (customer === DEFAULT_CUSTOMER) await setDataVersions(dataType, { [environment]: version });
  else await setCustomerDataVersion(customer, version);
  return build.successPath ?? '';
}

const readNextVersion = async ({ dataType, customer, environment }: DeployTarget) =>
  customer === DEFAULT_CUSTOMER
    ? nextVersion(await readDataVersions(dataType), environment)
    : nextVersion(await readCustomerDataVersions(), customer);
