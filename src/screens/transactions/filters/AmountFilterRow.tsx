/*
 * Summarises the form's amount filters as a link with removable pills beneath it. The link opens a
 * screen that receives the current values and the form's setter, and so writes its result straight
 * back into this form. Pressing a pill clears its own keys and keeps the others.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { FilterPill } from '@/components/forms/filters/FilterPill';
import { useFormContext } from '@/components/forms/FormContext';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { formatCurrencyCentsOptional } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { AmountFilter, type AmountFilterValue } from '@common/lib/transactionFilters/amountFilter';
import type { TransactionFilterFormValues } from '@common/lib/transactionFilters/formValues';
import { AmountFilterScreenRoute } from '../routes';

const UNCUT = { maxWidth: '100%' } as const;

/**
 * The filter's enum value doubles as the visible wording. The maximum is read for Between alone,
 * so one left over from an earlier condition isn't shown. A missing bound counts as 0: Between
 * with a value of 5 and no maximum reads as 5 to 0, in currency format.
 */
function describeAmounts({ filter, value, betweenValueMax }: AmountFilterValue) {
  const bounds = filter === AmountFilter.Between ? [value, betweenValueMax] : [value];
  return `${filter} ${bounds.map((bound) => formatCurrencyCentsOptional(bound ?? 0)).join(' - ')}`;
}

export function AmountFilterRow({ style }: { style?: StyleProp<ViewStyle> }) {
  const { push } = useNavigation();
  const { values, setValues } = useFormContext<TransactionFilterFormValues>();
  const { amounts, creditsOnly, debitsOnly } = values;
  // Credits and debits share one pill, which clears both keys; if both were set, it would read
  // "Credits only".
  const hasDirection = Boolean(creditsOnly || debitsOnly);

  return (
    <View style={style}>
      <SegwayLink
        title="Amounts"
        arrowColor="content.secondary"
        onPress={() => push(AmountFilterScreenRoute, { values, setValues })}
      />
      {(amounts || hasDirection) && (
        <View className="-mt-md flex-row flex-wrap bg-background-primary px-xl pb-md">
          {amounts && (
            <FilterPill titleStyle={UNCUT} onPress={() => void setValues({ ...values, amounts: undefined })}>
              {describeAmounts(amounts)}
            </FilterPill>
          )}
          {hasDirection && (
            <FilterPill onPress={() => void setValues({ ...values, creditsOnly: undefined, debitsOnly: undefined })}>
              {creditsOnly ? 'Credits only' : 'Debits only'}
            </FilterPill>
          )}
        </View>
      )}
    </View>
  );
}
