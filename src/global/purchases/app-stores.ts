import { Capacitor } from '@capacitor/core';
import type { CustomerInfo, MakePurchaseResult, PurchasesOffering } from '@revenuecat/purchases-capacitor';
import { deployment, isEmulatorPage } from '../deployment/deployment';
import { showErrorToast } from '../toast/toast';
import { whileLoading } from '../ui/loading';

/** The store service's name for the access that we sell. */
export const PREMIUM = 'premium';

/** Browsers never need it. */
const loadPlugin = () => import('@revenuecat/purchases-capacitor');

/** From now on, what is bought in the phone's store belongs to this member. Never fails. */
export async function configurePurchases(uid: string): Promise<void> {
  if (!Capacitor.isNativePlatform()) return;
  try {
    const { Purchases, LOG_LEVEL } = await loadPlugin();
    // The detailed log names members and receipts.
    if (isEmulatorPage()) await Purchases.setLogLevel({ level: LOG_LEVEL.DEBUG });
    await Purchases.configure({ apiKey: deployment.payments.revenueCatKey, appUserID: uid });
  } catch (error) {
    console.error('store purchases not set up', error);
  }
}

/** Rejects when the store has nothing to sell. */
export async function getStoreOfferings(): Promise<{ current: PurchasesOffering }> {
  const { Purchases } = await loadPlugin();
  const { current } = await Purchases.getOfferings();
  if (!current?.availablePackages?.length) throw new Error('no products');
  return { current };
}

interface StoreError {
  error?: { message?: string };
  message?: string;
  userCancelled?: boolean | null;
}

/** Nothing when it was not bought. The member is told why, unless they cancelled. */
export async function purchaseStorePackage(productId: string): Promise<MakePurchaseResult | undefined> {
  try {
    return await whileLoading(() => buy(productId));
  } catch (failure) {
    console.error('not purchased', failure);
    const { error, message, userCancelled } = failure as StoreError;
    if (!userCancelled) void showErrorToast(error?.message ?? message ?? String(failure));
    return undefined;
  }
}

async function buy(productId: string): Promise<MakePurchaseResult> {
  const { Purchases } = await loadPlugin();
  const { current } = await getStoreOfferings();
  const aPackage = current.availablePackages.find(({ product }) => product.identifier === productId);
  const purchase = aPackage && (await Purchases.purchasePackage({ aPackage }));
  if (!purchase?.customerInfo.entitlements.active[PREMIUM]) throw new Error('Purchase failed!');
  return purchase;
}

export const restoreStorePurchases = (): Promise<CustomerInfo> =>
  whileLoading(async () => {
    const { Purchases } = await loadPlugin();
    return (await Purchases.restorePurchases()).customerInfo;
  });
