import { gql } from '@/lib/graphQl/gql';
import { useQueryWithCacheExpiration } from '@/lib/graphQl/useQueryWithCacheExpiration';
import { externalUrls } from '@/lib/links/externalUrls';
import { settings } from '@/lib/settings';

const QUERY = gql(`
  query Common_GetProductboardCode {
    productBoardToken
  }
`);

/** Signs the member in to the portal for feature requests. Only a build that knows of one asks for it. */
export const useGetProductboardToken = () =>
  useQueryWithCacheExpiration(QUERY, { cacheExpiration: { hours: 1 }, skip: !settings.featureRequestsUrl }).data
    ?.productBoardToken;

/** The token goes to the portal alone, never to the help page that stands in for it. */
export function getPortalAddress(token: string) {
  if (!token || !settings.featureRequestsUrl) return externalUrls.featureRequestPortal;
  const address = new URL(settings.featureRequestsUrl);
  address.searchParams.set('token', token);
  return address.href;
}
