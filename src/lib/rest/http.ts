import { NetworkError } from '@/lib/errors/errors';
import { isPutAway } from '@/platform/appState';

import { noteOutcome } from './outage';

const DEFAULT_TIMEOUT_MS = 40_000;

/** Browsers send no more than this for a page that has gone. */
const MAX_KEPT_ALIVE = 60_000;

export type UploadProgress = { loaded: number; total: number };

export type HttpRequest = {
  method: string;
  url: string;
  headers?: Record<string, string>;
  body?: string | FormData;
  timeout?: number;
  withCredentials?: boolean;
  onUploadProgress?: (progress: UploadProgress) => void;
  /** Ends an upload. */
  signal?: AbortSignal;
};

type HttpResponse = { status: number; data: unknown };

export const isSuccess = (status: number) => status >= 200 && status < 300;

/** A path under `baseUrl`; a full address stays as it is. */
export const resolveUrl = (baseUrl: string, path: string) =>
  /^https?:\/\//i.test(path) ? path : `${baseUrl}/${path.replace(/^\/+/, '')}`;

/** `fetch` for texts, whose wait has an end, and whose failures are a `NetworkError` on every platform. */
export async function fetchWithTimeout(
  url: RequestInfo | URL,
  { signal, ...request }: RequestInit = {},
  timeout = DEFAULT_TIMEOUT_MS,
) {
  const controller = new AbortController();
  const abort = () => controller.abort();
  const timer = setTimeout(abort, timeout);
  signal?.addEventListener('abort', abort);
  try {
    const keepalive = isPutAway() && typeof request.body === 'string' && request.body.length < MAX_KEPT_ALIVE;
    const response = await fetch(url, { ...request, keepalive, signal: controller.signal });
    // The body can stall or break off too, so it is read here.
    const text = await response.text();
    // A gateway answers in the place of a server that is down.
    noteOutcome(url, ![502, 503, 504].includes(response.status));
    return Object.assign(response, {
      text: () => Promise.resolve(text),
      json: () => Promise.resolve(text).then(JSON.parse),
    });
  } catch (error) {
    if (signal?.aborted) throw error;
    noteOutcome(url, false);
    throw new NetworkError(error);
  } finally {
    clearTimeout(timer);
  }
}

function parseBody(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text || undefined;
  }
}

/** `fetch` tells nothing of an upload's progress, and on phones can't stream a file from disk. */
function upload(request: HttpRequest) {
  return new Promise<HttpResponse>((resolve, reject) => {
    const xhr = new XMLHttpRequest();
    xhr.open(request.method, request.url);
    xhr.timeout = request.timeout ?? DEFAULT_TIMEOUT_MS;
    xhr.withCredentials = Boolean(request.withCredentials);
    Object.entries(request.headers ?? {}).forEach((header) => xhr.setRequestHeader(...header));
    xhr.upload.onprogress = ({ loaded, total }) => request.onUploadProgress?.({ loaded, total });
    xhr.onload = () => resolve({ status: xhr.status, data: parseBody(xhr.responseText) });
    xhr.onerror = xhr.ontimeout = xhr.onabort = () => reject(new NetworkError());
    request.signal?.addEventListener('abort', () => xhr.abort());
    xhr.send(request.body);
  });
}

/** Resolves with the answer, whatever its status; rejects only when none came. */
export async function sendRequest(request: HttpRequest): Promise<HttpResponse> {
  const { method, url, headers, body, timeout, withCredentials, onUploadProgress } = request;
  if (body instanceof FormData || onUploadProgress) return upload(request);

  const credentials = withCredentials ? 'include' : 'omit';
  const response = await fetchWithTimeout(url, { method, headers, body, credentials }, timeout);
  return { status: response.status, data: parseBody(await response.text()) };
}
