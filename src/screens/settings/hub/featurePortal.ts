import { gql } from '@/lib/graphQl/gql';
import { useQueryWithCacheExpiration } from '@/lib/graphQl/useQueryWithCacheExpiration';
import { externalUrls } from '@/lib/links/externalUrls';
import { settings } from '@/lib/settings';
import { HAS_OWN_SITE } from '@common/constants/urls';

const QUERY = gql(`
  query Common_GetProductboardCode {
    productBoardToken
  }
`);

/** Without a site or a portal of our own there is nobody to ask. */
export const hasFeaturePortal = HAS_OWN_SITE || Boolean(settings.featureRequestsUrl);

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
