import type { Middleware } from 'redux';
import { deployment } from '../deployment/deployment';

type Recorder = typeof import('logrocket');
type RecorderFilters = NonNullable<Parameters<Recorder['reduxMiddleware']>[0]>;

let recorder: Recorder | undefined;

/** Starts recording the sessions of the beta environment; every other environment records nothing. */
export async function initSessionRecorder(environment: string, release: string): Promise<void> {
  const appId = deployment.analytics.sessionRecorderAppId;
  if (environment !== 'beta' || !appId) return;
  try {
    const { default: service } = await import('logrocket');
    service.init(appId, {
      release,
      dom: { baseHref: `${deployment.betaAppUrl}/` },
      // The console names members' own workouts; requests and the queries of addresses carry tokens.
      console: { isEnabled: false },
      network: { isEnabled: false },
      browser: { urlSanitizer: (url) => url.split('?')[0] },
    });
    recorder = service;
  } catch (error) {
    console.warn('session recorder not available', error);
  }
}

export function identifySessionUser(user: { uid: string; displayName?: string | null; email?: string | null }) {
  recorder?.identify(user.uid, { name: user.displayName ?? '', email: user.email ?? '' });
}

/**
 * Lets the recorder see the store's actions and states, as far as the filters leave them, from the moment it runs.
 * The store is made before the environment is known, so this always belongs into its chain.
 */
export function sessionRecorderMiddleware(filters: RecorderFilters): Middleware {
  return (store) => (next) => {
    let recorded: typeof next | undefined;
    return (action) => {
      recorded ??= recorder?.reduxMiddleware(filters)(store)(next) as typeof next | undefined;
      return (recorded ?? next)(action);
    };
  };
}
