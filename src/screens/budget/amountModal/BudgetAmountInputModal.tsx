import { useApolloClient } from '@apollo/client/react';
import { isEqual } from 'es-toolkit';
import type { DateTime } from 'luxon';
import { useEffect } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useNavigation } from '@/navigation/useNavigation';
import { BudgetVariability, type CategoryGroupType } from '@common/generated/graphql';
import type { BudgetAmounts } from '@common/lib/budget/amounts';
import { appliesToFutureAtFirst } from '@common/lib/budget/futureMonths';
import type { Maybe } from '@common/lib/guards';
import { getDateRangeForBudgetStartDate } from '../budgetHelpers';
import type { MonthAmountValues } from '../components/MonthAmountFields';
import { BUDGET_DATA_QUERY } from '../documents';
import { GET_BUDGET_SETTINGS_QUERY } from '../settings/documents';
import type { BudgetSettings } from '../useBudgetSettings';
import { useUpdateBudgetItemMutation } from '../useUpdateBudgetItemMutation';
import { useUpdateFlexBudgetMutation } from '../useUpdateFlexBudgetMutation';
import { BudgetAmountFields } from './BudgetAmountFields';

export type BudgetAmountInputModalProps = {
  /** A category's id, that of a group that is budgeted as a whole, or "flexible" for the flexible bucket. */
  categoryId: string;
  categoryName: string;
  isGroup: boolean;
  groupType: CategoryGroupType;
  initialAmount: number;
  amounts: BudgetAmounts;
  /** The first day of the month. */
  date: DateTime;
  /** Called once a new amount is saved. */
  onUpdate?: () => void;
};

/** Plans an amount for a month, or from that month onwards. */
export function BudgetAmountInputModal({ onUpdate, ...budget }: BudgetAmountInputModalProps) {
  const { categoryId, categoryName, isGroup, initialAmount, amounts, date } = budget;
  const { goBack } = useNavigation();
  const client = useApolloClient();
  const { createBudgetItemUpdater } = useUpdateBudgetItemMutation();
  const { createFlexBudgetUpdater } = useUpdateFlexBudgetMutation();

  // Beside the new amount, the client reads the month as it is stored. The first time takes long, so it isn't left to the press.
  useEffect(
    () => void client.readQuery({ query: BUDGET_DATA_QUERY, variables: getDateRangeForBudgetStartDate(date) }),
    [client, date],
  );

  function getUpdater() {
    if (categoryId === String(BudgetVariability.FLEXIBLE)) return createFlexBudgetUpdater(date);
    const target = isGroup ? { categoryGroupId: categoryId } : { categoryId };
    return createBudgetItemUpdater({ startDate: date, ...target });
  }

  /** An untouched switch stands where the household wants it. */
  const getWanted = (settings: Maybe<BudgetSettings>) =>
    appliesToFutureAtFirst(date, settings?.budgetApplyToFutureMonthsDefault ?? true, amounts);

  async function save(values: MonthAmountValues, opened: MonthAmountValues) {
    // Saved unchanged, it would replace what is planned for later months.
    if (isEqual(values, opened)) return goBack();
    const { amount, applyToFuture } = values;

    const query = GET_BUDGET_SETTINGS_QUERY;
    const known = client.readQuery({ query });
    let appliesToFuture = applyToFuture ?? (known && getWanted(known));
    try {
      appliesToFuture ??= getWanted((await client.query({ query })).data);
    } catch (error) {
      return alertFailedWrite(error);
    }
    // The new amount shows at once. Should it not be saved, the updater says so and shows the stored one again.
    goBack();
    if (await getUpdater()({ amount: amount ?? 0, applyToFuture: appliesToFuture })) onUpdate?.();
  }

  return (
    <Screen>
      <EditorForm<MonthAmountValues>
        title={categoryName}
        submitTitle="Save"
        initialValues={{ amount: initialAmount }}
        onSubmit={save}
      >
        <BudgetAmountFields {...budget} />
      </EditorForm>
    </Screen>
  );
}
