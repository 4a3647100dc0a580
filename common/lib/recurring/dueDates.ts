/*
 * Words the day of the month on which a bill is due and lists the days that can be chosen. A
 * chosen day wins; without one, the day of the latest statement is shown and marked as synced.
 */
import { range } from 'es-toolkit';

import { USE_STATEMENT_DUE_DATE_VALUE } from '../../rules/recurring';
import { parseISODate } from '../dates';
import { isNotNil, type Maybe } from '../guards';
import { getOrdinalIndicator } from '../numbers';

const LAST_DAY = 31;

const getDayLabel = (day: number | string) => `${day}${getOrdinalIndicator(Number(day))} of the month`;

/**
 * The end of `range` is exclusive, hence the 1 added to reach 31.
 */
export const getDueDateOptions = () =>
  range(1, LAST_DAY + 1).map((day) => ({ value: String(day), label: getDayLabel(day) }));

export function getLastStatementDueDateDay(statement: Maybe<{ dueDate?: Maybe<string> }>): number | undefined {
  return statement?.dueDate ? parseISODate(statement.dueDate).day : undefined;
}

/** "15th of the month (synced)" */
export const getSyncedDueDateLabel = (lastStatementDueDateDay: Maybe<number>) =>
  isNotNil(lastStatementDueDateDay) ? `${getDayLabel(lastStatementDueDateDay)} (synced)` : 'As on the latest statement';

/**
 * An empty day is treated like the explicit choice to follow the statement: with a statement day
 * of 3 both read "3rd of the month (synced)".
 */
export const formatDueDate = (dayOfTheMonth: Maybe<string>, lastStatementDueDateDay: Maybe<number>) =>
  !dayOfTheMonth || dayOfTheMonth === USE_STATEMENT_DUE_DATE_VALUE
    ? getSyncedDueDateLabel(lastStatementDueDateDay)
    : getDayLabel(dayOfTheMonth);
