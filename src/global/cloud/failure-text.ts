import { translate } from '../translations/translate';
import { isOffline } from './is-offline';

/** What members read of a failure that gives no reason of its own. */
export const unexplainedFailure = (): string =>
  isOffline() ? translate('NO_CONNECTION') : translate('THERE_WAS_AN_ERROR');

/** What staff read of a failed request. Without a network the error itself says no more than "internal [0]". */
export function failureText(error: unknown): string {
  if (isOffline()) return translate('NO_CONNECTION');
  return error instanceof Error ? error.message : String(error);
}
