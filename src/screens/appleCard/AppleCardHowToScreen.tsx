/*
 * Explains how to export a statement and offers the ways on from there: opening Wallet, where the
 * device has it, or choosing a file. A chosen file goes to the loading screen together with the
 * intent, and the upload happens there. The intent is also kept in the store while this screen is
 * mounted, for a file that arrives without being chosen here.
 */
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { openAppleWalletApp } from '@/lib/links/otherApps';
import { useNavigation } from '@/navigation/useNavigation';
import { isIOS, isIpad } from '@/platform/device';
import type { AppleCardIntent } from '@/state/statements/slice';
import { useAppleCardIntent } from './appleCardIntent';
import { AppleCardImage } from './AppleCardImage';
import { chooseStatement } from './chooseStatement';
import { AppleCardLoadingScreenRoute } from './routes';

/**
 * An iPad counts as a device without Wallet, so it gets the same last step and the same single
 * button as a device that doesn't run iOS.
 */
const HAS_WALLET = isIOS && !isIpad;

/**
 * Built once when the module loads, as the device can't change. The texts also serve as React
 * keys, so no two may be equal.
 */
const STEPS = [
  'Open the Wallet app on your iPhone and tap your Apple Card.',
  'Tap the card balance, then the statement that you want to import.',
  'Tap “Export Transactions” and choose the CSV file.',
  HAS_WALLET ? 'Open the file with Quorvan.' : 'Send the file to this device, and choose it here.',
];

function Step({ number, text }: { number: number; text: string }) {
  return (
    <View className="flex-row items-start gap-default">
      <View className="size-6 items-center justify-center rounded-full bg-background-primary">
        <QelText size="xs" weight="medium">
          {number}
        </QelText>
      </View>
      <QelText className="flex-1">{text}</QelText>
    </View>
  );
}

/** How a statement gets out of the Wallet app. While it is open, one that arrives goes where the intent says. */
export function AppleCardHowToScreen({ intent, closeButton }: { intent?: AppleCardIntent; closeButton?: boolean }) {
  const { push } = useNavigation();
  // The hook holds on to the first intent it is given, whereas the push below uses the current
  // prop.
  useAppleCardIntent(intent);

  async function choose() {
    const file = await chooseStatement();
    // A cancelled or failed choice gives no file, and the person simply stays on this screen.
    if (file) push(AppleCardLoadingScreenRoute, { ...file, intent });
  }

  return (
    <Screen>
      {closeButton && <CloseBar title="Import a statement" />}
      <PageBody>
        <View className="items-center gap-xl py-xl">
          <AppleCardImage />
          <OnboardingHeader
            centered
            title="Import your Apple Card statement"
            subtitle="It brings the transactions of a month. You can import the next one in the same way."
          />
        </View>
        <View className="gap-default">
          {STEPS.map((text, index) => (
            <Step key={text} number={index + 1} text={text} />
          ))}
        </View>
      </PageBody>
      <PageFooter>
        {HAS_WALLET && (
          <QelButton variant="primary" size="lg" onPress={() => void openAppleWalletApp()}>
            Open Wallet
          </QelButton>
        )}
        <QelButton variant={HAS_WALLET ? 'default' : 'primary'} size="lg" onPress={() => void choose()}>
          Choose a file
        </QelButton>
      </PageFooter>
    </Screen>
  );
}
