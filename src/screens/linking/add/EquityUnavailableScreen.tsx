/*
 * A static notice that equity accounts are managed in the web app. It loads nothing and offers no
 * action beyond its bar, which has two ways out.
 */
import { Screen } from '@/components/kit/layout/Screen';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';

/** Says where company equity is kept. */
export function EquityUnavailableScreen() {
  // The two differ in reach: goBack returns one step, to the screen this was opened from, while
  // dismissModal leaves the whole modal, with the steps before this one.
  const { goBack, dismissModal } = useNavigation();
  return (
    <Screen>
      <NavBar
        title="Company equity"
        left={{ icon: 'arrow-left', onPress: goBack }}
        right={{ icon: 'x', onPress: dismissModal }}
      />
      <QelView className="w-full max-w-prompt grow items-center justify-center gap-default self-center p-xl">
        <Icon name="pie-chart" size={120} color="gray9" />
        <QelText role="heading" size="xl" weight="medium" className="mt-xl text-center">
          Equity accounts
        </QelText>
        <QelText color="secondary" className="text-center">
          Please navigate to the web app to create and manage equity accounts, including stock options, RSUs, and other
          equity compensation.
        </QelText>
      </QelView>
    </Screen>
  );
}
