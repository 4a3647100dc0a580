import type { DateTime } from 'luxon';
import { useMemo, useState } from 'react';
import { followCurrentPeriod } from '@common/lib/dateRanges';
import { getTodayISODate, parseISODate, toISODate } from '@common/lib/dates';
import { useStableCallback } from './useStableCallback';
import { useToday } from './useToday';

/**
 * The first moment of the month that a screen shows, and how to choose another. Whoever looks at this month goes on with
 * the next one when that begins; another month that was chosen stays.
 */
export function useShownMonth(firstDay = getTodayISODate()) {
  const [choice, setChoice] = useState(() => ({
    month: toISODate(parseISODate(firstDay).startOf('month')),
    chosenOn: getTodayISODate(),
  }));
  const month = followCurrentPeriod(choice.month, 'month', choice.chosenOn, useToday());
  const start = useMemo(() => parseISODate(month), [month]);
  const choose = useStableCallback((chosen: DateTime) =>
    setChoice({ month: toISODate(chosen), chosenOn: getTodayISODate() }),
  );
  return [start, choose] as const;
}
