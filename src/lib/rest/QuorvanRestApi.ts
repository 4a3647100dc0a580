/*
 * Turns a method, a path and options into one HTTP request, and its outcome into a body or an
 * `APIError`. The public methods share `send`, which has `buildRequest` work out address and
 * headers, passes the result to `sendRequest`, and tells `onError` of a failure before it throws.
 * The configuration holds functions for what can change, such as address and token, so these are
 * read anew for each call.
 */
import { APIError } from '@/lib/errors/errors';

import { type HttpRequest, isSuccess, resolveUrl, sendRequest } from './http';

type HeaderRecord = Record<string, string>;

type RequestOptions = Pick<HttpRequest, 'timeout' | 'onUploadProgress' | 'signal'> & {
  /** A record, sent as JSON, or a multipart form. */
  data?: object;
  /** Replaces every default header. */
  overrideHeaders?: HeaderRecord;
  /**
   * Spread after the defaults, so a header of the same name wins. It has no effect together with
   * `overrideHeaders`.
   */
  extraHeaders?: HeaderRecord;
  skipAuth?: boolean;
  queryParams?: Record<string, string | number | boolean | null | undefined>;
};

export type RestFailure = {
  request: HttpRequest;
  error: APIError;
  /** The token in whose name the API was asked; absent for other hosts and anonymous calls. */
  sentToken?: string;
};

type RestConfiguration = {
  baseUrlProvider: () => string;
  userTokenProvider?: () => string;
  deviceUUIDProvider?: () => Promise<string>;
  actAsUserProvider?: () => string | undefined;
  previewIdProvider?: () => string | undefined;
  clientPlatform?: string;
  userAgentOverride?: string;
  quorvanClient?: string;
  clientVersion?: string;
  /** Hears of every failure before the caller does. */
  onError?: (failure: RestFailure) => void;
  /**
   * Lets cookies go with calls to the API, and adds the CSRF header to those that aren't a GET.
   */
  useCookieAuth?: boolean;
};

/** Someone who acts as another user still signs in, and reads their identity, as themselves. */
const isIdentityEndpoint = (method: string, path: string) =>
  /^\/?auth\//.test(path) || (method === 'GET' && /^\/?users\/me\/?$/.test(path));

/**
 * Undefined where there is no `document` or no such cookie; `presentEntries` then leaves the
 * header out.
 */
const readCsrfToken = () => /(?:^|; )csrftoken=([^;]*)/.exec(globalThis.document?.cookie ?? '')?.[1];

/**
 * Drops null, undefined and empty strings but keeps 0 and false: `{ a: 0, b: '' }` becomes `[['a',
 * '0']]`. Headers rely on this too, as an undefined one would otherwise be sent as the text
 * "undefined".
 */
const presentEntries = (record: object) =>
  Object.entries(record)
    .filter(([, value]) => value != null && value !== '')
    .map(([key, value]): [string, string] => [key, String(value)]);

/**
 * A path may bring a query of its own: `/things?a=1` with `{ b: 2 }` ends in `?a=1&b=2`.
 */
function buildUrl(baseUrl: string, path: string, queryParams: RequestOptions['queryParams'] = {}) {
  const url = resolveUrl(baseUrl, path);
  const query = new URLSearchParams(presentEntries(queryParams)).toString();
  return query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url;
}

/** A REST client whose methods resolve with the answer's body and reject with an `APIError`. */
export class QuorvanRestApi {
  private readonly configuration: RestConfiguration;

  constructor(configuration: RestConfiguration) {
    this.configuration = configuration;
  }

  /**
   * These are arrow functions in fields, so they keep `this` when they are taken off the instance,
   * as `api.ts` does.
   */
  get = <T = unknown>(path: string, options?: RequestOptions) => this.send<T>('GET', path, options);
  post = <T = unknown>(path: string, options?: RequestOptions) => this.send<T>('POST', path, options);
  patch = <T = unknown>(path: string, options?: RequestOptions) => this.send<T>('PATCH', path, options);
  del = <T = unknown>(path: string, options?: RequestOptions) => this.send<T>('DELETE', path, options);

  private async send<T>(method: string, path: string, options: RequestOptions = {}) {
    const { request, sentToken } = await this.buildRequest(method, path, options);
    // A rejection becomes undefined, so a call without an answer and one with a failing status
    // take the same path below.
    const response = await sendRequest(request).catch(() => undefined);
    if (response && isSuccess(response.status)) return response.data as T;

    const error = new APIError(response);
    this.configuration.onError?.({ request, error, sentToken });
    throw error;
  }

  private async buildRequest(method: string, path: string, options: RequestOptions) {
    const { data, overrideHeaders, extraHeaders, skipAuth, timeout, onUploadProgress, signal } = options;
    const config = this.configuration;
    const deviceUUID = await config.deviceUUIDProvider?.();
    const baseUrl = config.baseUrlProvider();
    const url = buildUrl(baseUrl, path, options.queryParams);

    // The user's credentials go to the API and to no other host.
    const isForApi = url.startsWith(`${baseUrl}/`);
    // Stays undefined when the default `Authorization` header isn't used, so that a failure is not
    // blamed on a token that wasn't sent.
    const sentToken = isForApi && !skipAuth && !overrideHeaders ? config.userTokenProvider?.() : undefined;
    const mayActAsUser = isForApi && !isIdentityEndpoint(method, path);
    const withCredentials = isForApi && config.useCookieAuth;

    const headers = {
      ...(overrideHeaders ?? {
        Accept: 'application/json',
        // A form's type is written by the platform, which knows its boundary.
        'Content-Type': data instanceof FormData ? undefined : 'application/json',
        'Act-As-User': mayActAsUser ? config.actAsUserProvider?.() : undefined,
        'Client-Platform': config.clientPlatform,
        Authorization: sentToken && `Token ${sentToken}`,
        'User-Agent': config.userAgentOverride,
        'Device-UUID': deviceUUID,
        'x-preview-id': config.previewIdProvider?.(),
        'Quorvan-Client': config.quorvanClient,
        'Quorvan-Client-Version': config.clientVersion,
        ...extraHeaders,
      }),
      'X-CSRFToken': withCredentials && method !== 'GET' ? readCsrfToken() : undefined,
    };

    const request: HttpRequest = {
      method,
      url,
      headers: Object.fromEntries(presentEntries(headers)),
      body: data instanceof FormData ? data : data && JSON.stringify(data),
      timeout,
      withCredentials,
      onUploadProgress,
      signal,
    };
    return { request, sentToken };
  }
}
