interface JsonRequest {
  method: string;
  url: string;
  headers?: Record<string, string>;
  /** The request's body. */
  params?: BodyInit | null;
}

/** A connection that hangs would otherwise hold whatever waits for it. */
const PATIENCE_MS = 30_000;

/** Why a request failed; status 0 when nobody answered. */
export interface RequestFailure {
  status: number;
  statusText: string;
}

/** Answers the parsed JSON, or the text where the answer is none. Rejects with a `RequestFailure`. */
export async function requestJson<Answer = unknown>({
  method,
  url,
  headers,
  params,
}: JsonRequest): Promise<Answer | string> {
  const noAnswer = () => Promise.reject({ status: 0, statusText: '' } satisfies RequestFailure);
  const signal = AbortSignal.timeout(PATIENCE_MS);
  const response = await fetch(url, { method, headers, body: params, signal }).catch(noAnswer);
  const { ok, status, statusText } = response;
  if (!ok) throw { status, statusText } satisfies RequestFailure;
  const text = await response.text().catch(noAnswer);
  try {
    return JSON.parse(text) as Answer;
  } catch {
    return text;
  }
}
