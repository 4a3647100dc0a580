/*
 * Searches vehicles by make and model or by VIN, by giving ValueSearch a hook, a row and the texts
 * for its states. The hook turns the settled text into a query of at most ten results. A pressed
 * row goes to the caller as a FoundVehicle, while the footer button offers the way without a
 * search.
 */
import { View } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { VehiclesSearchDocument } from '@common/generated/graphql';
import { ValueSearch } from './ValueSearch';
import {
  VehicleSearchResultListItem,
  VehicleSearchResultListItemSkeleton,
  type FoundVehicle,
} from './VehicleSearchResultListItem';

const MAX_RESULTS = 10;

/**
 * Passed to ValueSearch as useResults, so it runs there as a hook, with the trimmed and debounced
 * text.
 */
function useVehicles(search: string) {
  const { data, error, refetch, isLoadingInitialData } = useQuery(VehiclesSearchDocument, {
    variables: { search, limit: MAX_RESULTS },
    skip: !search,
  });
  const { screenError } = useScreenRetry({ error, retryFn: refetch });
  // An empty search gives an empty list whatever data the query still holds, so clearing the field
  // brings back the introduction.
  return { results: search ? (data?.vehicles ?? []) : [], isLoading: isLoadingInitialData, screenError };
}

/**
 * The two ways out of the screen; both leave the next step to the caller.
 */
interface Props {
  onVehiclePressed: (vehicle: FoundVehicle) => void;
  onTrackVehicleValueManuallyButtonPressed: () => void;
}

export function VehicleSearchScreen({ onVehiclePressed, onTrackVehicleValueManuallyButtonPressed }: Props) {
  // The fields of a vehicle may be null in the answer, so they are filled with an empty text or 0
  // to fit FoundVehicle. A missing value therefore also reaches onVehiclePressed as 0.
  return (
    <ValueSearch
      placeholder="Make and model, or VIN"
      useResults={useVehicles}
      getKey={({ vin }) => vin ?? ''}
      loading={
        <View>
          <VehicleSearchResultListItemSkeleton />
          <VehicleSearchResultListItemSkeleton />
          <VehicleSearchResultListItemSkeleton />
        </View>
      }
      introduction={
        <Empty
          icon="truck"
          title="Search for your vehicle"
          subtitle="Its value is looked up, and updated every month."
        />
      }
      note="Your household server makes these vehicles and their values up."
      renderResult={({ vin, name, value }) => (
        <VehicleSearchResultListItem vin={vin ?? ''} name={name ?? ''} value={value ?? 0} onPress={onVehiclePressed} />
      )}
      footer={
        <PageFooter>
          <QelButton onPress={onTrackVehicleValueManuallyButtonPressed}>Track its value manually</QelButton>
        </PageFooter>
      }
    />
  );
}
