/*
 * Looks up homes by address and offers them with their Zestimate. ValueSearch owns the text field
 * and calls useProperties with the settled address; the answer comes back as rows. Pressing a row
 * turns the property into a SelectedProperty, named in the terms of an account, and hands it to
 * onItemSelect.
 */
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { ValueSearch } from './ValueSearch';
import { ZillowLogo } from './ZillowLogo';
import { ZillowPropertySearchResultListItem } from './ZillowPropertySearchResultListItem';

/**
 * Exported so that the stories and the test can answer this very query.
 */
export const GET_ZESTIMATE = gql(`
  query Mobile_GetZestimate($address: String!) {
    zestimates(address: $address) {
      zpid
      addressStreet
      addressCity
      addressStateAbbr
      addressPostalCode
      zestimate
    }
  }
`);

/**
 * The street becomes the name and the Zestimate the balance, so a caller can fill an account from
 * it without knowing the fields of the query.
 */
export interface SelectedProperty {
  accountName: string;
  accountBalance: number;
  zpid: string;
}

/**
 * Unlike the vehicle search, this also sends the query for an empty address.
 */
function useProperties(address: string) {
  const { data, error, refetch, isLoadingInitialData } = useQuery(GET_ZESTIMATE, { variables: { address } });
  const { screenError } = useScreenRetry({ error, retryFn: refetch });
  // Loading is reported only for a real address. Otherwise the first render, with nothing typed,
  // would show a spinner in place of the introduction.
  return { results: data?.zestimates ?? [], isLoading: isLoadingInitialData && address !== '', screenError };
}

const Introduction = () => (
  <View className="flex-1 items-center justify-center gap-default px-2xl">
    <ZillowLogo />
    <QelText size="lg" weight="medium" className="text-center">
      Search for your property
    </QelText>
    <QelText color="secondary" className="max-w-90 text-center">
      We'll look up the Zestimate for the address you provide and sync it automatically every month
    </QelText>
  </View>
);

/** Hands the chosen property to its caller, who decides what comes next. */
export function ZillowPropertySearchScreen({ onItemSelect }: { onItemSelect: (property: SelectedProperty) => void }) {
  // The answer may hold nulls, which become empty texts or 0 before they reach the row. No loading
  // element is passed, so ValueSearch falls back to its LoadingArea.
  return (
    <ValueSearch
      placeholder="Search"
      useResults={useProperties}
      getKey={({ zpid }) => zpid ?? ''}
      introduction={<Introduction />}
      note="Your household server makes these properties and their values up."
      renderResult={(property) => (
        <ZillowPropertySearchResultListItem
          addressStreet={property.addressStreet ?? ''}
          addressCity={property.addressCity ?? ''}
          addressState={property.addressStateAbbr ?? ''}
          addressPostalCode={property.addressPostalCode ?? ''}
          zestimate={property.zestimate ?? 0}
          zpid={property.zpid ?? ''}
          onPress={({ addressStreet, zestimate, zpid }) =>
            onItemSelect({ accountName: addressStreet, accountBalance: zestimate, zpid })
          }
        />
      )}
    />
  );
}
