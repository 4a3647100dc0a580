import { UNITS } from './calendarWords.ts';
import { placeSaying, type Draft } from './draft.ts';
import { isRank, type Request } from './request.ts';

const FREE: Request['about'] = ['means', 'spending', 'payments', 'saving'];
const SAVED: Request['about'] = ['means', 'saving', 'goals'];
const SUPPOSED: Request['only'] = ['coming', 'extra', 'supposed', 'afterwards'];

/**
 * An amount to reach, what goes there each month and the time that takes are told by each other: "How long to 12,000 at 500
 * a month?", "How much a month is 5,000 by June?"
 */
export function readPlan(draft: Draft, { isYesOrNo, isPast }: Partial<Request>): Partial<Request> | undefined {
  const { about, only, of, periods, tell, by, order, count, limits, pace } = draft;
  const isSum = limits?.min !== undefined && limits.max !== undefined;
  const isOfPlan = isSum
    ? (tell === 'when' && !order) || UNITS.some((unit) => unit === by)
    : pace && !isYesOrNo && about.length > 0;
  return isOfPlan && !isPast && about.every((each) => SAVED.includes(each))
    ? { about: ['means'], only, of, periods, tell, by, count, limits, pace }
    : undefined;
}

/** "500 a month" may change what is planned. Where nothing does, it is what one spends or saves on average. */
export function readPace(draft: Draft, isYesOrNo?: boolean): Draft | undefined {
  const { pace, ...others } = draft;
  const { only, tell } = others;
  const isSupposed = !isYesOrNo && only.some((each) => SUPPOSED.includes(each));
  if (!pace || tell === 'when' || isSupposed) return draft;
  const averaged = placeSaying({ ...others, limits: pace.limits }, 'tell average');
  return averaged && placeSaying(averaged, `by ${pace.by}`);
}

/** Each of these is paid by itself: the average and the most expensive "dinner" are single ones, and so is "my paycheck". */
const OCCASION =
  /\b(?:dinner|lunch|breakfast|brunch|meal|haircut|ride|flight|salary|paycheck|payday|fill|fillup|tank)\b/i;

export function readOccasion({ of, tell, by, order }: Draft): Partial<Request> {
  const name = of.find(
    ({ text, lead = '', isOne }) =>
      // "The average coffee" is one, while on coffee one spends as much a month.
      isOne || OCCASION.test(text) || ['average', 'per'].includes(lead),
  );
  if (!name || by || tell === 'when') return {};
  if (isRank(order)) return { by: 'payment' };
  const isOfOne = tell === 'average' || ['is', 'was', 'whats', 'does', 'per'].includes(name.lead ?? '');
  return isOfOne ? { tell: 'average', by: 'payment' } : {};
}

/**
 * A price is held against what is free, and one of each month against what one usually saves: "Could we afford another 300 a
 * month?" Whether 900 is enough for groceries is told by what they cost.
 */
export function weighPrice(draft: Draft, isOfPrice: boolean): Partial<Request> | undefined {
  const { about, only, rest, of, except, periods, tell, by, refer, against, limits } = draft;
  const { min, max } = limits ?? {};
  const sumLimits = { min, max, isPrice: true };
  const isOfCost = only.includes('covered') || (against && tell === 'average');
  if (min && isOfCost && of[0]?.lead === 'for' && periods.length === 0)
    return { about: ['spending'], of, by, sumLimits, tell: 'average', ...readOccasion({ ...draft, tell: 'average' }) };
  const isFree = rest === 'left' || isOfPrice || about.includes('means');
  if (!isFree || !about.every((each) => FREE.includes(each))) return undefined;
  const isOfThing = of.length > 0 && !min;
  if (!isOfThing && tell === 'average')
    // "What would we have left each month without daycare?"
    return except[0] || refer === 'others'
      ? { about: ['saving'], of: except, refer, times: 'none' }
      : { about: ['saving'], tell, sumLimits };
  return limits && only.every((each) => each === 'coming') ? { about: ['means'], of, periods, limits } : undefined;
}
