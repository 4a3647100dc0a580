/*
 * Converts between the query's filter input and the option lists that the filter forms edit, and
 * counts what is chosen. On the way in, null and empty values are dropped and titles are left
 * blank. Counting compares whole options, title included, against a base that is empty unless the
 * caller gives one.
 */
import { isEqual, isUndefined, omitBy, sumBy } from 'es-toolkit';
import type { TransactionFilterInput } from '@common/generated/graphql';
import {
  convertBusinessEntitySetArrayToInput,
  convertBusinessEntitySetInputToArray,
} from '@common/lib/businessEntitySet';
import { getChosenValues, type FilterOption } from '@common/lib/filterOptions';
import { convertOwnershipSetArrayToInput, convertOwnershipSetInputToArray } from '@common/lib/ownershipSet';

/**
 * Both the form type and the count are derived from these keys, so a list added here is counted
 * and becomes required in the form values.
 */
const LIST_KEYS = ['accounts', 'tags', 'ownershipSet', 'businessEntities'] as const;

/** What the filter screens of the cash flow edit. */
export type CashFlowFilterFormValues = Record<(typeof LIST_KEYS)[number], FilterOption[]>;

/**
 * Also the base for counting and the values that clearing goes back to, so it must not be mutated.
 */
export const INITIAL_CASH_FLOW_FILTER_FORM_VALUES: CashFlowFilterFormValues = {
  accounts: [],
  tags: [],
  ownershipSet: [],
  businessEntities: [],
};

/** The filter rows look up the missing titles. */
const toOptions = (values?: readonly (string | null)[] | null): FilterOption[] =>
  (values ?? []).flatMap((value) => (value ? { value, title: '' } : []));

/**
 * Filters without a list in the form, such as merchants or dates, are lost here. Absent input
 * gives four empty lists.
 */
export function convertQueryInputToFilterFormValues(input?: TransactionFilterInput | null): CashFlowFilterFormValues {
  return {
    accounts: toOptions(input?.accounts),
    tags: toOptions(input?.tags),
    ownershipSet: toOptions(convertOwnershipSetInputToArray(input?.ownershipSet)),
    businessEntities: toOptions(convertBusinessEntitySetInputToArray(input?.businessEntitySet)),
  };
}

/** Empty lists are left out, which a query reads as "all". */
export function convertFilterFormValuesToQueryInput(values: CashFlowFilterFormValues): TransactionFilterInput {
  // Only undefined is removed. The form's `businessEntities` is called `businessEntitySet` in the
  // query.
  return omitBy(
    {
      accounts: getChosenValues(values.accounts),
      tags: getChosenValues(values.tags),
      ownershipSet: convertOwnershipSetArrayToInput(getChosenValues(values.ownershipSet)),
      businessEntitySet: convertBusinessEntitySetArrayToInput(getChosenValues(values.businessEntities)),
    },
    isUndefined,
  );
}

/** How many options are chosen beyond those of `base`. */
export const getFiltersCount = (
  values: CashFlowFilterFormValues,
  base: CashFlowFilterFormValues = INITIAL_CASH_FLOW_FILTER_FORM_VALUES,
) =>
  sumBy(LIST_KEYS, (key) => values[key].filter((option) => !base[key].some((known) => isEqual(option, known))).length);
