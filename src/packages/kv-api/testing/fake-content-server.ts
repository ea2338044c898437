import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { deflateSync, gzipSync } from 'node:zlib';
import { CONTENT_DATA_TYPES, type ContentAddresses, type ContentDataType } from '../records';

type Builds = Partial<Record<ContentDataType, (language: string) => unknown>>;

/** The services behind a content client, for tests: builds and goals by language, versions, and a log of requests. */
export async function startFakeContentServer() {
  const state = {
    builds: {} as Builds,
    goals: (language: string): unknown => [{ slug: 'leaner', plans: [{ slug: 'leaner-beginner', name: language }] }],
    versions: Object.fromEntries(CONTENT_DATA_TYPES.map((type) => [type, 1])) as Record<string, number>,
    goalsVersion: 1,
    customerVersions: { norvale: 1 } as Record<string, number>,
    /** Any further answers, by path and query. */
    records: {} as Record<string, unknown>,
    /** Answers every request with a failure, like a network that is down. */
    isDown: false,
    /** The path of the only requests that fail. */
    refused: '',
    /** Holds a request back until the promise settles. */
    hold: (_url: URL): Promise<void> | undefined => undefined,
    requests: [] as URL[],
  };

  const answer = (url: URL): string | Buffer | undefined => {
    const [, name = ''] = url.pathname.split('/');
    const language = url.searchParams.get('language') ?? '';
    const record = state.records[url.pathname + url.search];
    if (record !== undefined) return JSON.stringify(record);
    if (name === 'serveData') {
      const items = state.builds[url.searchParams.get('dataType') as ContentDataType]?.(language) ?? [];
      return deflateSync(JSON.stringify(items));
    }
    if (name === 'v1')
      return JSON.stringify({ goals: `${url.origin}/goals?language=${url.searchParams.get('locale')}` });
    if (name === 'goals') return gzipSync(JSON.stringify(state.goals(language))).toString('base64');
    if (name === 'dataVersions.json') return JSON.stringify({ prod: { goals: state.goalsVersion } });
    if (name === 'customerDataVersions.json') return JSON.stringify(state.customerVersions);
    const type = /^(\w+)DataVersions\.json$/.exec(name)?.[1];
    return type && JSON.stringify({ prod: state.versions[type], beta: state.versions[type] });
  };

  const server = createServer(async (request, response) => {
    const url = new URL(request.url ?? '', `http://${request.headers.host}`);
    state.requests.push(url);
    await state.hold(url);
    const body = state.isDown || url.pathname === state.refused ? undefined : answer(url);
    response.writeHead(body === undefined ? 503 : 200).end(body);
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;

  return Object.assign(state, {
    addresses: {
      realtimeDatabase: address,
      cloudFunctions: address,
      contentApi: address,
      plans: address,
      oldContentApi: address,
      developmentVersions: address,
    } satisfies ContentAddresses,
    /** The builds that were asked for since the last call, as "type:language", in alphabetical order. */
    takeDownloads(): string[] {
      const taken = state.requests.splice(0).filter(({ pathname }) => pathname === '/serveData');
      return taken.map(({ searchParams: query }) => `${query.get('dataType')}:${query.get('language')}`).sort();
    },
    stop: () => new Promise((resolve) => server.close(resolve).closeAllConnections()),
  });
}
