/*
 * Writes an inline script that starts requests before the application's own code can run.
 * Addresses and lists are filled in during the build, while the page itself picks between
 * emulators and deployment by its host. It keeps every request in `window.earlyRequests` under its
 * full URL, with its start time, its answer and a way to abort it. The versions are asked for on
 * each start, content only where the device has no stored state.
 */
import { SUPPORTED_LANGUAGES } from '../src/global/translations/languages';
import { CONTENT_DATA_TYPES } from '../src/packages/kv-api/records';

/**
 * The part of the deployment settings that the script needs. All of it can be read in the page's
 * source, so nothing secret belongs here.
 */
interface ServiceAddresses {
  betaAppUrl: string;
  firebase: { databaseURL: string };
  cloudFunctionsBaseUrl: string;
  contentApiBaseUrl: string;
  contentApiPublicKey: string;
  emulators: {
    appPort: number;
    persistentCacheHost: string;
    functionsUrl: string;
    realtimeDatabaseUrl: string;
    contentApiBaseUrl: string;
  };
}

/**
 * For the page's head: asks which content is current while the scripts are on their way, and on a device that is new to
 * the application begins to download it. The content client takes the answers, see `fetchOnce`.
 */
export function earlyRequestScript(settings: ServiceAddresses): string {
  const { betaAppUrl, firebase, cloudFunctionsBaseUrl, contentApiBaseUrl, contentApiPublicKey, emulators } = settings;
  // Compared with `location.host`, which includes the port: `localhost` on another port than
  // `appPort` counts as deployed.
  const hosts = ['localhost', emulators.persistentCacheHost].map((host) => `${host}:${emulators.appPort}`);
  // This list and the next must keep the order in which the page takes them apart: database,
  // functions, content API.
  const emulated = [emulators.realtimeDatabaseUrl, emulators.functionsUrl, emulators.contentApiBaseUrl];
  const deployed = [firebase.databaseURL, cloudFunctionsBaseUrl, contentApiBaseUrl];
  // The lessons come from the database of documents.
  const downloads = CONTENT_DATA_TYPES.filter((type) => type !== 'learningLibrary');
  // The script must stand behind at least two deferred ones, as it waits for the last but one to
  // load. Answers read here are cloned, since a body can be read only once and the application
  // still needs it. For the language, `es-MX` becomes `esla` and `es-ES` becomes `es`; one that
  // isn't supported becomes `en`. If a version file holds null, version 0 is requested; if it
  // merely lacks the environment, nothing is downloaded. The empty `catch` handlers keep a failed
  // request from surfacing as an unhandled rejection, while its entry stays in the map.
  return `<script>
  (() => {
    const isEmulated = ${JSON.stringify(hosts)}.includes(location.host);
    const [database, functions, contentApi] = isEmulated ? ${JSON.stringify(emulated)} : ${JSON.stringify(deployed)};
    const requests = (window.earlyRequests = new Map());
    const begin = (url, headers) => {
      const controller = new AbortController();
      const answer = fetch(url, { headers, signal: controller.signal });
      answer.catch(() => {});
      requests.set(url, { begunAt: performance.now(), answer, abort: () => controller.abort() });
      return answer;
    };
    begin(database + '/dataVersions.json');
    begin(database + '/customerDataVersions.json');
    const versions = ${JSON.stringify(CONTENT_DATA_TYPES)}.map((type) => [type, begin(database + '/' + type + 'DataVersions.json')]);
    try {
      if (localStorage.getItem('CapacitorStorage.kv:state')) return;
    } catch {
      return;
    }
    // A newcomer's, as in \`contentEnvironmentFor\`.
    const env = isEmulated ? 'alpha' : location.origin === ${JSON.stringify(betaAppUrl)} ? 'beta' : 'prod';
    const [device, region] = navigator.language.toLowerCase().split(/[-_]/);
    const own = device === 'es' && region && region !== 'es' ? 'esla' : device;
    const language = ${JSON.stringify(SUPPORTED_LANGUAGES)}.includes(own) ? own : 'en';
    // The goals stand behind two requests, one after the other.
    begin(
      contentApi + '/v1/customers/get_signed_urls?' + new URLSearchParams({ locale: language, env }),
      { 'Api-Public-Key': ${JSON.stringify(contentApiPublicKey)} },
    )
      .then((response) => response.clone().json())
      .then(({ goals }) => goals && begin(goals))
      .catch(() => {});
    // Beside the start's code they would delay it on a slow line; behind it, they travel while it runs.
    const scripts = [...document.scripts].filter(({ defer }) => defer);
    const travelled = new Promise((resolve) => scripts.at(-2).addEventListener('load', resolve));
    travelled.then(() => document.fonts.load('1em Muli')).catch(() => {});
    for (const [dataType, answer] of versions) {
      if (!${JSON.stringify(downloads)}.includes(dataType)) continue;
      Promise.all([answer.then((response) => response.clone().json()), travelled])
        .then(([byEnvironment]) => {
          const version = byEnvironment ? byEnvironment[env] : 0;
          const query = new URLSearchParams({ customer: 'kavora', dataType, env, version, language });
          if (version !== undefined) begin(functions + '/serveData?' + query);
        })
        .catch(() => {});
    }
  })();
</script>`;
}
