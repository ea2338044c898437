import { translate } from '../translations/translate';

/** What staff read of a failed request. Without a network the error itself says no more than "internal [0]". */
export function failureText(error: unknown): string {
  if (globalThis.navigator?.onLine === false) return translate('NO_CONNECTION');
  return error instanceof Error ? error.message : String(error);
}
