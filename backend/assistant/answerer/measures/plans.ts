import { addMonths, countMonths } from '../../../frame/months.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import type { Ask } from '../ask.ts';
import type { Limits } from '../request.ts';
import { bold, formatMonth, type Sentence } from '../sentences.ts';

/** How many of them a month has. */
export const PER_MONTH: Partial<Record<string, number>> = { week: 52 / 12, month: 1, year: 1 / 12 };

/** "About 200" is the middle of what it may be, and "200" may have any cents. */
const toAmount = ({ min = 0, max = min }: Limits) => (min > 0 && max - min > 1 ? (min + max) / 2 : min || max);

/** "A bike for 450", "about 200 more" */
export function toPrice({ limits, sumLimits }: Ask) {
  const price = limits ?? sumLimits;
  return price && toAmount(price);
}

/** Dollars a month */
export const toPace = ({ pace }: Ask) => pace && toAmount(pace.limits) * (PER_MONTH[pace.by] ?? 1);

/** "By July", "for 6 months" */
export function toMonths({ periods: [period], by = 'month', count, today }: Ask) {
  const { endDate = today } = period?.coming ?? period ?? {};
  const perMonth = PER_MONTH[by];
  return countMonths(today, endDate) || (count && perMonth && count / perMonth);
}

/** Of what is missing, what goes toward it each month and the months that takes, two tell the third. */
export function reckon({ amount = 0, pace = 0, months = 0 }, today: string): Sentence {
  const until = (length: number) => `until ${formatMonth(addMonths(today, Math.ceil(length)))}`;
  if (amount > 0 && months > 0)
    return `That takes ${bold(Math.ceil((amount * 100) / months) / 100)} a month ${until(months)}.`;
  if (amount > 0 && pace > 0)
    return `About **${Number((amount / pace).toFixed(1))} months** for ${formatDollars(amount)} at ${formatDollars(pace)} a month, ${until(amount / pace)}.`;
  return pace > 0 && `${formatDollars(pace)} a month comes to ${bold(pace * months)} ${until(months)}.`;
}
