/*
 * Takes a deployment from the slug check through the question to the build and the restart of the
 * app. Each step waits for the one before, and an objection or a "no" ends the run before anything
 * is built. Errors thrown on the way are logged and shown in an alert, so a caller needs no
 * handling of its own for them.
 */
import { failureText } from '../../../../../global/cloud/failure-text';
import type { ContentDocBase } from '../../../../../global/content-administration/content-doc';
import { type DeployTarget, deployContent } from '../../../../../global/content-administration/deploy-content';
import { DEFAULT_CUSTOMER } from '../../../../../global/content-administration/environments';
import { describeMissingSlugs, validateDeploymentSlugs } from '../../../../../global/content-administration/slugs';
import { reloadApp } from '../../../../../global/environment/new-version';
import { translate } from '../../../../../global/translations/translate';
import { confirmAction, showAlert } from '../../../../../global/ui/alert';
import { whileLoading } from '../../../../../global/ui/loading';
import { showSimpleModal } from '../simple-modal/show-simple-modal';

/** Asks whether to deploy something, such as "alpha environment workouts". */
export const confirmDeployment = (what: string, message?: string): Promise<boolean> =>
  confirmAction({
    header: `Would you like to deploy ${what} now?`,
    message,
    cancel: translate('NO'),
    confirm: translate('YES'),
  });

export function reportFailedDeployment(error: unknown): Promise<void> {
  console.error('not deployed', error);
  return showAlert('The deployment failed', failureText(error));
}

/** The road of a deployment: check, ask, build, show the build, start afresh. */
export async function offerDeployment(target: DeployTarget, documents: readonly ContentDocBase[]): Promise<void> {
  const { dataType, customer, environment } = target;
  const isDefault = customer === DEFAULT_CUSTOMER;
  try {
    // For any other customer this is `false`, so the check is skipped and the run goes on to the
    // question.
    const objection = isDefault && validateDeploymentSlugs(environment, dataType, documents);
    // The `await` keeps a failing alert inside this `try`; a bare `return` would let its rejection
    // pass the `catch`.
    if (objection) return await showAlert(objection);
    // Documents without `customKeys` drop out. Of three with `['a', 'b']`, `['b']` and none,
    // customer `a` keeps the first alone.
    const served = documents.filter(({ customKeys }) => customKeys?.includes(customer));
    const what = isDefault ? `${environment} environment ${dataType}` : customer;
    if (!(await confirmDeployment(what, describeMissingSlugs(environment, dataType, served)))) return;

    const message = `Building data for ${customer}. This could take a minute.`;
    // The build is awaited as an argument, so the modal opens only after it has succeeded, with
    // its result.
    await showSimpleModal('Data created!', await whileLoading(() => deployContent(target), { message }));
    await reloadApp();
  } catch (error) {
    await reportFailedDeployment(error);
  }
}
