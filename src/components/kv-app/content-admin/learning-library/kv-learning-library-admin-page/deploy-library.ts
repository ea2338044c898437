import { raiseDataVersion } from '../../../../../global/content-administration/data-versions';
import { reloadApp } from '../../../../../global/environment/new-version';
import { whileLoading } from '../../../../../global/ui/loading';
import { confirmDeployment, reportFailedDeployment } from '../../kit/kv-firestore-data-deployment/offer-deployment';

/** Members read the library from its documents, so there is no build: a higher number makes them read again. */
export async function alertDeployCurrent(environment: string): Promise<void> {
  if (!(await confirmDeployment(`${environment} environment Learning Library`))) return;
  await whileLoading(() => raiseDataVersion('learningLibrary', environment)).then(reloadApp, reportFailedDeployment);
}
