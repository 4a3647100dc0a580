/*
 * Walks through the accounts that have a balance left for goals and lets the user change what each
 * goal gets from them. The screen keeps the position in the list, and AccountShares handles the
 * account at that position. Amounts are written either one by one, when a field is left, or all
 * together through the button that splits the rest evenly. Both ways go through the same write,
 * and a split takes into account typed amounts whose save is still under way.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import type { Mobile_GoalsAllocateBalanceScreenQuery as BalancesAnswer } from '@common/generated/graphql';
import { addEvenly } from '@common/lib/earlierGoals/earlierGoals';
import { sumCurrencyAmounts } from '@common/lib/money';
import { AmountField } from '../components/AmountField';
import { GoalAccountsMapRow } from '../components/GoalAccountsMapRow';
import { GET_UNALLOCATED_ACCOUNTS, UPDATE_ALLOCATION } from '../documents';

type Account = NonNullable<BalancesAnswer['accountsWithUnallocatedBalancesForGoals']>[number];

function AccountShares({ account }: { account: Account }) {
  const update = useWrite(UPDATE_ALLOCATION);
  // May be negative when the goals hold more than the account has. The button then takes from the
  // goals instead of adding to them.
  const available = account.availableBalanceForGoals ?? 0;
  const allocations = account.goalAllocations ?? [];

  // The amount is the whole new share of the goal, not what is added: going from 100 to 120 sends
  // 120.
  const setAmount = (goalId: string | undefined, amount: number) =>
    update({ input: { goalId, accountId: account.id, amount } });

  /** What was typed in and isn't stored yet, by goal: leaving the field for the button below starts a save. */
  const typed = useRef<Record<string, number>>({});
  // There is no catch here, so a refused save still reaches the field, which then puts the stored
  // amount back.
  async function saveTyped(goalId: string, amount: number) {
    // Has to be noted before the request starts, or a split begun during the save would work with
    // the old amount.
    typed.current[goalId] = amount;
    try {
      await setAmount(goalId, amount);
    } finally {
      // Runs after a refusal too, so that a later split doesn't count an amount that was never
      // stored.
      delete typed.current[goalId];
    }
  }

  // Whole cents, or thirds of a dollar would leave one over. A second press would give the same money twice.
  const [isSplitting, split] = useLoading(async () => {
    // A typed amount goes before the stored one, and a typed 0 counts as well, since only a
    // missing value falls through to the next.
    const amounts = allocations.map(({ goal, currentAmount }) => typed.current[goal?.id ?? ''] ?? currentAmount ?? 0);
    // What remains once the typed amounts are counted. With 60 available, two goals at 100 and 120
    // typed for one of them, it is 60 + 200 - 220 = 40. At exactly 0 the sign differs from that of
    // the available balance, so the split ends without writing.
    const left = sumCurrencyAmounts([
      available,
      ...allocations.map(({ currentAmount }) => currentAmount ?? 0),
      ...amounts.map((amount) => -amount),
    ]);
    // More was typed than there is. The button says so once that is stored.
    if (Math.sign(left) !== Math.sign(available)) return;
    // These are the new whole amounts, in the order of the allocations: 120 and 100 with 40 left
    // become 140 and 120. The writes below match them to the goals by index, so neither list may
    // be reordered or filtered in between.
    const shares = addEvenly(amounts, left);
    const writes = allocations.map(({ goal }, index) => setAmount(goal?.id, shares[index] ?? 0));
    // Waits for all writes even if one fails, so the button and the fields stay blocked until the
    // last has ended. Writes that succeeded are kept, and only the first failure is reported.
    const failure = (await Promise.allSettled(writes)).find(({ status }) => status === 'rejected');
    if (failure?.status === 'rejected') alertFailedWrite(failure.reason);
  });

  return (
    <>
      <View className="flex-row items-center gap-sm">
        <BorderedAccountLogo account={account} size={36} />
        <View className="flex-1">
          <QelText weight="medium" numberOfLines={1}>
            {account.displayName}
          </QelText>
          <QelText size="sm" color="secondary" className="tabular-nums">
            {`${formatCurrency(available)} available`}
          </QelText>
        </View>
        <QelText className="tabular-nums">{formatCurrency(account.displayBalance ?? 0)}</QelText>
      </View>
      {available !== 0 && allocations.length > 0 && (
        <QelButton isLoading={isSplitting} onPress={() => void split()}>
          {`${available > 0 ? 'Add to' : 'Take from'} ${allocations.length > 1 ? 'goals evenly' : 'goal'}`}
        </QelButton>
      )}
      {allocations.map(
        ({ id, currentAmount, goal }) =>
          goal && (
            <View key={id} className="gap-sm rounded-lg bg-background-primary p-default shadow-sm">
              <GoalAccountsMapRow goal={goal} showAccountLogos={false} />
              <AmountField
                allowCents
                label={`Amount for ${goal.name ?? ''}`}
                amount={currentAmount}
                disabled={isSplitting}
                onSave={(amount) => saveTyped(goal.id, amount)}
                addable={available}
              />
            </View>
          ),
      )}
    </>
  );
}

/** Goes through the accounts whose money isn't shared out, one at a time. */
export function GoalsAllocateBalanceScreen() {
  const { dismissModal } = useNavigation();
  // Shows accounts from the cache at once where there are some, and still asks the server, since
  // balances may have changed.
  const { data, error, refetch } = useQuery(GET_UNALLOCATED_ACCOUNTS, { fetchPolicy: 'cache-and-network' });
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // An index into the list below, counted from 0. The label on the screen adds one.
  const [position, setPosition] = useState(0);
  const accounts = data?.accountsWithUnallocatedBalancesForGoals ?? [];
  // Undefined when the list is empty or has become shorter than the position. The content then
  // says that all is shared out.
  const account = accounts[position];
  // With three accounts, positions 0 and 1 lead on and 2 closes the modal. An empty list gives 0
  // >= -1, so its button reads Done and closes as well.
  const isLast = position >= accounts.length - 1;

  function renderContent() {
    // Has to come before the check for an account, or loading would look like having nothing left
    // to share out.
    if (!data) return <LoadingArea />;
    if (!account) return <Empty icon="check-circle" title="All balances are shared out" />;
    // The key on AccountShares makes it start afresh for each account. Without it, typed amounts
    // of one account would be carried over to the next.
    return (
      <PageBody>
        <QelText size="xs" weight="medium" color="secondary">
          {`Account ${position + 1} of ${accounts.length}`}
        </QelText>
        <OnboardingHeader title="How would you like to allocate the money in this account?" />
        <AccountShares key={account.id} account={account} />
      </PageBody>
    );
  }

  // The bar stays outside the content, so the modal can be closed while the accounts are loading.
  // The button at the bottom waits for data, as it needs the length of the list.
  return (
    <Screen screenError={screenError}>
      <NavBar right={{ icon: 'x', onPress: () => dismissModal() }} />
      {renderContent()}
      {data && (
        <PageFooter>
          <QelButton variant="primary" size="lg" onPress={() => (isLast ? dismissModal() : setPosition(position + 1))}>
            {isLast ? 'Done' : 'Next'}
          </QelButton>
        </PageFooter>
      )}
    </Screen>
  );
}
