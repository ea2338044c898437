/** How a platform's hits are told apart. */
export interface AnalyticsIds {
  trackingId: string;
  appName: string;
}

type Pairs = [name: string, value: string | number][];

type Tracker = (command: string, ...parameters: unknown[]) => void;

const SCRIPT_URL = 'https://www.google-analytics.com/analytics.js';
const COLLECT_URL = 'https://www.google-analytics.com/collect';
const SCRIPT_TIMEOUT = 10_000;

export class SdkUtil {
  /** Adds a script to the page and waits for it. */
  async include(source: string): Promise<void> {
    const script = document.createElement('script');
    script.src = source;
    script.async = false;
    await new Promise<void>((resolve, reject) => {
      const timer = setTimeout(reject, SCRIPT_TIMEOUT);
      script.onload = () => {
        clearTimeout(timer);
        resolve();
      };
      document.body.append(script);
    });
  }
}

/** Sends hits through the service's script once that has loaded, and by the measurement protocol until then. */
export class GoogleAnalyticsClient {
  readonly clientId: string;
  readonly commonParameters: Pairs;
  readonly util = new SdkUtil();
  private tracker?: Tracker;

  constructor(trackingId: string, applicationName: string, language: string) {
    this.loadGA(trackingId).catch(() => console.debug('analytics script not loaded'));
    this.clientId = localStorage.getItem('GoogleAnalyticsClientID') ?? this.uuidv4();
    localStorage.setItem('GoogleAnalyticsClientID', this.clientId);
    this.commonParameters = [
      ['v', 1],
      ['tid', trackingId],
      ['ds', 'app'],
      ['cid', this.clientId],
      ['ul', language],
      ['an', applicationName],
    ];
  }

  async loadGA(trackingId: string): Promise<void> {
    await this.util.include(SCRIPT_URL);
    this.tracker = (window as { ga?: Tracker }).ga;
    this.tracker?.('create', trackingId, 'auto');
    // Else it sends the page's address with every hit, and an invite's or a partner's link names more than the page.
    this.tracker?.('set', 'location', location.origin);
  }

  screenview(page: string) {
    if (this.tracker) {
      this.tracker('set', 'page', page);
      this.tracker('send', 'pageview');
    } else {
      this.postParams([
        ['t', 'pageview'],
        ['dp', page],
        ['dt', page],
      ]);
    }
  }

  event(category: string, action: string, label?: string, value?: number) {
    if (this.tracker) {
      this.tracker('send', 'event', category, action, label, value);
      return;
    }
    const pairs: Pairs = [
      ['t', 'event'],
      ['ec', category],
      ['ea', action],
    ];
    if (label) pairs.push(['el', label]);
    if (value) pairs.push(['ev', value]);
    this.postParams(pairs);
  }

  postParams(pairs: Pairs) {
    const body = [...this.commonParameters, ...pairs].map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
    void this.post(body.join('&'));
  }

  /** A hit that doesn't arrive is lost: analytics must never be in the way. */
  async post(body: string): Promise<void> {
    try {
      const { ok, status } = await fetch(COLLECT_URL, { method: 'POST', body });
      if (!ok) console.warn('Google Analytics error response.', status);
    } catch (error) {
      console.debug('analytics hit not sent', error);
    }
  }

  uuidv4(): string {
    const bytes = crypto.getRandomValues(new Uint8Array(16));
    bytes[6] = (bytes[6] & 15) | 64;
    bytes[8] = (bytes[8] & 63) | 128;
    const hex = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
    return hex.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
  }
}

/** The product's key figures: who starts, plays, registers and pays. */
export class KpiAnalytics {
  readonly ga: GoogleAnalyticsClient;

  /** The hits keep the language that the content client has now. */
  constructor(
    readonly trackingId: string,
    readonly applicationName: string,
    readonly instance: { language: string },
  ) {
    this.ga = new GoogleAnalyticsClient(trackingId, applicationName, instance.language);
    this.firstLaunch();
  }

  readonly workout = {
    start: (slug: string, totalTime?: number) => {
      this.ga.event('workout', 'start', slug, totalTime);
      this.firstWorkout();
    },
    end: (slug: string, minutes?: number) => this.ga.event('workout', 'end', slug, minutes),
    cancel: (slug: string) => this.ga.event('workout', 'cancel', slug),
  };

  readonly auth = {
    signUp: (method: string) => {
      this.ga.event('auth', 'sign-up', method);
      this.registration();
    },
    signIn: (method: string) => this.ga.event('auth', 'sign-in', method),
    signOut: () => this.ga.event('auth', 'sign-out'),
  };

  readonly kpi = {
    revenue: { purchaseSubscription: () => this.ga.event('kpi', 'revenue', 'purchase-subscription') },
  };

  screenview(page: string) {
    this.ga.screenview(page);
  }

  registration() {
    this.ga.event('kpi', 'activation', 'registration');
  }

  firstLaunch() {
    // Spelled as in the reports that count it.
    this.oncePerDevice('kv-api:first-launch', () => this.ga.event('kpi', 'acquistion', 'first-launch'));
  }

  firstWorkout() {
    this.oncePerDevice('kv-api:first-workout', () => this.ga.event('kpi', 'activation', 'first-workout'));
  }

  private oncePerDevice(flag: string, send: () => void) {
    if (localStorage.getItem(flag) === 'true') return;
    send();
    try {
      localStorage.setItem(flag, 'true');
    } catch (error) {
      // Whoever begins a workout must be able to, also on a device without room.
      console.debug('will be counted again', flag, error);
    }
  }
}
