import { sumBy } from 'es-toolkit';

/** One chosen account, category, tag and so on, as the filter screens keep it. */
export interface FilterOption {
  /** An id, or a sentinel such as `OWNERSHIP_SHARED_VALUE`. */
  value: string;
  /** The text of its pill. An option that came from a link has none until the real options have loaded. */
  title?: string;
  label?: string;
  /** The record that the option stands for. */
  fields?: unknown;
}

export const getOptionValues = (options: readonly FilterOption[]) => options.map(({ value }) => value);

/** The options' values, or nothing when none is chosen, which a query reads as "all". */
export const getChosenValues = (options?: readonly FilterOption[] | null) =>
  options?.length ? getOptionValues(options) : undefined;

/** A list counts its entries, any other value 1 when it is set. */
export const countActiveFilters = (values: readonly unknown[]) =>
  sumBy(values, (value) => (Array.isArray(value) ? value.length : Number(Boolean(value))));
