import { isNil, omitBy } from 'es-toolkit';
import { TIMEFRAME_OPTIONS } from '@common/constants/timeframes';
import { TransactionVisibility, type TransactionFilterInput } from '@common/generated/graphql';
import { parseISODate, toISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';

/** A figure that can be pressed. What it is made of is asked for with `filters`, and so is what a press opens. */
export interface Figure {
  /** Whose figure it is, such as a category's name. */
  title: string;
  filters: TransactionFilterInput;
}

/** What has details of its own, by the filter that narrows to it. */
const SUBJECTS = ['categories', 'categoryGroups', 'merchants'] as const;

export interface Subject {
  kind: (typeof SUBJECTS)[number];
  id: string;
}

/** The filters that the details can take over. */
const DETAIL_FILTERS: readonly string[] = ['accounts', 'tags', 'ownershipSet', 'businessEntitySet'];

/** An empty list is no filter, as for the server. */
const isEmpty = (value: unknown) => isNil(value) || (Array.isArray(value) && value.length === 0);

/** The whole period that a range covers. The current one is covered once the range reaches to today. */
function findPeriod(startDate: Maybe<string>, endDate: Maybe<string>, today: string) {
  if (!startDate || !endDate) return undefined;
  const first = parseISODate(startDate);
  for (const { value: timeframe } of TIMEFRAME_OPTIONS) {
    const lastDay = toISODate(first.endOf(timeframe));
    const isUntilToday = endDate === today && today < lastDay;
    if (first.hasSame(first.startOf(timeframe), 'day') && (endDate === lastDay || isUntilToday)) {
      return { timeframe, startDate, isUntilToday };
    }
  }
  return undefined;
}

/** The one category, group or merchant that a figure is of, if there is one. */
export function findSubject(filters: TransactionFilterInput): Subject | undefined {
  const named = SUBJECTS.flatMap((kind) => (filters[kind] ?? []).map((id) => ({ kind, id })));
  return named.length === 1 ? named[0] : undefined;
}

/**
 * The details of a figure's subject, where they show this very figure: they know whole periods, and begin without hidden
 * transactions. Nothing where only a list of transactions can show it.
 */
export function findDetailsOfFigure({ filters }: Figure, today: string) {
  const { startDate, endDate, transactionVisibility, ...others } = omitBy(filters, isEmpty) as TransactionFilterInput;
  const subject = findSubject(others);
  const period = findPeriod(startDate, endDate, today);
  const isWithoutHidden =
    !transactionVisibility || transactionVisibility === TransactionVisibility.NON_HIDDEN_TRANSACTIONS_ONLY;
  const isKnown = Object.keys(others).every((key) => key === subject?.kind || DETAIL_FILTERS.includes(key));
  if (!subject || !period || !isWithoutHidden || !isKnown) return undefined;
  return { subject, props: { ...period, transactionFilters: filters } };
}
