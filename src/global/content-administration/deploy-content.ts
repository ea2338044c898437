import type { ContentCustomer, ContentDataType } from '../../packages/kv-api';
import { callCloudFunction } from '../cloud/call-cloud-function';
import {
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
  callCloudFunction<{ successPath?: string }>('buildData', { customer, version, dataType, env });

/**
 * Builds the next version and then publishes its number; resolves to the build's address. The number is read just now:
 * one from the time the page was opened may be taken, and members who hold that one would never load this build.
 */
export async function deployContent({ dataType, customer, environment }: DeployTarget): Promise<string> {
  const isDefault = customer === DEFAULT_CUSTOMER;
  const version = isDefault
    ? nextVersion(await readDataVersions(dataType), environment)
    : nextVersion(await readCustomerDataVersions(), customer);

  const build = await callBuildData(customer, version, dataType, environment);
  if (!build) throw new Error('error, not deploying');

  if (isDefault) await setDataVersions(dataType, { [environment]: version });
  else await setCustomerDataVersion(customer, version);
  return build.successPath ?? '';
}
