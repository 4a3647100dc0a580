/*
 * Reports a finished import. The summary is the header of a transaction list that is filtered by
 * the statement's id, so both scroll as one. While the screen is mounted, its account is the
 * intent in the store, and a further statement that arrives goes to the same account.
 */
import { View } from 'react-native';
import { CheckCircle } from '@/components/kit/feedback/CheckCircle';
import { Screen } from '@/components/kit/layout/Screen';
import { Confetti } from '@/components/kit/motion/Confetti';
import { QelText } from '@/components/qel/QelText';
import { openAppleWalletApp } from '@/lib/links/otherApps';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { isIOS, isIpad } from '@/platform/device';
import { TransactionsListContainer } from '@/screens/transactions/components/TransactionsListContainer';
import { isoDateToMonthAbbreviationAndDay } from '@common/lib/dates';
import { useAppleCardIntent } from './appleCardIntent';
import { AppleCardImage } from './AppleCardImage';
import { AppleCardHowToScreenRoute } from './routes';
import type { Statement } from './statement';

const HAS_WALLET = isIOS && !isIpad;

function describePeriod({ startDate, endDate }: Statement) {
  // One missing day is enough to drop the period, and the sentence then ends in "for this
  // statement."
  if (!startDate || !endDate) return 'this statement';
  return [startDate, endDate].map(isoDateToMonthAbbreviationAndDay).join(' - ');
}

const Summary = ({ statement }: { statement: Statement }) => (
  <View className="items-center gap-xs p-xl">
    <View className="mb-default items-center justify-center">
      <AppleCardImage />
      <View className="absolute">
        <CheckCircle size={78} iconSize={42} />
      </View>
    </View>
    <QelText role="heading" size="lg" weight="medium">
      Import complete
    </QelText>
    <QelText color="secondary" className="text-center">
      {`Imported ${statement.transactionCount} transactions for ${describePeriod(statement)}.`}
    </QelText>
  </View>
);

export function AppleCardSuccessScreen({ statement }: { statement: Statement }) {
  const { dismissModal, push } = useNavigation();
  // This object is new on each render, but the hook keeps the first one in state, so its effect
  // doesn't run again.
  const intent = { accountId: statement.accountId };
  useAppleCardIntent(intent);

  // With Wallet this screen stays mounted behind the other app, and so does its intent. Without
  // it, the how-to screen gets the intent as a prop.
  const importAnother = () => (HAS_WALLET ? void openAppleWalletApp() : push(AppleCardHowToScreenRoute, { intent }));

  return (
    <Screen>
      <NavBar left={{ icon: 'x', onPress: dismissModal }} right={{ text: 'Import another', onPress: importAnother }} />
      <TransactionsListContainer
        filters={{ uploadedStatement: statement.id }}
        showTotal={false}
        emptyMessage="All transactions of this statement had been imported before."
        ListHeaderComponent={<Summary statement={statement} />}
      />
      <Confetti />
    </Screen>
  );
}
