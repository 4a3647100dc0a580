import { shiftDay } from '../frame/dates.ts';
import { learnTerms, type Taught } from '../recurring/learning.ts';
import { MISSED_AFTER_DAYS, type Frequency } from '../recurring/occurrences.ts';
import { pairPayments } from '../recurring/pairing.ts';
import { listExpected, type EarlierTerms } from '../recurring/terms.ts';

/**
 * Lets payments of a year ("02-07 -50", or "02-07" for the usual amount) arrive one by one at a stream of this schedule and
 * amount. Tells what each of them completed, and what is expected after the last one.
 */
export function followPayments(frequency: Frequency, baseDate: string, cents: number, payments: string, typed = {}) {
  const known = { frequency, baseDate: `2026-${baseDate}`, dayOfTheMonth: null, cents, isApproximate: false };
  let stream: Taught = { ...known, earlierTerms: [], isAmountTyped: false, isDayTyped: false, ...typed };
  const arrived: { id: string; date: string; cents: number }[] = [];
  let paid = new Map<string, string>();
  /** Days that were paid until a later payment came. */
  const undone: string[] = [];
  for (const payment of payments.split(', ')) {
    const [day = '', amount] = payment.split(' ');
    arrived.push({ id: day, date: `2026-${day}`, cents: Number(amount ?? cents) });
    const pairs = pairPayments(stream, arrived);
    const before = paid;
    paid = new Map(pairs.map(({ due, payment: { id } }) => [due, id]));
    undone.push(...[...before.keys()].filter((due) => !paid.has(due)));
    const { earlierTerms, ...learned } = learnTerms(stream, pairs) ?? {};
    stream = {
      ...stream,
      ...learned,
      ...(earlierTerms && { earlierTerms: JSON.parse(earlierTerms) as EarlierTerms[] }),
    };
  }
  const lastPaid = [...paid.keys()].at(-1) ?? '';
  const missedBefore = shiftDay(arrived.at(-1)!.date, { days: -MISSED_AFTER_DAYS });
  const dues = listExpected(stream, '2026-01-01', '2026-12-31');
  return {
    undone,
    missed: dues.flatMap(({ date }) => (!paid.has(date) && date < missedBefore ? date.slice(5) : [])),
    unused: arrived.filter(({ id }) => ![...paid.values()].includes(id)).map(({ id }) => id),
    next: dues
      .flatMap(({ date, terms }) =>
        date > lastPaid ? `${date.slice(5)} ${terms.isApproximate ? '~' : ''}${String(terms.cents)}` : [],
      )
      .slice(0, 2),
  };
}
