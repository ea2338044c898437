import { translate } from '../../../../global/translations/translate';

/** What a connection is good for: a headline and a sentence. */
export function serviceTexts(service: string): [header?: string, subHeader?: string] {
  switch (service) {
    case 'fitbit':
      return [translate('CONNECT_FITBIT_HEADER'), translate('CONNECT_FITBIT_SUBHEADER')];
    case 'mfp':
      return [translate('CONNECT_MFP_HEADER'), translate('CONNECT_MFP_SUBHEADER')];
    case 'strava':
      return [translate('CONNECT_STRAVA_HEADER'), translate('CONNECT_STRAVA_SUBHEADER')];
    case 'health-connect':
      return [translate('CONNECT_HEALTH_CONNECT_HEADER'), translate('CONNECT_HEALTH_CONNECT_SUBHEADER')];
    case 'google-fit':
      return [translate('CONNECT_GOOGLE_FIT_HEADER'), translate('CONNECT_GOOGLE_FIT_SUBHEADER')];
    case 'apple-health':
      return [translate('CONNECT_APPLE_HEALTH_HEADER'), translate('CONNECT_APPLE_HEALTH_SUBHEADER')];
    default:
      return [];
  }
}

/** The phone's plugin fails with an error, with a record that has one, or with a plain text. */
export function connectionFailureText(failure: unknown): string {
  const { message, error } = Object(failure) as { message?: unknown; error?: unknown };
  return String(message || error || failure);
}
