/*
 * Finds out whether the phone can provide financial data and shows one of three states: ready,
 * refused or missing. Continue obtains the authorization and, if it is granted, moves on to the
 * link loading screen. A refusal keeps the person here and adds a button for the settings. All
 * three states offer the import of a statement.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { useLoading } from '@/lib/hooks/useLoading';
import { useMemoAsync } from '@/lib/hooks/useMemoAsync';
import { useNavigation } from '@/navigation/useNavigation';
import { FinanceKitSync } from '@/platform/financeKitSync';
import { openAppSettings } from '@/platform/systemSettings';
import { LinkLoadingScreenRoute } from '@/screens/linking/routes';
import { DataProviderLegacy } from '@common/generated/graphql';
import { AppleCardImage } from './AppleCardImage';
import { AppleCardHowToScreenRoute } from './routes';

/**
 * The keys are the possible values of state below, which picks its texts by them.
 */
const TEXTS = {
  ready: {
    title: 'Connect your Apple accounts',
    subtitle: 'With your permission, Quorvan reads Apple Card, Apple Cash and Savings on this iPhone.',
  },
  refused: {
    title: 'Quorvan has no access',
    subtitle: 'Allow access to your financial data in the settings of this iPhone, then come back.',
  },
  missing: {
    title: 'Update your iPhone',
    subtitle: 'Connecting Apple accounts needs a newer version of iOS. Until then you can import your statements.',
  },
};

/** Asks for the phone's own financial data. Where it can't be had, a statement can still be imported. */
export function AppleFinanceKitIntroScreen() {
  const { push } = useNavigation();
  // Undefined means that the phone hasn't answered yet. A failed check counts as false and so
  // leads to the missing state.
  const isAvailable = useMemoAsync(() => FinanceKitSync.isApiAvailable().catch(() => false), []);
  const [isRefused, setIsRefused] = useState(false);

  const [isConnecting, connect] = useLoading(async () => {
    // The request is made only when there is no authorization yet. A failed check also counts as
    // no, so the request still gets its chance; if that fails too, the result is a refusal.
    const isAllowed =
      (await FinanceKitSync.isAuthorized().catch(() => false)) ||
      (await FinanceKitSync.requestAuthorization().catch(() => false));
    // This also takes back an earlier refusal, once the person has allowed access in the settings
    // and pressed Continue again.
    setIsRefused(!isAllowed);
    if (isAllowed) push(LinkLoadingScreenRoute, { dataProvider: DataProviderLegacy.APPLE_FINANCE_KIT });
  });

  // Without this branch the undefined value would pass for false, and the advice to update would
  // show briefly on each phone.
  if (isAvailable === undefined) {
    return (
      <Screen>
        <LoadingArea />
      </Screen>
    );
  }
  // A missing API outranks a refusal, since no permission could help there.
  const state = !isAvailable ? 'missing' : isRefused ? 'refused' : 'ready';

  return (
    <Screen>
      <View className="w-full max-w-prompt flex-1 items-center justify-center gap-xl self-center px-xl">
        <AppleCardImage />
        <OnboardingHeader centered {...TEXTS[state]} />
      </View>
      <PageFooter>
        {state !== 'missing' && (
          <QelButton variant="primary" size="lg" isLoading={isConnecting} onPress={() => void connect()}>
            Continue
          </QelButton>
        )}
        {state === 'refused' && (
          <QelButton size="lg" onPress={() => void openAppSettings()}>
            Open Settings
          </QelButton>
        )}
        <QelButton
          variant={state === 'missing' ? 'primary' : 'text'}
          size="lg"
          onPress={() => push(AppleCardHowToScreenRoute, { intent: { createAccount: true } })}
        >
          Import a statement instead
        </QelButton>
      </PageFooter>
    </Screen>
  );
}
