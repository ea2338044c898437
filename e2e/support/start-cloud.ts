import { pageUrl } from '../../local-cloud/addresses';
import { startLocalCloud } from '../../local-cloud/start';

/** Gives the journeys a local cloud: the one that runs already, or one of their own. */
export default async function startCloud(): Promise<(() => Promise<void>) | undefined> {
  const isRunning = await fetch(pageUrl).then(
    () => true,
    () => false,
  );
  return isRunning ? undefined : (await startLocalCloud()).stop;
}
