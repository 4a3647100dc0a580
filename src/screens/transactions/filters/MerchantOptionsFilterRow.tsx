/*
 * Offers merchants as filter options, found by a search on the server instead of in a full list.
 * The search and the lookup of missing names share one query and one mapping, so both yield
 * options of the same shape. The lookup runs beside the row and fills in the selected options
 * through the form field's name.
 */
import { useApolloClient } from '@apollo/client/react';
import { FormFilterPill } from '@/components/forms/filters/FormFilterPill';
import { FormOptionsFilterRow, type FormOptionsFilterRowProps } from '@/components/forms/filters/FormOptionsFilterRow';
import { useHydrateSelectedOptions } from '@/components/forms/filters/useHydrateSelectedOptions';
import { useSelectedOptions } from '@/components/forms/filters/useSelectedOptions';
import { useQuery } from '@/lib/graphQl/useQuery';
import { GET_MERCHANTS_SEARCH_WITH_LOGO } from '@/screens/merchants/shared/documents';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';
import type { Mobile_GetMerchantsSearchWithLogoQuery } from '@common/generated/graphql';
import { getOptionValues } from '@common/lib/filterOptions';

type Merchant = Mobile_GetMerchantsSearchWithLogoQuery['merchants'][number];

/**
 * Limits a search alone; the lookup by id asks for as many merchants as it has ids.
 */
const SEARCH_LIMIT = 20;

/**
 * Missing data counts as an empty list, so a query that has not answered yet gives no options. The
 * whole merchant goes into fields, where the pill finds the logo's address.
 */
const mapMerchantsToOptions = (merchants: readonly Merchant[] = []) =>
  merchants.map((merchant) => ({
    value: merchant.id,
    title: merchant.name,
    icon: <MerchantLogo url={merchant.logoUrl} size={24} />,
    fields: merchant,
  }));

/** A merchant that came from a link is known by its id alone, and there is no list of all to find its name in. */
function useMerchantNames(name: string) {
  const [selected] = useSelectedOptions(name);
  // Takes the ids of the options without a title. With m1 untitled and m2 titled, includeIds is
  // ['m1'] and the limit is 1. When each selected option has a title, the list is empty and the
  // query is skipped.
  const includeIds = getOptionValues(selected?.filter(({ title }) => !title) ?? []);
  const { data } = useQuery(GET_MERCHANTS_SEARCH_WITH_LOGO, {
    variables: { includeIds, limit: includeIds.length },
    skip: includeIds.length === 0,
  });
  useHydrateSelectedOptions(name, mapMerchantsToOptions(data?.merchants));
}

/**
 * The caller's props are spread last, so they can replace the search or the subtitle set here.
 */
export function MerchantOptionsFilterRow(props: FormOptionsFilterRowProps) {
  const client = useApolloClient();
  useMerchantNames(props.name);

  // Runs outside of rendering, so it uses the client directly instead of a query hook. The
  // network-only policy makes each search ask the server, even for a text whose result is already
  // in the cache.
  async function fetchOptions(search: string) {
    const { data } = await client.query({
      query: GET_MERCHANTS_SEARCH_WITH_LOGO,
      variables: { search, limit: SEARCH_LIMIT },
      fetchPolicy: 'network-only',
    });
    return mapMerchantsToOptions(data?.merchants);
  }

  return (
    <FormOptionsFilterRow
      fetchOptions={fetchOptions}
      subtitle={
        <FormFilterPill<Merchant>
          fieldName={props.name}
          renderLeft={({ fields }) => <MerchantLogo url={fields?.logoUrl} size={16} />}
        />
      }
      {...props}
    />
  );
}
