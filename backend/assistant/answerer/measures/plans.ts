import { addMonths, countMonths } from '../../../frame/months.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import type { Ask } from '../ask.ts';
import type { Limits } from '../request.ts';
import { bold, formatMonth, type Sentence } from '../sentences.ts';

/** How many of them a month has. */
export const PER_MONTH: Partial<Record<string, number>> = { week: 52 / 12, month: 1, year: 1 / 12 };

function toAmount({ min, max = min }: Limits) {
  const isAbout = min !== undefined && max !== undefined && max - min > 1;
  return isAbout ? (min + max) / 2 : (min ?? max);
}

/** "A bike for 450", "about 200 more", and in a chat "and 60?", while "6 months" are a time. */
export const toPrice = ({ limits, sumLimits, count, by, tell }: Ask) =>
  ((by ?? tell === 'lasting') ? undefined : count) ?? toAmount(limits ?? sumLimits ?? {});

/** Dollars a month */
export const toPace = ({ pace }: Ask) => pace && (toAmount(pace.limits) ?? 0) * (PER_MONTH[pace.by] ?? 1);

/** "By July", "for 6 months", "in a year" */
export function toMonths({ periods: [period], count, tell, today, ...ask }: Ask) {
  const { endDate = today } = period?.coming ?? period ?? {};
  const by = ask.by ?? (tell === 'lasting' ? 'month' : '');
  const length = PER_MONTH[by];
  const isLong = length !== undefined && (count !== undefined || by === 'year');
  return countMonths(today, endDate) || (isLong ? (count ?? 1) / length : undefined);
}

interface Plan {
  /** What is still missing. */
  amount?: number;
  /** What goes there each month. */
  pace?: number;
  months?: number;
}

/** Of an amount, what goes toward it each month and the months that takes, two tell the third. */
export function reckon({ amount = 0, pace = 0, months = 0 }: Plan, today: string): Sentence {
  const end = (length: number) => formatMonth(addMonths(today, Math.ceil(length)));
  if (amount > 0 && months > 0)
    return `That takes ${bold(Math.ceil((amount * 100) / months) / 100)} a month until ${end(months)}.`;
  if (amount > 0 && pace > 0)
    return `About **${Number((amount / pace).toFixed(1))} months** for ${formatDollars(amount)} at ${formatDollars(pace)} a month, until ${end(amount / pace)}.`;
  return (
    pace > 0 && months > 0 && `${formatDollars(pace)} a month comes to ${bold(pace * months)} until ${end(months)}.`
  );
}
