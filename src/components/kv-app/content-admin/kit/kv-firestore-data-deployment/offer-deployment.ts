import { failureText } from '../../../../../global/cloud/failure-text';
import type { ContentDocBase } from '../../../../../global/content-administration/content-doc';
import { type DeployTarget, deployContent } from '../../../../../global/content-administration/deploy-content';
import { deployedContentStore, isDeployed } from '../../../../../global/content-administration/deployed-content';
import { DEFAULT_CUSTOMER, ENV_FLAG_BY_ENV } from '../../../../../global/content-administration/environments';
import { reportMissingSlugs, validateDeploymentSlugs } from '../../../../../global/content-administration/slugs';
import { reloadApp } from '../../../../../global/environment/new-version';
import { translate } from '../../../../../global/translations/translate';
import { confirmAction, showAlert } from '../../../../../global/ui/alert';
import { whileLoading } from '../../../../../global/ui/loading';
import { showSimpleModal } from '../simple-modal/show-simple-modal';

const NAMES_SHOWN = 5;

/** Names what members of the environment haven't had yet, whoever made it; nothing unless its build is known. */
export function describeNews({ dataType, customer, environment }: DeployTarget, documents: readonly ContentDocBase[]) {
  const builds = deployedContentStore.state.allKvApi;
  if (customer !== DEFAULT_CUSTOMER || !builds[environment]?.[dataType]) return '';
  const names = documents
    .filter((item) => item[ENV_FLAG_BY_ENV[environment]] && item.customKeys?.includes(customer))
    .filter((item) => !isDeployed({ ...item, dataType }, environment, builds))
    .map(({ name, slug, id }) => name || slug || id);
  const more = names.length - NAMES_SHOWN;
  const list = names.slice(0, NAMES_SHOWN).join(', ') + (more > 0 ? ` and ${more} more` : '');
  return list && ` New there: ${list}.`;
}

/** Asks whether to deploy something, such as "alpha environment workouts". */
export async function confirmDeployment(what: string, news = ''): Promise<boolean> {
  return confirmAction({
    header: `Would you like to deploy ${what} now?`,
    message: `Everything that colleagues have changed since the last deployment goes along.${news}`,
    cancel: translate('NO'),
    confirm: translate('YES'),
  });
}

export function reportFailedDeployment(error: unknown): Promise<void> {
  console.error('not deployed', error);
  return showAlert('The deployment failed', failureText(error));
}

/** The road of a deployment: check, ask, build, show the build, start afresh. */
export async function offerDeployment(target: DeployTarget, documents: readonly ContentDocBase[]): Promise<void> {
  const { dataType, customer, environment } = target;
  const isDefault = customer === DEFAULT_CUSTOMER;
  try {
    const served = documents.filter(({ customKeys }) => customKeys?.includes(customer));
    const objection = isDefault
      ? validateDeploymentSlugs(environment, dataType, documents)
      : reportMissingSlugs(environment, dataType, served);
    if (objection) return await showAlert(objection);
    const what = isDefault ? `${environment} environment ${dataType}` : customer;
    if (!(await confirmDeployment(what, describeNews(target, documents)))) return;

    const message = `Building data for ${customer}. This could take a minute.`;
    await showSimpleModal('Data created!', await whileLoading(() => deployContent(target), { message }));
    await reloadApp();
  } catch (error) {
    await reportFailedDeployment(error);
  }
}
