/*
 * Tells the person that a connection failed and offers to try the institution's backup provider.
 * The props are the metadata of the failed attempt plus one callback, which runs when the offer is
 * accepted. Showing the screen records the offer in analytics; accepting it closes the screen and
 * then hands over to the callback, while cancelling dismisses the modal without calling it.
 */
import { useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';
import { ConnectEventNames } from '@common/constants/linkingAnalytics';
import { Screen } from '@/components/kit/layout/Screen';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { getDisplayName } from '@/screens/institutions/institutionStatus';
import type { FallbackMetadata } from './fallbackMetadata';
import { InstitutionConnectionGraphic } from './InstitutionConnectionGraphic';

/**
 * Flat on purpose of the route: the metadata's fields and the callback arrive side by side, and
 * the component splits them again.
 */
type Props = FallbackMetadata & { onPressFallback: () => void };

/**
 * Both providers can be absent from the metadata, while getDisplayName is given a string; a
 * missing one is looked up as an empty string.
 */
const nameOf = (provider?: string | null) => getDisplayName(provider ?? '');

/** Offers the backup of a connection that didn't work. */
export function LinkInstitutionDataProviderFallbackScreen({ onPressFallback, ...metadata }: Props) {
  const { goBack, dismissModal } = useNavigation();
  const { currentDataProvider, fallbackInstitutionDataProvider } = metadata;
  const fallbackName = nameOf(fallbackInstitutionDataProvider?.dataProvider);

  // Reports read either spelling of a property's name.
  const recordOffer = useEffectEvent(() =>
    track(ConnectEventNames.FallbackDataProviderOffered, {
      institutionId: metadata.institutionId,
      institution_id: metadata.institutionId,
      institutionName: metadata.institutionName,
      institution_name: metadata.institutionName,
      dataProvider: currentDataProvider,
      data_provider: currentDataProvider,
      dataProviderPriority: metadata.dataProviderPriority0,
      data_provider_priority: metadata.dataProviderPriority0,
      fallbackDataProvider: fallbackInstitutionDataProvider,
      fallback_data_provider: fallbackInstitutionDataProvider,
    }),
  );
  // The empty list makes this one offer per mount. The effect event still reads the current
  // metadata, so the list needs no entries, and rendering again doesn't count as another offer.
  useEffect(() => recordOffer(), []);

  return (
    <Screen>
      <NavBar title={`Try connecting with ${fallbackName}`} />
      <View className="w-full max-w-prompt flex-1 items-center justify-center gap-2xl self-center p-xl">
        <InstitutionConnectionGraphic />
        <QelText className="text-center">
          Sorry the {nameOf(currentDataProvider)} connection didn't work. A backup connection is available with{' '}
          {fallbackName}.
        </QelText>
        <View className="gap-sm self-stretch">
          <QelButton
            variant="primary"
            size="lg"
            onPress={() => {
              // The order matters: this screen leaves first, and then the callback may open the
              // backup's flow. The other way round, going back could take away the screen that the
              // callback had just opened.
              goBack();
              onPressFallback();
            }}
          >
            {`Connect using ${fallbackName}`}
          </QelButton>
          <QelButton size="lg" onPress={dismissModal}>
            Cancel
          </QelButton>
        </View>
      </View>
    </Screen>
  );
}
