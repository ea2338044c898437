import { fetchOnce } from './early-requests';

interface WebRequest {
  method: string;
  url: string;
  headers?: Record<string, string>;
  /** The body: a record is sent like a form, a text as it is. */
  params?: Record<string, string | number | boolean> | string;
  signal?: AbortSignal;
}

/** A request without a usable answer; status 0 when the server was not reached. */
export class RequestFailure extends Error {
  constructor(
    readonly status: number,
    readonly statusText: string,
  ) {
    super(`request failed: ${status} ${statusText}`);
  }
}

/** Sends a request and answers the JSON that comes back. Every failure rejects with a `RequestFailure`. */
export async function makeRequest<Answer = unknown>(request: WebRequest): Promise<Answer> {
  const { method, url, headers, params, signal } = request;
  let response: Response;
  try {
    const body = typeof params === 'object' ? formText(params) : params;
    const isPlain = method === 'GET' && !body;
    response = await (isPlain ? fetchOnce(url, signal, headers) : fetch(url, { method, headers, body, signal }));
  } catch (error) {
    throw new RequestFailure(0, String(error));
  }
  if (!response.ok) throw new RequestFailure(response.status, response.statusText);
  try {
    return await response.json();
  } catch {
    throw new RequestFailure(response.status, response.statusText);
  }
}

function formText(params: Record<string, string | number | boolean>): string {
  return Object.entries(params)
    .map((pair) => pair.map(encodeURIComponent).join('='))
    .join('&');
}
