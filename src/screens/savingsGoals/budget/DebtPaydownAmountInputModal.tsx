/*
 * Edits the planned amount for one debt in one month, with the option of applying it to later
 * months. The account comes from the budget row in the cache, found by the row's ID, and the
 * budget settings supply a default for the later months. The form waits until those settings have
 * arrived or failed. Saving sends the change, then lets the parent update, then goes back.
 */
import { isEqual } from 'es-toolkit';
import type { DateTime } from 'luxon';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { QelView } from '@/components/qel/QelView';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useReadFragment } from '@/lib/graphQl/useReadFragment';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountLogo } from '@/screens/accounts/shared/AccountLogo';
import { ActualAndRemaining } from '@/screens/budget/components/ActualAndRemaining';
import { MonthAmountFields, type MonthAmountValues } from '@/screens/budget/components/MonthAmountFields';
import { useBudgetSettings } from '@/screens/budget/useBudgetSettings';
import { useSetDebtPaydownBudgetAmount } from '@/screens/debtPaydown/useSetDebtPaydownBudgetAmount';
import { DEBT_PAYDOWN_SECTION_TYPE } from '@common/constants/budget';
import { DebtPaydownMonthlyBudgetAmountsFieldsFragmentDoc } from '@common/generated/graphql';
import type { BudgetAmounts } from '@common/lib/budget/amounts';
import { appliesToFutureAtFirst } from '@common/lib/budget/futureMonths';

interface Props {
  /** Of the budget's row. */
  id: string;
  amounts: BudgetAmounts;
  /**
   * What the amount field starts with.
   */
  initialAmount: number;
  /** The first day of the month to plan. */
  date: DateTime;
  /** Called once a new amount is saved. */
  onUpdate?: () => unknown;
}

/** Plans what the budget pays toward one debt in a month. */
export function DebtPaydownAmountInputModal({ id, amounts, initialAmount, date, onUpdate }: Props) {
  const { goBack } = useNavigation();
  const row = useReadFragment({
    id: `DebtPaydownMonthlyBudgetAmounts:${id}`,
    fragment: DebtPaydownMonthlyBudgetAmountsFieldsFragmentDoc,
    fragmentName: 'DebtPaydownMonthlyBudgetAmountsFields',
  });
  const account = row?.account;
  const setBudgetAmount = useSetDebtPaydownBudgetAmount();
  const settings = useBudgetSettings({ fetchPolicy: 'cache-first' });

  // The early returns have to stay below the hooks, which must run in the same order on each
  // render.
  if (!account) {
    return (
      <Screen>
        <Empty icon="credit-card" title="This account is no longer in your budget" />
      </Screen>
    );
  }
  // A failure ends the wait too, since the settings serve merely for the default used in `save`.
  if (!settings.data && !settings.error) {
    return (
      <Screen>
        <LoadingArea />
      </Screen>
    );
  }

  // `opened` holds the values the form started with. If 200 is saved as 200, the screen closes
  // without a request and without onUpdate; if it becomes 250, the change is sent.
  async function save(values: MonthAmountValues, opened: MonthAmountValues) {
    // Saved unchanged, it would replace what is planned for later months.
    if (isEqual(values, opened)) return goBack();
    // A cleared amount is saved as 0. An explicit false for later months is kept, because `??`
    // falls back to the default on null or undefined alone. The account is asserted since
    // narrowing does not reach into this function, but the early return above guarantees it.
    await setBudgetAmount({
      date,
      accountId: account!.id,
      amount: values.amount ?? 0,
      applyToFuture:
        values.applyToFuture ?? appliesToFutureAtFirst(date, settings.budgetApplyToFutureMonthsDefault, amounts),
    }).catch(alertUnlessRefused);
    // Awaited so that the parent has finished updating before the screen closes; if it rejects,
    // the screen stays open.
    await onUpdate?.();
    goBack();
  }

  return (
    <Screen>
      <EditorForm<MonthAmountValues>
        title={account.displayName}
        submitTitle="Save"
        initialValues={{ amount: initialAmount }}
        onSubmit={save}
      >
        <MonthAmountFields date={date} amounts={amounts}>
          <QelView className="flex-row items-center gap-xs">
            <AccountLogo account={account} size={20} />
            <ActualAndRemaining type={DEBT_PAYDOWN_SECTION_TYPE} amounts={amounts} initialAmount={initialAmount} />
          </QelView>
        </MonthAmountFields>
      </EditorForm>
    </Screen>
  );
}
