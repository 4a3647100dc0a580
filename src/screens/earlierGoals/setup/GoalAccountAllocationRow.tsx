/*
 * Shows one account as a row in which it can be assigned to a goal, wholly or in part. What other
 * goals hold of the account decides whether the switch is offered and whether switching on claims
 * the whole balance or a fixed amount. Every change is written at once, and the new allocation
 * comes back through the props. Until then a local wish keeps the switch where it was put.
 */
import { sumBy } from 'es-toolkit';
import { useState } from 'react';
import { View } from 'react-native';
import { CheckboxWithLabel } from '@/components/forms/CheckboxWithLabel';
import { Switch } from '@/components/kit/inputs/Switch';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { AccountLogo } from '@/screens/accounts/shared/AccountLogo';
import type { AllocationFieldsFragment, GoalAccountAllocationRowFieldsFragment } from '@common/generated/graphql';
import { pluralizeArray } from '@common/lib/strings';
import { AmountField } from '../components/AmountField';
import { CREATE_ALLOCATION, DELETE_ALLOCATION, UPDATE_ALLOCATION } from '../documents';

type Account = GoalAccountAllocationRowFieldsFragment;

/**
 * The allocation is this goal's own share of the account, and undefined means that it has none.
 */
interface Props {
  goalId: string;
  isDebtGoal: boolean;
  account: Account;
  allocation: AllocationFieldsFragment | undefined;
}

/** What the other goals have of this account. */
function getOtherGoals({ goalAllocations }: Account, goalId: string) {
  // An allocation that comes without its goal counts as another goal's.
  const allocations = (goalAllocations ?? []).filter(({ goal }) => goal?.id !== goalId);
  // With 300 and 200 held by two other goals the total is 500. A missing amount adds 0, and a goal
  // without a name is left out of the names.
  return {
    isShared: allocations.length > 0,
    wholeBalanceHolder: allocations.find(({ useEntireAccountBalance }) => useEntireAccountBalance)?.goal,
    total: sumBy(allocations, ({ currentAmount }) => currentAmount ?? 0),
    names: allocations.flatMap(({ goal }) => goal?.name ?? []),
  };
}

/**
 * Debt goals get the switch alone. For other goals a typed amount also ends the use of the entire
 * balance, and unticking the checkbox starts the share again at 0. The checkbox is offered only
 * while no other goal has a part.
 */
export function GoalAccountAllocationRow({ goalId, isDebtGoal, account, allocation }: Props) {
  const create = useWrite(CREATE_ALLOCATION);
  const update = useWrite(UPDATE_ALLOCATION);
  const remove = useWrite(DELETE_ALLOCATION);
  // The switch moves at once. What it stands for comes with the next answer.
  const [wanted, setWanted] = useState<{ isOn: boolean; instead: typeof allocation }>();
  // The wish holds only while the allocation is the same one as when the switch moved. Switching
  // on from undefined shows on at once. When an allocation arrives the comparison fails, and the
  // allocation itself decides again.
  const isAllocated = wanted && wanted.instead === allocation ? wanted.isOn : !!allocation;

  const key = { goalId, accountId: account.id };
  const others = getOtherGoals(account, goalId);
  const available = account.availableBalanceForGoals ?? 0;
  const isHidden = account.hideFromList || !!account.deactivatedAt;

  function toggle(isOn: boolean) {
    setWanted({ isOn, instead: allocation });
    // A debt keeps its negative balance, but for savings an available balance of -40 becomes 0.
    const amount = isDebtGoal ? available : Math.max(0, available);
    // An account that others share can't be claimed whole, so the amount is fixed at what is
    // available. An unshared one is followed as a whole, with no amount of its own.
    const share = others.isShared
      ? { useEntireAccountBalance: false, amount }
      : { useEntireAccountBalance: true, amount: null };
    const write = isOn ? create({ input: { ...key, ...share } }) : remove({ input: key });
    // Dropping the wish puts the switch back to what is stored.
    write.catch((error: unknown) => {
      setWanted(undefined);
      alertFailedWrite(error);
    });
  }

  function describeBalance() {
    // Debt is asked first, so a debt goal shows the balance even if another goal holds the whole
    // account. The switch is left out in that case all the same.
    if (isDebtGoal) return `${formatCurrency(account.displayBalance ?? 0)} current balance`;
    if (others.wholeBalanceHolder) return `Saved for ${others.wholeBalanceHolder.name ?? ''}`;
    return `${formatCurrency(available)} available`;
  }

  return (
    <View className="gap-sm border-b border-divider-primary p-default">
      <View className="flex-row items-center gap-sm">
        <AccountLogo account={account} size={24} />
        <View className="flex-1">
          <View className="flex-row items-center gap-2xs">
            <QelText numberOfLines={1} className="shrink">
              {account.displayName}
            </QelText>
            {isHidden && <Icon name="eye-off" size={14} color="content.secondary" />}
          </View>
          <QelText size="sm" color="secondary" numberOfLines={1}>
            {describeBalance()}
          </QelText>
        </View>
        {!others.wholeBalanceHolder && (
          <Switch accessibilityLabel={account.displayName} value={isAllocated} onValueChange={toggle} />
        )}
      </View>
      {allocation && isAllocated && !isDebtGoal && (
        <>
          <AmountField
            allowCents
            label={`Amount from ${account.displayName}`}
            amount={allocation.currentAmount}
            disabled={!!allocation.useEntireAccountBalance}
            onSave={(amount) => update({ input: { ...key, amount, useEntireAccountBalance: false } })}
          />
          {others.isShared ? (
            <QelText size="sm" color="secondary">
              {`${formatCurrency(others.total)} saved for ${pluralizeArray(others.names)}`}
            </QelText>
          ) : (
            <CheckboxWithLabel
              text="Always use the entire account balance"
              value={!!allocation.useEntireAccountBalance}
              onChange={(isWhole) =>
                void update({
                  input: { ...key, useEntireAccountBalance: isWhole, amount: isWhole ? null : 0 },
                }).catch(alertFailedWrite)
              }
            />
          )}
        </>
      )}
    </View>
  );
}
