import type { Match } from '../tools/lookUpName.ts';
import type { Item, Question } from './parse.ts';

const DATES = ['startDate', 'endDate', 'comparedStartDate', 'comparedEndDate', 'month'];

/**
 * Whether all that narrows a question down has reached a tool. A figure that leaves out a name, a day or a limit answers
 * another question, whichever subject gave it.
 */
export function isHeeded({ items }: Question, names: Match[], calls: Record<string, unknown>[]) {
  const given = calls.flatMap((args) => Object.values(args).flat());
  const days = calls.flatMap((args) => DATES.flatMap((name) => (typeof args[name] === 'string' ? args[name] : [])));
  const has = (name: string) => calls.some((args) => args[name] !== undefined);

  // What is owed on a house is asked for as that of its loans.
  const isNameHeeded = ({ kind, id }: Match) => given.includes(id) || (kind === 'accountType' && has('types'));

  function isItemHeeded(item: Item) {
    if (item.kind === 'amount') return Boolean(item.isOfSum) || given.includes(item.min) || given.includes(item.max);
    // Of what is split up, the sentence names as many.
    if (item.kind === 'count') return given.includes(item.count) || has('by');
    if (item.kind === 'meaning' && (item.meaning === 'weekends' || item.meaning === 'weekdays')) return has('days');
    if (item.kind !== 'period') return true;
    const { period } = item;
    return [period, period.coming ?? period].some(
      ({ startDate = '', endDate = '9999' }) =>
        (!startDate && endDate === '9999') || days.some((day) => startDate <= day && day <= endDate),
    );
  }

  return names.every(isNameHeeded) && items.every(isItemHeeded);
}
