import { whenIdle } from '../../packages/kv-api';
import { deployment, isEmulatorPage } from '../deployment/deployment';
import { appVersionWithBuild } from '../environment/environment';
import { mapValues } from '../utils/map-values';

const SESSION_TIMEOUT_MS = 70 * 60 * 1000;

interface ProductAnalytics {
  track(event: string, properties?: Record<string, unknown>): unknown;
  identify(properties: Record<string, unknown>): unknown;
  setUserId(uid: string): void;
}

/** The ids of invites and the codes that give access. */
const SECRET_PARTS = /(\/(?:invite|redeem)\/).*/s;

/** Leaves out what is no analytics service's to see, such as keys and names after the "?"; campaigns are told by theirs. */
export function addressWithoutSecrets(address: string): string {
  const [path, query = ''] = address.split('#')[0].split('?');
  const campaign = query.split('&').filter((parameter) => parameter.startsWith('utm_'));
  return path.replace(SECRET_PARTS, '$1') + (campaign.length ? `?${campaign.join('&')}` : '');
}

/** Pages are titled by their headings, and an employee's report by the employee's name. */
const PAGE_TITLE = '[Amplitude] Page Title';

export function withoutSecrets({ [PAGE_TITLE]: _title, ...properties }: Record<string, unknown> = {}) {
  const isAddress = (value: unknown): value is string => typeof value === 'string' && /^(https?:\/)?\//.test(value);
  return mapValues(properties, (value) => (isAddress(value) ? addressWithoutSecrets(value) : value));
}

/** Takes the service's place where there is no account with it: during development and in tests. */
const consoleAnalytics: ProductAnalytics = {
  track: (event, properties) => console.debug('track', event, properties ?? ''),
  identify: (properties) => console.debug('identify', properties),
  setUserId: (uid) => console.debug('identify', uid),
};

let start: () => void;
/** What is sent before the service has started waits for it here. */
export const productAnalytics: Promise<ProductAnalytics> = new Promise<void>((resolve) => {
  start = resolve;
}).then(() => (deployment.analytics.amplitudeApiKey && !isEmulatorPage() ? loadAmplitude() : consoleAnalytics));

/** Starts product analytics as soon as the first screen leaves time for it. */
export const initAmplitude = () => void whenIdle().then(start);

async function loadAmplitude(): Promise<ProductAnalytics> {
  try {
    const amplitude = await import('@amplitude/analytics-browser');
    // Before the start, or it would miss the first page.
    amplitude.add({
      name: 'without-secrets',
      type: 'enrichment',
      execute: async (event) => ({ ...event, event_properties: withoutSecrets({ ...event.event_properties }) }),
    });
    amplitude.init(deployment.analytics.amplitudeApiKey, {
      appVersion: appVersionWithBuild,
      sessionTimeout: SESSION_TIMEOUT_MS,
      autocapture: {
        attribution: false,
        pageViews: true,
        sessions: true,
        formInteractions: true,
        fileDownloads: false,
        elementInteractions: true,
      },
    });
    return {
      track: (event, properties) => amplitude.track(event, properties).promise,
      identify: (properties) =>
        // The reports know one user property that holds the whole record.
        amplitude.identify(new amplitude.Identify().set('properties', properties as never)).promise,
      setUserId: (uid) => amplitude.setUserId(uid),
    };
  } catch (error) {
    console.error('product analytics did not load', error);
    return consoleAnalytics;
  }
}
