import { deployment } from '../deployment/deployment';
import { isProductHost } from '../deployment/product-pages';
import { injectScript } from '../html/inject';

declare global {
  interface Window {
    wootricSettings?: Record<string, string | number | null>;
    wootric?: (command: 'run') => void;
  }
}

/**
 * Lets the survey service ask the member now and then how they like us, on the product's own pages only. `createdAt`:
 * when the account was made, in seconds since the epoch.
 */
export async function startCustomerSurvey(email: string | null, uid: string, createdAt: number): Promise<void> {
  const { accountToken, scriptUrl } = deployment.customerSurvey;
  if (!accountToken || !isProductHost(window.location.hostname)) return;
  window.wootricSettings = { email, external_id: uid, created_at: createdAt, account_token: accountToken };
  await injectScript('wootric-script', scriptUrl);
  window.wootric?.('run');
}
