interface JsonRequest {
  method: string;
  url: string;
  headers?: Record<string, string>;
  /** The request's body. */
  params?: BodyInit | null;
}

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
  const failure = (status: number, statusText: string): RequestFailure => ({ status, statusText });
  const response = await fetch(url, { method, headers, body: params }).catch(() => Promise.reject(failure(0, '')));
  if (!response.ok) throw failure(response.status, response.statusText);
  const text = await response.text();
  try {
    return JSON.parse(text) as Answer;
  } catch {
    return text;
  }
}
