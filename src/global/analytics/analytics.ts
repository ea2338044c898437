import type { AuthUser } from '../../reducers/auth';
import type { RootState } from '../../reducers/root-state';
import type { AnalyticsEvent as EventName } from './analytics-events';

export { AnalyticsEvent } from './analytics-events';

type Properties = Record<string, unknown>;

/** Product analytics: what members do. The result is the service's and rarely matters. */
export async function trackEvent(event: EventName, properties?: Properties): Promise<unknown> {
  return undefined;
}

/** Sets the member's properties for product analytics. */
export async function identifyUserProperties(properties: Properties): Promise<unknown> {
  return undefined;
}

export async function identifySignedInUser(
  user: Pick<AuthUser, 'uid' | 'emailVerified'>,
  creationTime: string | number | undefined,
  state: RootState,
): Promise<unknown> {
  return undefined;
}

export function initAmplitude(): void {}

export async function trackAppOpened(): Promise<unknown> {
  return undefined;
}

/** Cloud analytics, for the events whose names begin with "kv_fa_". False when no channel took it. */
export function logFirebaseEvent(name: string, parameters: Properties = {}): boolean {
  return false;
}

/** The same, once for each device. */
export async function logFirebaseEventOnce(name: string, parameters?: Properties): Promise<void> {}

export function trackPixelRegistration(): void {}

export function trackPixelAddToCart(plan?: { price?: string; currency?: string; purchaseID?: string }): void {}

export function trackPixelPurchase(price: string, currency: string, productId: string): void {}
