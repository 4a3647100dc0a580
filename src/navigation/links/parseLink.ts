export interface ParsedLink {
  /** Still percent-encoded, so that an escaped "/" stays within its segment. */
  path: string;
  query: Record<string, string>;
}

// Not `URL`: it refuses bare paths, and the phones' version knows no custom schemes.
const LINK = /^(?:([a-z][a-z\d+.-]*):)?(?:\/\/([^/?#]*))?([^?#]*)(?:\?([^#]*))?/i;

const decodeQueryPart = (text: string) => decodeURIComponent(text.replaceAll('+', ' '));

/** Takes a full address of any scheme or a bare path. Throws a `URIError` for a malformed percent escape. */
export function parseLink(url: string): ParsedLink {
  const [, scheme = '', host = '', pathname = '', search = ''] = LINK.exec(url) ?? [];
  // The app's own scheme puts the first segment where a web address has its host.
  const path = /^https?$/i.test(scheme) ? pathname : host + pathname;
  decodeURIComponent(path);

  const pairs = search
    .split('&')
    .filter(Boolean)
    .map((pair): [string, string] => {
      const [key = '', ...value] = pair.split('=');
      return [decodeQueryPart(key), decodeQueryPart(value.join('='))];
    });
  return { path, query: Object.fromEntries(pairs) };
}

type Query = Record<string, string | null | undefined>;

const presentEntries = (query: Query = {}) =>
  Object.entries(query).flatMap(([key, value]) => (value === null || value === undefined ? [] : [{ key, value }]));

/** The link's own query, encoded, without a leading "?". */
export function buildQueryString(query?: Query) {
  return presentEntries(query)
    .filter(({ key }) => key !== 'deepLinkId')
    .map(({ key, value }) => `${encodeURIComponent(key)}=${encodeURIComponent(value)}`)
    .join('&');
}

/** The whole query as a person reads it, such as "?search=corner shop"; empty when there is none. */
export function formatQueryString(query?: Query) {
  const pairs = presentEntries(query).map(({ key, value }) => `${key}=${value}`);
  return pairs.length > 0 ? `?${pairs.join('&')}` : '';
}
