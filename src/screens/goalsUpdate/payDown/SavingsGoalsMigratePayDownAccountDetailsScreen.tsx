/*
 * Lists the debts that take part in the pay-down plan, with their rate and payments, and opens an
 * editor for the one pressed. The accounts come from `useLegacyGoalsState`, less those marked as
 * excluded. Continue leads to the finish step, and an empty list goes there by itself. Values that
 * haven't been filled in read "Not entered", which shows the user what is still to be added.
 */
import { isNil } from 'es-toolkit';
import { useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import { useLegacyGoalsState } from '@/screens/savingsGoals/shared/useLegacyGoalsState';
import { AccountTypeName } from '@common/constants/accounts';
import { DEBT_PAYDOWN } from '@common/copy/debtPaydown';
import type { DebtAccountFieldsFragment } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { StepFrame } from '../components/StepFrame';
import { SavingsGoalsMigrateFinishScreenRoute, SavingsGoalsMigratePayDownEditAccountScreenRoute } from '../routes';

const { TITLE, SUBTITLE, NOTE } = DEBT_PAYDOWN.PAY_DOWN_ACCOUNT_DETAILS;
const NOT_ENTERED = 'Not entered';

/**
 * Only null and undefined count as missing. A payment of 0 is a real amount and is formatted as
 * one.
 */
const toAmount = (amount: Maybe<number>) => (isNil(amount) ? NOT_ENTERED : formatCurrency(amount));

/**
 * Credit accounts keep their rate in `apr`, other debts in `interestRate`. A card with an `apr` of
 * 24.99 reads "APR: 24.99%"; a loan without a rate reads "Interest: Not entered".
 */
function describeRate({ type, apr, interestRate }: DebtAccountFieldsFragment) {
  const isCredit = type.name === AccountTypeName.CREDIT;
  const rate = isCredit ? apr : interestRate;
  return `${isCredit ? 'APR' : 'Interest'}: ${isNil(rate) ? NOT_ENTERED : `${rate}%`}`;
}

function AccountRow({ account, onPress }: { account: DebtAccountFieldsFragment; onPress: () => void }) {
  // `as const` keeps each pair a tuple, so the label stays a string and the amount a nullable
  // number when they are destructured below.
  const lines = [
    ['Min. payment', account.minimumPayment],
    ['Planned monthly payment', account.plannedPayment],
  ] as const;
  return (
    <QelPressable
      onPress={onPress}
      className="gap-sm rounded-lg bg-background-primary p-default shadow-sm active:bg-background-primary-hover"
    >
      <View className="flex-row items-center gap-sm">
        <BorderedAccountLogo account={account} size={40} />
        <View className="flex-1">
          <QelText weight="medium" numberOfLines={1}>
            {account.displayName}
          </QelText>
          <QelText size="sm" color="secondary">
            {describeRate(account)}
          </QelText>
        </View>
        <Icon name="chevron-right" size={20} color="content.secondary" />
      </View>
      <View className="gap-2xs border-t border-divider-primary pt-sm pl-13">
        {lines.map(([label, amount]) => (
          <QelText key={label} size="sm" color="secondary" className="tabular-nums">
            {`${label}: ${toAmount(amount)}`}
          </QelText>
        ))}
      </View>
    </QelPressable>
  );
}

/** What the plan needs to know of each debt. With none to pay down there is nothing to tell. */
export function SavingsGoalsMigratePayDownAccountDetailsScreen() {
  const { push, showModal } = useNavigation();
  const { debtAccounts, loading } = useLegacyGoalsState();
  const accounts = (debtAccounts ?? []).filter(({ excludeFromDebtPaydown }) => !excludeFromDebtPaydown);
  // Waiting for `loading` matters: until the answer comes the list is empty, and without this
  // check every household would be sent past this step.
  const isNeedless = !loading && accounts.length === 0;

  const goOn = () => push(SavingsGoalsMigrateFinishScreenRoute);
  // `goOn` is a new function on each render. As an effect event it can be called from the effect
  // without being a dependency, so the push happens when `isNeedless` turns true and not again on
  // every render after it.
  const skip = useEffectEvent(goOn);
  useEffect(() => {
    if (isNeedless) skip();
  }, [isNeedless]);

  return (
    <StepFrame title={TITLE} subtitles={[SUBTITLE, NOTE]} isLoading={loading} onContinue={goOn}>
      {accounts.map((account) => (
        <AccountRow
          key={account.id}
          account={account}
          onPress={() => showModal(SavingsGoalsMigratePayDownEditAccountScreenRoute, { accountId: account.id })}
        />
      ))}
    </StepFrame>
  );
}
