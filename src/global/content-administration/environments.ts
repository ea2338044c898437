import type { ContentCustomer } from '../../packages/kv-api';

/** The field that publishes a document to each environment that staff deploy. */
export const ENV_FLAG_BY_ENV = { prod: 'isProd', alpha: 'isAlpha', beta: 'isBeta' } as const;

export type DeployEnvironment = keyof typeof ENV_FLAG_BY_ENV;

export const ENV_LABEL_BY_ENV: Record<DeployEnvironment, string> = { prod: 'Prod', alpha: 'Alpha', beta: 'Beta' };

/** In the order in which content travels. */
export const DEPLOY_ENVIRONMENTS: readonly DeployEnvironment[] = ['alpha', 'beta', 'prod'];

/** "all" filters nothing, and nothing is deployed to it. */
export type EnvironmentFilter = DeployEnvironment | 'all';
export type CustomerFilter = ContentCustomer | 'all';

export const DEFAULT_CUSTOMER = 'kavora' satisfies ContentCustomer;
