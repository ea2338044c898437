/** A request that the page began while its scripts were still on their way. */
interface EarlyRequest {
  /** By the page's clock. */
  begunAt: number;
  answer: Promise<Response>;
  abort(): void;
}

declare global {
  /** By address; a finished build brings them, see scripts/early-requests.ts. */
  var earlyRequests: Map<string, EarlyRequest> | undefined;
}

/** Whoever asks later than this wants to know what is true then. */
const FRESH_MS = 10_000;

/** Gets an address, or the answer that is on its way already. Each is taken once. */
export function fetchOnce(url: string, signal?: AbortSignal, headers?: Record<string, string>): Promise<Response> {
  const early = globalThis.earlyRequests?.get(url);
  globalThis.earlyRequests?.delete(url);
  if (!early || performance.now() - early.begunAt > FRESH_MS) return fetch(url, { method: 'GET', headers, signal });
  signal?.addEventListener('abort', early.abort);
  return early.answer;
}
