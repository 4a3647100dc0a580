/*
 * Renders the choices for matched receipts as two switches and, behind a feature flag, the list of
 * addresses that may forward receipts. Values and writes both come from useMagicImportSettings,
 * and each flip is written at once, so Done has nothing to save and just goes back. During the
 * first load a loading area stands in for switches and list, while the button stays in place.
 */
import { View } from 'react-native';
import { RowGroup } from '@/components/forms/RowGroup';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { SettingsToggle } from '@/components/kit/inputs/SettingsToggle';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { TrustedReceiptSenderList } from './TrustedReceiptSenderList';
import { useMagicImportSettings } from './useMagicImportSettings';

/**
 * The const assertion keeps each setting a literal type, which lets it index the loaded settings
 * and name the changed field. The other two keys are spread into SettingsToggle, so their names
 * have to match its props.
 */
const SWITCHES = [
  {
    setting: 'shouldCategorizeAndSplitTransactions',
    text: 'Auto-split transactions',
    subtitle: 'Split and categorize matched transactions based on receipt details.',
  },
  {
    setting: 'shouldUpdateTransactionsNotes',
    text: 'Add transaction notes',
    subtitle: "Add receipt details (tax, tip, line items) to the transaction's notes.",
  },
] as const;

/** What becomes of a matched receipt, and who may forward receipts. */
export function MagicImportSettingsScreen() {
  const { goBack } = useNavigation();
  // With the flag off the sender list isn't mounted, so its queries aren't sent either.
  const isForwardingOn = useIsFeatureFlagOn('feat-email-forwarding', 'off');
  // If no entry for the vendor is found, the settings are undefined and both switches read as off.
  // A flip sends just its own field, such as shouldUpdateTransactionsNotes: true, and a failed
  // write ends in an alert.
  const { magicImportSettings, isLoadingInitialData, error, refetch, updateMagicImportSettings } =
    useMagicImportSettings();
  // The hook passes an error on only while it has no data, so a failed refetch doesn't replace
  // switches that are already shown.
  const { screenError } = useScreenRetry({ error, retryFn: refetch });

  return (
    <Screen screenError={screenError}>
      <PageBody>
        {isLoadingInitialData ? (
          <LoadingArea />
        ) : (
          <>
            <RowGroup title="Transaction updates">
              {SWITCHES.map(({ setting, ...row }) => (
                <View key={setting} className="border-b border-divider-primary">
                  <SettingsToggle
                    {...row}
                    value={Boolean(magicImportSettings?.[setting])}
                    onValueChange={(isOn) =>
                      void updateMagicImportSettings({ [setting]: isOn }).catch(alertFailedWrite)
                    }
                  />
                </View>
              ))}
            </RowGroup>
            {isForwardingOn && <TrustedReceiptSenderList />}
          </>
        )}
      </PageBody>
      <PageFooter>
        <QelButton size="lg" variant="primary" onPress={goBack}>
          Done
        </QelButton>
      </PageFooter>
    </Screen>
  );
}
