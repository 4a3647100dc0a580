/*
 * Lists the providers that can reach an institution, best first, and hands the chosen one to the
 * caller. The institution's provider fields go through `getOrderedInstitutionDataProviders`, and
 * each entry becomes a card that loads its own metrics and notice. A press on a card comes back
 * through `choose`, which records a choice other than the preferred provider, dismisses the sheet
 * and then calls `onPressDataProvider`. The manual account button takes the same path without the
 * tracking.
 */
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { ExternalLinkText } from '@/components/kit/text/ExternalLinkText';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { NavButton } from '@/navigation/bars/NavButton';
import { useNavigation } from '@/navigation/useNavigation';
import { spacePx } from '@/theme/tokens';
import { ConnectEventNames } from '@common/constants/linkingAnalytics';
import { HELP_CENTER_DATA_PROVIDERS_URL } from '@common/constants/urls';
import type { DataProviderLegacy, Institution } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { DataProviderCardWithMetrics } from './components/DataProviderCardWithMetrics';
import { getOrderedInstitutionDataProviders, type InstitutionProviders } from './dataProviders';
import { InstitutionLogo } from './InstitutionLogo';

interface Props {
  /**
   * The provider fields are optional, and a provider counts as reachable only when its id field is
   * filled. Leaving the ids out of a query therefore shortens the list without a type error.
   */
  institution: Maybe<Pick<Institution, 'id' | 'name' | 'logo' | 'url'> & InstitutionProviders>;
  onPressDataProvider: (dataProvider: DataProviderLegacy) => void;
  onPressAddManualAccount: () => void;
}

/** Every way to connect one institution. Both answers come after the sheet was told to close. */
export function LinkAccountDataProviderSelectionModal({
  institution,
  onPressDataProvider,
  onPressAddManualAccount,
}: Props) {
  const { dismissModal } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  // Stands below both hooks, so they run in the same order whether or not there is an institution.
  if (!institution?.id) return null;
  const { id, name, preferredDataProvider } = institution;
  const close = () => dismissModal();

  function choose(dataProvider: DataProviderLegacy) {
    // Compares with the preferred provider, not with the card marked as default. If PLAID is
    // preferred but has no id, MX can be the first card, and choosing it is still tracked as an
    // alternative. With no preferred provider, every choice is tracked.
    if (dataProvider !== preferredDataProvider) {
      track(ConnectEventNames.AlternativeDataProviderSelected, {
        institution_id: id,
        institution_name: name,
        preferred_data_provider: preferredDataProvider,
        selected_data_provider: dataProvider,
      });
    }
    // Nothing is awaited: the callback runs within the same press, after the request to close but
    // perhaps before the sheet is gone.
    close();
    onPressDataProvider(dataProvider);
  }

  // Providers are unique in the ordered list, so they can serve as keys, and index 0 is the
  // default. If no provider has an id, the preferred one still gets a card; without a preferred
  // one there are no cards, and the manual account button is what remains.
  return (
    <SlideOverModal
      title="Connection options"
      headerLeft={<NavButton icon="arrow-left" color="content.primary" onPress={close} />}
      headerRight={
        <QelButton variant="text" onPress={close}>
          Done
        </QelButton>
      }
    >
      <ScrollView
        alwaysBounceVertical={false}
        className="shrink grow-0"
        contentContainerClassName="gap-xl p-xl"
        contentContainerStyle={{ paddingBottom: bottom + spacePx.xl }}
      >
        <QelText size="sm" color="secondary">
          Quorvan works with multiple data providers. We always offer the best connection first based on success rate
          but you can try another connector at any time.
        </QelText>
        <View className="flex-row items-center gap-default">
          <InstitutionLogo logo={institution.logo} size={48} />
          <View className="shrink">
            <QelText weight="medium">{name}</QelText>
            {!!institution.url && (
              <QelText size="sm" color="secondary" numberOfLines={1}>
                {institution.url}
              </QelText>
            )}
          </View>
        </View>
        {getOrderedInstitutionDataProviders(institution).map(({ dataProvider }, index) => (
          <DataProviderCardWithMetrics
            key={dataProvider}
            dataProvider={dataProvider}
            isDefault={index === 0}
            institutionId={id}
            onConnect={choose}
          />
        ))}
        <QelButton
          size="md"
          onPress={() => {
            // Same order as in `choose`: close first, then tell the caller.
            close();
            onPressAddManualAccount();
          }}
        >
          Add manual account
        </QelButton>
        <ExternalLinkText size="small" link={HELP_CENTER_DATA_PROVIDERS_URL} style={{ textAlign: 'center' }}>
          Learn more about data providers and connections
        </ExternalLinkText>
      </ScrollView>
    </SlideOverModal>
  );
}
