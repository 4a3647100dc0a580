import type { TransactionFilterInput } from '@common/generated/graphql';
import { isNotNil } from '../guards';

/** The values are also the labels. */
export const AmountFilter = {
  GreaterThan: 'Greater than',
  LessThan: 'Less than',
  EqualTo: 'Equal to',
  Between: 'Between',
} as const;
export type AmountFilter = (typeof AmountFilter)[keyof typeof AmountFilter];

/** The two keys of the filter form that choose the direction of money. */
export const AmountTypeFilter = { creditsOnly: 'creditsOnly', debitsOnly: 'debitsOnly' } as const;
export type AmountTypeFilter = (typeof AmountTypeFilter)[keyof typeof AmountTypeFilter];

/** Amounts are magnitudes, whichever way the money went. */
export interface AmountFilterValue {
  filter?: AmountFilter | null;
  /** The only bound, or the lower one of `Between`. */
  value?: number | null;
  betweenValueMax?: number | null;
}

export function convertAmountFormValuesToQueryInput({
  filter,
  value,
  betweenValueMax,
}: AmountFilterValue): Pick<TransactionFilterInput, 'absAmountGte' | 'absAmountLte'> {
  switch (filter) {
    case AmountFilter.GreaterThan:
      return { absAmountGte: value };
    case AmountFilter.LessThan:
      return { absAmountLte: value };
    case AmountFilter.EqualTo:
      return { absAmountGte: value, absAmountLte: value };
    case AmountFilter.Between:
      return { absAmountGte: value, absAmountLte: betweenValueMax };
    default:
      return {};
  }
}

/** Whether the filter is complete. The two bounds of `Between` are not compared. */
export function isAmountFilterValid(amount: AmountFilterValue | null | undefined): boolean {
  const { filter, value, betweenValueMax } = amount ?? {};
  const isKnownKind = Object.values(AmountFilter).some((kind) => kind === filter);
  return isKnownKind && isNotNil(value) && (filter !== AmountFilter.Between || isNotNil(betweenValueMax));
}
