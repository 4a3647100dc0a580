/*
 * Gives callers both halves of a backup offer: pushing the screen that makes it, and building the
 * institution that is opened with the backup alone.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { LinkInstitutionDataProviderFallbackScreenRoute } from '../routes';
import { getOpenConnectionFlowPayload, type FallbackMetadata } from './fallbackMetadata';

/** Offers an institution's backup after its first provider has failed. */
export function useFallbackDataProvider() {
  const { push } = useNavigation();
  return {
    offerFallbackDataProvider(metadata: FallbackMetadata, { onPressFallback }: { onPressFallback: () => void }) {
      // Spread flat, because the screen takes the metadata's fields as props of their own beside
      // the callback.
      push(LinkInstitutionDataProviderFallbackScreenRoute, { ...metadata, onPressFallback });
    },
    getOpenConnectionFlowPayload,
  };
}
