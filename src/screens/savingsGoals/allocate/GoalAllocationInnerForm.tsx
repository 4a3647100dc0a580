/*
 * Renders the fields of an allocation and keeps their values in the surrounding form's context, so
 * it has to be mounted inside a form of GoalAllocationFormValues. Pressing a side opens a modal
 * with groups built from `allocation`, and the modal's callback writes the chosen option back into
 * the form. Choosing a source may clear the destination, while choosing a destination leaves the
 * source alone. The amount and date are edited in place.
 */
import { isEqual } from 'es-toolkit';
import { useEffect } from 'react';
import { View } from 'react-native';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { FormFieldErrorContainer } from '@/components/forms/FormFieldErrorContainer';
import { ToggleFieldWithText } from '@/components/forms/ToggleFieldWithText';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { createScreenState } from '@/navigation/createScreenState';
import { useNavigation } from '@/navigation/useNavigation';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { getTodayISODate } from '@common/lib/dates';
import type { GoalAllocationFormValues } from '@common/lib/savingsGoals/allocationForm';
import { normalizeToSelectGroups } from '@common/lib/savingsGoals/allocationLists';
import {
  getGoalIdOf,
  getIdFromValue,
  getPlaceholder,
  withDynamicLabels,
  type GoalAllocationOption,
} from '@common/lib/savingsGoals/allocationOptions';
import { getQuickSelectIds } from '@common/lib/savingsGoals/allocationQuickSelect';
import { GoalAllocationSelectScreenRoute } from '../routes';
import { getDestinationFor } from './chooseSource';
import { GoalAllocationQuickSelect } from './GoalAllocationQuickSelect';
import { GoalAllocationSelect } from './GoalAllocationSelect';
import type { GoalAllocation } from './useGoalAllocation';

type Props = {
  allocation: GoalAllocation;
  /** Offers only the goals that have money in the preset account. */
  allowFilteringFromValues?: boolean;
};

/**
 * Holds whether the list of sources has been opened unasked, or needs no such opening.
 */
const useIsOffered = createScreenState<boolean>();

/** Balances that change while the form is open count at once, for its texts as for its limits. */
function useLatestOptions({ getGoalOption, getAccountOption }: GoalAllocation) {
  const { values, fillIn, isInDoubt } = useFormContext<GoalAllocationFormValues>();

  // Looks up the chosen options again in the current query data and writes back those that differ.
  // The comparison is by content because a lookup may build a new object, and writing equal
  // options after each render could set off render after render. A side that is not chosen, or
  // whose option has left the lists, is skipped and keeps what the form holds.
  const update = useStableCallback(() => {
    if (isInDoubt) return;
    for (const side of ['from', 'to'] as const) {
      const option = values[side];
      const latest = option && (option.type === 'goal' ? getGoalOption : getAccountOption)(option.value);
      if (latest && !isEqual(latest, option)) fillIn({ [side]: latest });
    }
  });
  // There is no dependency list on purpose: new balances and new form values both arrive as
  // renders, and either can make an option stale.
  useEffect(update);
}

export function GoalAllocationInnerForm({ allocation, allowFilteringFromValues = false }: Props) {
  const { showModal } = useNavigation();
  const { values, errors, setFieldValue, setFieldTouched } = useFormContext<GoalAllocationFormValues>();
  const { from, to, amount } = values;
  const quickSelectIds = getQuickSelectIds(values);
  useLatestOptions(allocation);

  const chooseTo = useStableCallback((option: GoalAllocationOption) => void setFieldValue('to', option));

  // The destination is worked out first, from the old values, since getDestinationFor compares the
  // new source with the previous one. With an account as source and a goal as destination, another
  // account keeps that goal, but a goal chosen as source clears it.
  const chooseFrom = useStableCallback((option: GoalAllocationOption) => {
    void setFieldValue('to', getDestinationFor(option, values, allowFilteringFromValues));
    void setFieldValue('from', option);
    // An amount typed earlier may exceed what the new source holds, so its error may show now. An
    // empty amount is left untouched, so nobody is told off for a field not reached yet.
    if (amount) void setFieldTouched('amount');
  });

  function openSources() {
    // The narrowed request applies only when the destination is an account; with a goal or nothing
    // there, the full list of sources is requested.
    const isNarrowed = allowFilteringFromValues && to?.type === 'account';
    const list = allocation.getOptionsForType(
      isNarrowed ? { type: 'account', accountId: getIdFromValue(to.value), listType: 'from' } : { listType: 'from' },
    );
    showModal(GoalAllocationSelectScreenRoute, {
      selectListType: 'from',
      groups: withDynamicLabels(normalizeToSelectGroups(list), { listType: 'from' }),
      selectedValue: from?.value,
      onPress: chooseFrom,
    });
  }

  function openDestinations() {
    // Needed twice: the request uses it to build the list, and the labels use it too. It must come
    // from the same `from` as the type.
    const fromGoalId = getGoalIdOf(from);
    const list = allocation.getOptionsForType({ type: from?.type, goalId: fromGoalId, listType: 'to' });
    showModal(GoalAllocationSelectScreenRoute, {
      selectListType: 'to',
      groups: withDynamicLabels(normalizeToSelectGroups(list, from?.type), { listType: 'to', fromGoalId }),
      fromValue: from,
      selectedValue: to?.value,
      onPress: chooseTo,
    });
  }

  // Where the money goes is known, so the first question is where it comes from.
  const [isOffered, setIsOffered] = useIsOffered(() => !to || !!from);
  // The state starts as true if there is no destination or a source is already set, so the list
  // opens unasked only for a destination without a source. The flag is set before the modal opens,
  // so that a second run does not open it again.
  const offerSources = useStableCallback(() => {
    if (isOffered) return;
    setIsOffered(true);
    openSources();
  });
  useEffect(offerSources, [offerSources]);

  // The amount and date fields hide their own errors because the container around them shows the
  // message; without hideAllErrors it could appear twice.
  return (
    <>
      <GoalAllocationSelect
        label="From"
        placeholder={getPlaceholder(to?.type, 'from')}
        option={from}
        listType="from"
        errorText={errors.from}
        onPress={openSources}
      />
      <GoalAllocationSelect
        label="To"
        placeholder={getPlaceholder(from?.type, 'to')}
        option={to}
        listType="to"
        fromValue={from}
        errorText={errors.to}
        onPress={openDestinations}
      />
      <View className="gap-sm">
        <FormFieldErrorContainer errorText={errors.amount}>
          <Field.Currency
            name="amount"
            label="Amount"
            placeholder="Enter amount"
            allowCents
            allowNullableValues
            hideAllErrors
            hideDivider
          />
        </FormFieldErrorContainer>
        {quickSelectIds && (
          <GoalAllocationQuickSelect {...quickSelectIds} onSelect={(value) => void setFieldValue('amount', value)} />
        )}
      </View>
      <FormFieldErrorContainer errorText={errors.date}>
        <Field.Date name="date" label="Date" maxDate={getTodayISODate()} hideAllErrors hideDivider />
      </FormFieldErrorContainer>
      <View className="overflow-hidden rounded-lg">
        <ToggleFieldWithText
          name="includeInBudget"
          label={SAVINGS_GOALS.INCLUDE_IN_BUDGET.TITLE}
          subtext={SAVINGS_GOALS.INCLUDE_IN_BUDGET.SUBTITLE}
          subtextMaxWidth={290}
          hideBottomBorder
        />
      </View>
    </>
  );
}
