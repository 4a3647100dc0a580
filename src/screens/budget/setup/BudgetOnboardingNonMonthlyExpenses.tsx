/*
 * Lists the expenses of the non-monthly bucket with their monthly amount and a note on their
 * rollover, and opens an editor for the pressed one. The rows come from this month's budget
 * grouped by bucket, reduced so that nothing is listed both as a group and as its categories. A
 * category opens the rollover settings, while a group budgeted as a whole opens the plain amount
 * editor. Continuing writes nothing here, because the editors do the saving; it only leads to the
 * flexible expenses.
 */
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { RowGroup } from '@/components/forms/RowGroup';
import { Icon } from '@/components/kit/media/Icon';
import { QelCalendarIcon } from '@/components/qel/QelIcon';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { BUDGET } from '@common/copy/budget';
import { BudgetVariability, CategoryGroupType } from '@common/generated/graphql';
import type { DisplayBudgetItem } from '@common/lib/budget/displayTypes';
import { useSharedConstants } from '@/screens/categories/shared/useSharedConstants';
import { BudgetRowIconContainer } from '../components/BudgetRowIconContainer';
import {
  BudgetAmountInputModalRoute,
  BudgetOnboardingExpensesRoute,
  BudgetOnboardingNonMonthlySettingsModalRoute,
} from '../routes';
import { BudgetOnboardingScreen, type BudgetOnboardingStepProps } from './BudgetOnboardingScreen';
import { BudgetOnboardingStep } from './steps';
import { useThisMonthBudget } from './useThisMonthBudget';

const { TITLE, DESCRIPTION } = BUDGET.ONBOARDING.NON_MONTHLY_EXPENSES;
const { NON_MONTHLY, FLEXIBLE } = BudgetVariability;

/** How often each rare expense happens, and what to set aside for it. */
export function BudgetOnboardingNonMonthlyExpenses({ isExistingUser }: BudgetOnboardingStepProps) {
  const { push, showModal } = useNavigation();
  // The grouping by bucket is what gives the groups the budgetVariability that the search for the
  // non-monthly one relies on.
  const { getGroups, thisMonth, error, refetch } = useThisMonthBudget({ isByBucket: true });
  // The default covers only undefined. A null list gets past it, which is why getNote still reads
  // the list with optional chaining.
  const [{ budgetRolloverFrequencies = [] }] = useSharedConstants();

  // Undefined until the groups are there, and items is then undefined too. That differs from an
  // empty list: undefined leads to the loading area or the retry, an empty list to the message
  // that the bucket holds nothing.
  const bucket = getGroups(CategoryGroupType.EXPENSE)?.find((group) => group.budgetVariability === NON_MONTHLY);
  // A group that is budgeted as a whole stands for its categories.
  const items =
    bucket &&
    [...bucket.budgetedCategories, ...bucket.unbudgetedCategories].filter(
      ({ itemType, groupLevelBudgetingEnabled }) => itemType === 'category_group' || !groupLevelBudgetingEnabled,
    );

  // Picks the editor by the kind of item. The settings modal looks its id up among the categories,
  // so a group's id must not be sent there; a group goes to the amount editor with isGroup set
  // instead.
  function edit({ id, name, itemType, amounts }: DisplayBudgetItem) {
    // An item without a planned amount is edited from 0, so both editors receive a number.
    const budget = amounts?.budgeted ?? 0;
    if (itemType === 'category') return showModal(BudgetOnboardingNonMonthlySettingsModalRoute, { id, budget });
    showModal(BudgetAmountInputModalRoute, {
      categoryId: id,
      categoryName: name,
      isGroup: true,
      groupType: CategoryGroupType.EXPENSE,
      initialAmount: budget,
      amounts: amounts ?? {},
      date: thisMonth,
    });
  }

  // Builds the second line of a row from whichever parts exist. With a known frequency and a
  // target of 600 it joins the label and the formatted 600 with a dot; with a target of 0 or null
  // the filter drops that part, and the label stands alone without a dangling separator.
  function getNote({ rolloverPeriod }: DisplayBudgetItem) {
    if (!rolloverPeriod) return 'Not set up yet';
    const { frequency, targetAmount } = rolloverPeriod;
    // The option's value is turned into a string because the period stores its frequency as one. A
    // frequency that matches no option gives no label, and the note then shows just the target.
    const label = budgetRolloverFrequencies?.find(({ value }) => String(value) === frequency)?.label;
    return [label, targetAmount && formatCurrencyNoCents(targetAmount)].filter(Boolean).join(' · ');
  }

  return (
    <BudgetOnboardingScreen
      step={BudgetOnboardingStep.NonMonthlyExpenses}
      title={TITLE}
      description={DESCRIPTION}
      onNext={() => push(BudgetOnboardingExpensesRoute, { isExistingUser, budgetVariability: FLEXIBLE })}
    >
      {items && items.length > 0 && (
        <RowGroup>
          {items.map((item) => (
            <QelPressable
              key={item.id}
              className="min-h-16 flex-row items-center gap-sm border-b border-divider-primary px-default py-sm active:bg-background-primary-hover web:hover:bg-background-primary-hover"
              onPress={() => edit(item)}
            >
              <BudgetRowIconContainer>
                <QelText>{item.icon}</QelText>
              </BudgetRowIconContainer>
              <QelView className="shrink grow">
                <QelText size="sm" weight="medium" numberOfLines={2}>
                  {item.name}
                </QelText>
                <QelText size="sm" color="secondary">
                  {getNote(item)}
                </QelText>
              </QelView>
              <QelText size="sm" className="shrink text-right tabular-nums">
                {formatCurrencyNoCents(item.amounts?.budgeted)} a month
              </QelText>
              <Icon name="chevron-right" size={16} color="content.secondary" />
            </QelPressable>
          ))}
        </RowGroup>
      )}
      {items?.length === 0 && (
        <QelEmpty
          icon={<QelCalendarIcon />}
          title="No non-monthly expenses"
          description="None of your categories is in the Non-Monthly bucket."
        />
      )}
      {!items && (error ? <InlineError onRetry={() => refetch()} /> : <LoadingArea />)}
    </BudgetOnboardingScreen>
  );
}
