import { isNotNil } from '@common/lib/guards';
import { createQueryString } from '@common/lib/objects';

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

/** The link's own query, encoded, without a leading "?". */
export const buildQueryString = (query?: Query) => createQueryString({ ...query, deepLinkId: undefined });

/** The whole query as a person reads it, such as "?search=corner shop"; empty when there is none. */
export function formatQueryString(query?: Query) {
  const pairs = Object.entries(query ?? {}).flatMap(([key, value]) => (isNotNil(value) ? `${key}=${value}` : []));
  return pairs.length > 0 ? `?${pairs.join('&')}` : '';
}
