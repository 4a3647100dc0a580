/*
 * Lists a goal's settings, accounts and monthly contributions below its picture. Each setting row
 * shows a current value and pushes the screen that edits it, so nothing is edited or saved here.
 * An archived goal takes an early way out that leaves only a notice and the contributions. Whether
 * the goal is a debt changes the wording, the amount shown and what the target screen is asked to
 * edit.
 */
import { RowGroup } from '@/components/forms/RowGroup';
import { InputRow } from '@/components/forms/InputRow';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useNavigation } from '@/navigation/useNavigation';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { AccountDetailScreenRoute } from '@/screens/accounts/routes';
import { GOALS } from '@common/copy/earlierGoals';
import type { Mobile_GoalDetailScreenV2Query as GoalAnswer } from '@common/generated/graphql';
import { isoDateToAbbreviatedMonthAndFullYear } from '@common/lib/dates';
import { GoalObjective, GoalType } from '@common/lib/savingsGoals/goalKinds';
import { GoalAccountBalanceRow } from '../components/GoalAccountBalanceRow';
import {
  GoalSelectAccountsScreenRoute,
  GoalsMonthlyBudgetsScreenRoute,
  GoalsPreTaxBudgetsScreenRoute,
  GoalsTargetAmountsScreenRoute,
  GoalTransactionsModalScreenRoute,
  RankGoalsScreenRoute,
} from '../routes';
import { GoalMonths } from './GoalMonths';

type Goal = NonNullable<GoalAnswer['goalV2']>;

/**
 * Opens a step of the set-up as a single editor, without its buttons for going on or closing. The
 * spread in the target row must keep these two flags beside the goal's own parameters.
 */
const ALONE = { showNextButton: false, showCloseButton: false };

interface RowProps {
  title: string;
  /**
   * Left out by the accounts row, which has a title but no current value.
   */
  value?: string;
  onPress: () => void;
}

/** Its chevron points to the right, since it opens a screen instead of offering a choice. */
const SettingRow = (props: RowProps) => (
  <InputRow.Button {...props} alwaysShowChevron showDivider chevronStyle={{ transform: [{ rotate: '-90deg' }] }} />
);

/**
 * Zero is a real amount and is formatted as money; only null and undefined read "Not set".
 */
const toText = (amount: number | null | undefined) =>
  typeof amount === 'number' ? formatCurrencyNoCents(amount) : 'Not set';

/**
 * Used for both archived and active goals, so the months stay open to view after archiving.
 * Pressing a month passes its key and the goal's id to a modal that lists the transactions.
 */
function Contributions({ goal }: { goal: Goal }) {
  const { showModal } = useNavigation();
  return (
    <RowGroup isList title="Contributions">
      <QelView className="py-sm">
        <GoalMonths
          summaries={goal.monthlyContributionSummaries ?? []}
          onPressMonth={(month) => showModal(GoalTransactionsModalScreenRoute, { goalId: goal.id, month })}
        />
      </QelView>
    </RowGroup>
  );
}

/** The goal's settings, its accounts, and what each month brought it. */
export function GoalDetails({ goal }: { goal: Goal }) {
  const { push } = useNavigation();
  const isDebt = goal.type === GoalType.Debt;
  // Null allocations are treated like an empty list, which brings up the hint and the "Assign
  // accounts" title below.
  const allocations = goal.accountAllocations ?? [];

  // Returning here keeps all rows that lead to an editor away from an archived goal.
  if (goal.archivedAt) {
    return (
      <>
        <QelView className="gap-2xs rounded-lg bg-background-primary p-default shadow-sm">
          <QelText weight="medium">{GOALS.ARCHIVED.TITLE}</QelText>
          <QelText size="sm" color="secondary">
            {GOALS.ARCHIVED.DESCRIPTION}
          </QelText>
        </QelView>
        <Contributions goal={goal} />
      </>
    );
  }

  // The target editor is narrowed to this goal by its id, while the priority and budget editors
  // get no id. For a debt, a starting amount of -8,000 is shown as 8,000 and useStartingAmount
  // tells the editor which amount is meant. The budget before taxes appears only for a retirement
  // objective, and the estimated completion only when there is a month to show. Pressing an
  // allocation that has no account does nothing.
  return (
    <>
      <RowGroup>
        <SettingRow title="Priority" value={`#${goal.priority}`} onPress={() => push(RankGoalsScreenRoute, ALONE)} />
        <SettingRow
          title={isDebt ? 'Starting debt' : 'Target'}
          value={isDebt ? toText(-(goal.startingAmount ?? 0)) : toText(goal.targetAmount)}
          onPress={() =>
            push(GoalsTargetAmountsScreenRoute, { ...ALONE, restrictToGoalId: goal.id, useStartingAmount: isDebt })
          }
        />
        <SettingRow
          title="Monthly budget"
          value={toText(goal.plannedMonthlyContribution)}
          onPress={() => push(GoalsMonthlyBudgetsScreenRoute, ALONE)}
        />
        {goal.objective === GoalObjective.Retirement && (
          <SettingRow
            title="Monthly budget before taxes"
            value={toText(goal.plannedMonthlyPretaxContribution)}
            onPress={() => push(GoalsPreTaxBudgetsScreenRoute, ALONE)}
          />
        )}
        {goal.estimatedCompletionMonth && (
          <InputRow.Text
            disabled
            showDivider
            title="Estimated completion"
            value={isoDateToAbbreviatedMonthAndFullYear(goal.estimatedCompletionMonth)}
          />
        )}
      </RowGroup>
      <RowGroup isList title="Accounts">
        {allocations.map((allocation) => (
          <GoalAccountBalanceRow
            key={allocation.id}
            allocation={allocation}
            goalType={goal.type}
            onPress={() => allocation.account && push(AccountDetailScreenRoute, { accountId: allocation.account.id })}
          />
        ))}
        {allocations.length === 0 && (
          <QelText size="sm" color="secondary" className="p-default">
            {isDebt
              ? 'Track the progress of your debt goal by assigning the accounts where you make payments.'
              : 'Track the progress of your savings goal by designating the accounts where you save.'}
          </QelText>
        )}
        <SettingRow
          title={allocations.length > 0 ? 'Edit accounts' : 'Assign accounts'}
          onPress={() => push(GoalSelectAccountsScreenRoute, { goalId: goal.id })}
        />
      </RowGroup>
      <Contributions goal={goal} />
    </>
  );
}
