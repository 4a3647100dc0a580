/*
 * Decides the order of recurring items, groups and streams and the status of a calendar dot. The
 * sorts turn each entry into keys compared one after the other, and give missing or unknown values
 * a key that fixes their place. Names are compared in lower case and break ties last.
 */
import { sortBy } from 'es-toolkit';

import type { Maybe } from '../guards';
import { RECURRING_TRANSACTIONS_FREQUENCIES_INFO } from './frequencies';

interface Named {
  stream?: Maybe<{ name?: Maybe<string> }>;
}

export type RecurringDotStatus = 'upcoming' | 'missed' | 'completed' | 'partial' | 'unpaid';

export interface RecurringDotInput {
  isMissed: boolean;
  isPast: boolean;
  /**
   * Read only for items with a credit report liability account.
   */
  isCompleted?: Maybe<boolean>;
  hasCreditReportLiabilityAccount: boolean;
  /**
   * Read only for past items without such an account; a negative value means partly paid.
   */
  amountDiff?: Maybe<number>;
}

const STATUS_ORDER = ['overdue', 'upcoming', 'completed'];
/**
 * The order of the keys in the label table is the sort order, so moving a label there also moves
 * its group here.
 */
const FREQUENCY_ORDER = Object.keys(RECURRING_TRANSACTIONS_FREQUENCIES_INFO);

/** What has no place of its own comes last. */
const getPlace = (order: readonly string[], value: Maybe<string>) => {
  const place = order.indexOf(value ?? '');
  return place < 0 ? order.length : place;
};

const getName = ({ stream }: Named) => stream?.name?.toLowerCase() ?? '';

/**
 * The order of the checks matters: missed wins over everything, even completed, and an item that
 * is not past is upcoming whatever its amounts say.
 */
export function getRecurringCalendarDotStatus(item: RecurringDotInput): RecurringDotStatus {
  if (item.isMissed) return 'missed';
  if (!item.isPast) return 'upcoming';
  if (item.hasCreditReportLiabilityAccount) return item.isCompleted ? 'completed' : 'unpaid';
  // A missing difference counts as 0 and so as completed.
  return (item.amountDiff ?? 0) < 0 ? 'partial' : 'completed';
}

/** By date, then by name. */
export const sortItems = <Item extends Named & { date?: Maybe<string> }>(items: readonly Item[]): Item[] =>
  sortBy(items, [({ date }) => date ?? '', getName]);

/** What is overdue first, then what is to come, then what is done. */
export const sortGroupsByStatus = <Group extends { groupBy?: Maybe<{ status?: Maybe<string> }> }>(
  groups: readonly Group[],
): Group[] => sortBy(groups, [({ groupBy }) => getPlace(STATUS_ORDER, groupBy?.status)]);

interface ListedStream extends Named {
  stream?: Maybe<{ name?: Maybe<string>; frequency?: Maybe<string> }>;
  category?: Maybe<{ name?: Maybe<string> }>;
  nextForecastedTransaction?: Maybe<{ date?: Maybe<string> }>;
}

/**
 * Compared as text, this comes after dates such as "2025-04-01", so streams with no next payment
 * go last.
 */
const NEVER = '9999';

/** The groups follow each other in order; within one, and without groups, what is due next comes first. */
export function sortStreamsByGroupBy<Item extends ListedStream>(
  items: readonly Item[],
  groupBy: Maybe<string>,
): Item[] {
  const getNextDate = (item: Item) => item.nextForecastedTransaction?.date ?? NEVER;
  const getGroup = ({ stream, category }: Item) => {
    if (groupBy === 'frequency') return getPlace(FREQUENCY_ORDER, stream?.frequency);
    // The high character puts streams without a category after the named ones. Without grouping
    // all share the key 0, and the next date decides.
    return groupBy === 'category' ? (category?.name?.toLowerCase() ?? '\uffff') : 0;
  };
  return sortBy(items, [getGroup, getNextDate, getName]);
}
