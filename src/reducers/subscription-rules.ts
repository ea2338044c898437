import { now } from '../global/clock/clock';
import { type CurrentAccountStatus, givesAccess, type SubscriptionStatus } from '../global/purchases/account-status';
import { formatDate } from '../global/translations/dates';
import { translate } from '../global/translations/translate';
import type { SubscriptionState } from './subscription';

/** Partners provide the access for as long as the member is theirs: nothing about renewal or expiry is shown. */
export const PARTNER_SUBSCRIPTION_SOURCES = [
  'morvalen',
  'quellmark-physicians',
  'brenmoor-county',
  'tvs',
  'zorvan',
  'solera',
  'pimlow',
  'virgin-pulse',
  'personify-health',
];

const ORGANIZATION_SOURCES = ['organization', 'kavora-youth'];

const THIRTY_DAYS = 30 * 24 * 60 * 60 * 1000;

/** Everyone has at least one free workout. */
export const freeWorkoutsLeft = (count: number, limit?: number | null): number =>
  Math.max(0, Math.max(limit ?? 1, 1) - count);

/** With the last free workout the paywall shows, but the workout can still be played. */
export const shouldShowPaywallFor = (
  isAuthenticated: boolean,
  hasAccess: boolean,
  isFreeWorkout: boolean,
  left: number,
): boolean => isAuthenticated && !isFreeWorkout && !hasAccess && left <= 1;

/** Nothing counts free workouts at present, so whoever has no access has one left for good and is only asked to buy. */
export const canPlayWorkoutFor = (
  isAuthenticated: boolean,
  hasAccess: boolean,
  left: number,
  isFreeWorkout: boolean,
): boolean => !isAuthenticated || isFreeWorkout || hasAccess || left > 0;

/** Before a member's record has come to the device, and for visitors, nobody knows. */
export type Access = 'unknown' | 'none' | 'has';

/** What the member may use, by the last that the device has heard. Every screen asks this and no record. */
export function accessOf({ subscription }: { subscription: Pick<SubscriptionState, 'status'> }): Access {
  if (!subscription.status) return 'unknown';
  return givesAccess(subscription.status) ? 'has' : 'none';
}

/**
 * Both decisions for what the slice knows at the moment. Until a record has come, nobody is asked to buy and nothing is
 * locked: the member may well have paid.
 */
export function accessFlags(
  state: Pick<
    SubscriptionState,
    'status' | 'isAuthenticated' | 'hasAccess' | 'isFreeWorkout' | 'freeWorkoutCount' | 'freeWorkoutLimit'
  >,
): Pick<SubscriptionState, 'shouldShowPaywall' | 'canPlayWorkout'> {
  const { isAuthenticated, hasAccess, isFreeWorkout } = state;
  if (accessOf({ subscription: state }) === 'unknown') return { shouldShowPaywall: false, canPlayWorkout: true };
  const left = freeWorkoutsLeft(state.freeWorkoutCount, state.freeWorkoutLimit);
  return {
    shouldShowPaywall: shouldShowPaywallFor(isAuthenticated, hasAccess, isFreeWorkout, left),
    canPlayWorkout: canPlayWorkoutFor(isAuthenticated, hasAccess, left, isFreeWorkout),
  };
}

const expiryText = (expires: number): string | undefined => formatDate(expires, 'PPP');

/** What the account page says about renewal or expiry; the date is milliseconds or already a text. */
export function subscriptionDescription(
  expires: number | string | null | undefined,
  status: SubscriptionStatus | null | undefined,
  source: string | null | undefined,
): string | undefined {
  const isPartner = PARTNER_SUBSCRIPTION_SOURCES.includes(source ?? '');
  const isOrganization = ORGANIZATION_SOURCES.includes(source ?? '');
  const date = expires && (typeof expires === 'number' ? expiryText(expires) : expires);
  // A record without an end holds 0 or null there.
  const dated = (sentence: string) => (date ? sentence : '');

  switch (status) {
    case 'active':
      if (isPartner) return '';
      return isOrganization
        ? translate('SUBSCRIPTION_ACTIVE_ORG')
        : dated(translate('SUBSCRIPTION_AUTO_RENEW_ON', { date }));
    case 'expiring':
      if (isPartner) return '';
      return dated(
        isOrganization
          ? translate('SUBSCRIPTION_EXPIRING_ORG', { date })
          : translate('SUBSCRIPTION_WILL_EXPIRE_ON', { date }),
      );
    case 'expired':
      return date ? translate('SUBSCRIPTION_EXPIRED_ON', { date }) : translate('SUBSCRIPTION_EXPIRED');
    case 'none':
      return '';
    case 'forever':
      return translate('FOREVER_SUBSCRIPTION_DESC');
    default:
      return undefined;
  }
}

/** The fields that follow from a status record; undefined when the record says nothing. */
export function subscriptionStateFromStatus(
  record: Partial<CurrentAccountStatus> | null | undefined,
  state: SubscriptionState,
): Partial<SubscriptionState> | undefined {
  const status = record?.subscription_status;
  if (!record || !status) return undefined;

  const { source, expires_date: expires, display_source, subscription_translation_id } = record;
  const hasAccess = givesAccess(status);
  if (state.isJustPaid && !hasAccess) return { subscriptionLoaded: true };
  return {
    hasAccess,
    isJustPaid: false,
    isUnnamed: false,
    label: translate(subscription_translation_id),
    description: subscriptionDescription(expires, status, source),
    sourceTranslation: display_source ? translate('SUBSCRIPTION_SOURCE', { source: display_source }) : '',
    status,
    subscriptionLoaded: true,
    source,
    expiration: (expires && expiryText(expires)) || null,
    showExpiringSoon:
      status === 'expiring' &&
      !PARTNER_SUBSCRIPTION_SOURCES.includes(source ?? '') &&
      Boolean(expires && expires - THIRTY_DAYS < now()),
    ...accessFlags({ ...state, status, hasAccess }),
  };
}
