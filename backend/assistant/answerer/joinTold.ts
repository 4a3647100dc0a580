import { isEqual, pick, sortBy, uniqBy } from 'es-toolkit';
import { toWords } from '../tools/names.ts';
import { ASKED, goOn, isEmpty } from './continueRequest.ts';
import type { Request } from './request.ts';

const RANKS: Request['order'][] = ['most', 'least', 'worst', 'best'];

/** "Together?", "Which was more?", "The difference" */
const joins = ({ refer, all, change, order, ...next }: Request) =>
  isEmpty(next) &&
  isEmpty(next.than) &&
  next.only.length === 0 &&
  (refer === 'both' || all !== undefined || (change ? change !== 'state' : RANKS.includes(order)));

const toNames = ({ of }: Request) => of.map(({ text }) => text);

/** All that says what was asked, but for names and times. Something else was asked of a shop than of a category. */
const toQuestion = (request: Request) =>
  JSON.stringify([
    pick(request, ['about', 'only', 'except', 'limits', 'isPart', ...ASKED]),
    request.of.map(({ kinds: [kind] = [] }) => (kind === 'accountType' ? 'account' : kind)).sort(),
  ]);

/** What was told one after the other for the same question, the last first: groceries and coffee, or May and June. */
export function listSides(told: Request[]) {
  const last = told.at(-1);
  const start = told.findLastIndex((request) => last && toQuestion(request) !== toQuestion(last));
  return uniqBy(told.slice(start + 1).reverse(), (side) => JSON.stringify([toNames(side), side.periods]));
}

/** "This year" holds "May", and "savings" hold "Rainy Day Savings", so they can't be added up. */
const overlaps = (one: Request, other: Request) => {
  const kinds = [one, other].map(({ of }) => of.map(({ kinds: [kind] = [] }) => kind));
  const [words = [], others = []] = [one, other].map((side) => toNames(side).flatMap(toWords));
  const [period, another] = [one.periods[0], other.periods[0]];
  return isEqual(toNames(one), toNames(other))
    ? (period?.startDate ?? '') <= (another?.endDate ?? '9') && (another?.startDate ?? '') <= (period?.endDate ?? '9')
    : !isEqual(kinds[0], kinds[1]) && words.some((word) => others.includes(word));
};

/** A question about several that were told: their sum, or how they compare. */
export function joinTold(told: Request[], next: Request, today: string): Request[] {
  const sides = joins(next) ? listSides(told) : [];
  const [last] = sides;
  if (!last || sides.length < 2) return [];
  const isOfSum = next.refer === 'both' || next.all !== undefined;
  const isLess = next.order === 'least' || next.change === 'less';
  if (!isOfSum && sides.every((side) => isEqual(toNames(side), toNames(last)))) {
    // Two times are held against each other as if they had been asked for at once. Which of them "that" was stays open.
    const [one = last, ...others] = sortBy(sides, [({ periods: [period] }) => period?.startDate ?? '9']).reverse();
    const than = { of: [], periods: others.flatMap((side) => side.periods) };
    const change = next.change ?? (isLess ? 'less' : 'more');
    const by = next.by === 'anything' ? next.by : undefined;
    return goOn(one, { ...next, change, by, than, isYesOrNo: false }, today);
  }
  if (isOfSum && sides.some((one, index) => sides.slice(index + 1).some((other) => overlaps(one, other)))) return [];
  const about = next.about.length > 0 ? next.about : last.about;
  const names = uniqBy(
    sides.flatMap(({ of }) => of),
    ({ text }) => text,
  );
  return [
    {
      ...next,
      about,
      of: names.map((name) => ({ ...name, isListed: true })),
      order: next.order ?? (next.change && (isLess ? 'least' : 'most')),
      change: undefined,
      sides: sides.map((side) => ({ ...side, about })),
    },
  ];
}
