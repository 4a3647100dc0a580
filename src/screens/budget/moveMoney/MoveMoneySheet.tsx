/*
 * Lets a person choose two budgets and an amount, sends the move and shows how it went. The form
 * lives in `values`, which starts as a proposal and changes through the category picker and the
 * amount field. Each render derives `move` from it, with the amount that will really be sent, and
 * the checks, the pending view and the mutation input read that. The `step` goes from editing to
 * pending to done, or back to editing on failure, and decides which content and header buttons
 * appear.
 */
import { keyBy, mapValues } from 'es-toolkit';
import { useMemo, useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useSubmission } from '@/lib/graphQl/useSubmission';
import { useTimeoutWhen } from '@/lib/hooks/useTimeoutWhen';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { SelectBudgetCategoryScreenRoute } from '@/screens/categories/routes';
import { useCategories } from '@/screens/categories/shared/useCategories';
import { BUDGET_VARIABILITY_TO_TITLE_MAPPING } from '@common/constants/budget';
import { BudgetTimeframeInput, BudgetVariability, CategoryGroupType } from '@common/generated/graphql';
import { getAvailableDisplayAmount } from '@common/lib/budget/amounts';
import type { DisplayBudget } from '@common/lib/budget/displayTypes';
import { isoDateToMonthAndYear } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { PlannedAmountField } from '../components/PlannedAmountField';
import { MoveMoneyPending, MoveMoneySuccess } from './MoveMoneyOutcome';
import { MoveMoneyRow } from './MoveMoneyRow';
import {
  buildMoveMoneyMutationInput,
  completeAmount,
  convertDisplayBudgetToCalculableBudget,
  FLEXIBLE_ID,
  getAvailable,
  getAvailableAmount,
  getFlexCategoryIdsFromDisplayBudget,
  getInitialFormValues,
  validateMoveMoneyForm,
  validateValues,
} from './moveMoneyRules';
import type { MoveMoneyScreenProps } from './MoveMoneyScreen';
import { useMoveMoney } from './useMoveMoney';

/**
 * How long the success view stays up, in milliseconds, before the sheet closes itself. The Done
 * button can close it sooner.
 */
const CLOSE_AFTER_MS = 1500;

/**
 * The values are keys of the form state, so a field can index `values` directly and be written
 * back as a computed key.
 */
const FieldSelector = { From: 'fromCategoryId', To: 'toCategoryId' } as const;
type FieldSelector = (typeof FieldSelector)[keyof typeof FieldSelector];

type Props = Omit<MoveMoneyScreenProps, 'date'> & { budget: DisplayBudget; isFlexBudgeting: boolean };

export function MoveMoneySheet({ id, isGroup, groupType, budget: displayBudget, isFlexBudgeting }: Props) {
  const { dismissModal, showModal } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  const { categories, getCategory, getCategoryGroup, isLoadingInitialData } = useCategories({
    fetchPolicy: 'cache-first',
  });
  // The rules search these flat lists. The display budget stays in use beside them for the start
  // date, the flexible category ids and the cache update.
  const budget = useMemo(
    () => convertDisplayBudgetToCalculableBudget(displayBudget, isFlexBudgeting),
    [displayBudget, isFlexBudgeting],
  );
  // The initializer runs on mount only, so a budget that is refetched while the sheet is open does
  // not overwrite what was chosen. A proposal can carry cents, such as 12.75, and starts here as
  // 12.
  const [values, setValues] = useState(() => {
    const proposal = getInitialFormValues(budget, id, groupType, isGroup, isFlexBudgeting);
    return { ...proposal, amount: Math.floor(proposal.amount) };
  });
  // Set once a nonzero amount has been typed, which stops `select` from replacing it with a
  // suggestion.
  const [isAmountEntered, setIsAmountEntered] = useState(false);
  const [step, setStep] = useState<'editing' | 'pending' | 'done'>('editing');
  const moveMoney = useMoveMoney(displayBudget, groupType);
  const submission = useSubmission<typeof values>();
  // Looked up with the same `values` that `submit` hands to `run`. The amount in `move` also
  // depends on the budget, so it would not be a stable key.
  const isInDoubt = submission.isInDoubt(values);
  const move = completeAmount(values, budget);
  useTimeoutWhen(step === 'done', CLOSE_AFTER_MS, dismissModal);

  // The flexible bucket takes its title from a constant. Other ids are tried as a category first
  // and then as a group, and an unknown or unset id gives undefined.
  const getLabel = (budgetId: Maybe<string>) =>
    budgetId === FLEXIBLE_ID
      ? BUDGET_VARIABILITY_TO_TITLE_MAPPING[BudgetVariability.FLEXIBLE]
      : (getCategory(budgetId) ?? getCategoryGroup(budgetId))?.name;

  // Opens the picker for one side. The other side's choice is excluded so that both can't be the
  // same, and in a flexible budget so are the categories that share the bucket, because the bucket
  // stands for them.
  function select(field: FieldSelector) {
    const other = values[field === FieldSelector.From ? FieldSelector.To : FieldSelector.From];
    const excludedIds = [
      ...(other ? [other] : []),
      ...categories.flatMap((category) => (category.excludeFromBudget ? [category.id] : [])),
      ...(isFlexBudgeting ? getFlexCategoryIdsFromDisplayBudget(displayBudget) : []),
    ];
    // Categories and groups end up in one map from id to what is left, because the picker lists
    // both. Groups are spread last and would win if an id occurred twice.
    const { byCategory, byCategoryGroups } = budget.details;
    showModal(SelectBudgetCategoryScreenRoute, {
      title: field === FieldSelector.From ? 'Move money from' : 'Move money to',
      remaining: {
        ...mapValues(
          keyBy(byCategory, ({ id }) => id),
          ({ amounts }) => amounts?.available,
        ),
        ...mapValues(
          keyBy(byCategoryGroups, ({ id }) => id),
          ({ budgetedAmounts }) => budgetedAmounts.available,
        ),
      },
      filters: {
        type: groupType as CategoryGroupType,
        hasBudget: field === FieldSelector.From,
        excludeIds: Object.fromEntries(excludedIds.map((each) => [each, true])),
      },
      collapseCategoryGroupIfGroupBudget: true,
      showFlexOption: isFlexBudgeting && groupType === CategoryGroupType.EXPENSE && other !== FLEXIBLE_ID,
      onSelectCategory(selectedId) {
        const chosen = { ...values, [field]: selectedId };
        // With 40 left in the source and a target overspent by 15, this suggests 15. It is false
        // once an amount has been typed.
        const suggested =
          !isAmountEntered && getAvailableAmount(budget, groupType, chosen.fromCategoryId, chosen.toCategoryId);
        // Both false and a suggestion of 0 fall through to the amount that is already there.
        setValues({ ...chosen, amount: suggested || values.amount });
      },
    });
  }

  async function submit() {
    // Checks `move` and not `values`: with 12.67 left, a typed 13 has become 12.67 and passes,
    // while the raw 13 would be refused as too much. Values that are in doubt skip the check.
    const problem = !isInDoubt && validateValues(move, budget);
    if (problem) return showAlert(problem.title, problem.message);

    // Leaving the editing step takes away the Move button and the amount field, so the form can't
    // be submitted again while the write is running.
    setStep('pending');
    try {
      const input = buildMoveMoneyMutationInput({
        ...move,
        budget,
        timeframe: BudgetTimeframeInput.MONTH,
        startDate: displayBudget.startDate,
      });
      // Awaited inside the `try`, so that a rejected write reaches the `catch` and not the done
      // step.
      await submission.run(values, () => moveMoney(input));
      setStep('done');
    } catch (error) {
      // `values` was not touched, so the form comes back as it was left.
      setStep('editing');
      alertFailedWrite(error);
    }
  }

  const isEditing = step === 'editing';
  // An amount of 0 stays without a message here, so an empty field doesn't greet anyone with an
  // error. `submit` still refuses it.
  const amountMessage = !isInDoubt && values.amount > 0 && validateMoveMoneyForm(move, budget).amount;
  const row = (field: FieldSelector, label: string) => (
    <MoveMoneyRow
      label={label}
      title={getLabel(values[field])}
      amountRemaining={getAvailableDisplayAmount(getAvailable(budget, values[field]), groupType)}
      loading={isLoadingInitialData}
      onPress={() => select(field)}
    />
  );

  return (
    <SlideOverModal
      title="Move money"
      headerLeft={
        isEditing && (
          <QelButton variant="text" colorScheme="secondary" onPress={() => dismissModal()}>
            Cancel
          </QelButton>
        )
      }
      headerRight={
        step !== 'pending' && (
          <QelButton
            variant={isEditing ? 'primary' : 'text'}
            onPress={() => (isEditing ? void submit() : dismissModal())}
          >
            {isEditing ? 'Move' : 'Done'}
          </QelButton>
        )
      }
    >
      <QelView style={{ paddingBottom: bottom }}>
        <QelView className="h-[184px]">
          {isEditing && (
            <>
              <QelView className="h-[84px] items-center justify-center border-b border-divider-primary">
                <PlannedAmountField
                  value={values.amount}
                  onChange={(amount) => {
                    setValues({ ...values, amount: amount ?? 0 });
                    // An emptied field or a 0 counts as not entered, so the next choice of a
                    // budget may suggest an amount again.
                    setIsAmountEntered(!!amount);
                  }}
                  onSubmitEditing={() => void submit()}
                />
              </QelView>
              {row(FieldSelector.From, 'From')}
              {row(FieldSelector.To, 'To')}
            </>
          )}
          {step === 'pending' && (
            <MoveMoneyPending
              amount={move.amount}
              fromCategoryLabel={getLabel(values.fromCategoryId) ?? ''}
              toCategoryLabel={getLabel(values.toCategoryId) ?? ''}
            />
          )}
          {step === 'done' && <MoveMoneySuccess />}
        </QelView>
        <QelView className="min-h-14 justify-center px-xl py-sm">
          {isEditing && (
            <QelText
              role={amountMessage ? 'alert' : undefined}
              size="sm"
              color={amountMessage ? 'danger' : 'secondary'}
              className="text-center"
            >
              {amountMessage || `This changes ${isoDateToMonthAndYear(displayBudget.startDate)} only.`}
            </QelText>
          )}
        </QelView>
      </QelView>
    </SlideOverModal>
  );
}
