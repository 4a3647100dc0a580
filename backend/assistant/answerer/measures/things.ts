import { sortBy } from 'es-toolkit';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { sumDollars } from '../../tools/readMoney.ts';
import type { Answer, Figure } from '../../types.ts';
import type { Ask } from '../ask.ts';
import { joinNames } from '../findNames.ts';
import type { Part } from '../request.ts';
import { bold, compose, countOf, describeLimits, judgeSum, toPlural, type Sentence } from '../sentences.ts';

/** One of several that can be told apart by an amount: an account, a bill, a goal, or a month. */
interface Thing {
  name: string;
  /** What is asked of it: a balance, an interest rate, what is missing. */
  amount: number;
  /** How a sentence names it, where that is more than the name and the amount. */
  text?: string;
}

/** What a measure has found, of which `tellThings` tells as much as was asked for. */
export interface Found<Each extends Thing = Thing> {
  subject: string;
  noun: string;
  things: Each[];
  unit?: Figure['unit'];
  /** What they are narrowed to, for a sentence: " in Joint Brokerage" */
  which?: string;
  /** What they come to, with the sentences that tell it. Without these, each of them is told. */
  figure?: Figure;
  whole?: Sentence[];
  /** What has to be known in any case. */
  notes?: Sentence[];
  /** What is told of each isn't its size, by which the largest would be picked. */
  isOfState?: boolean;
  show?: (picked: Each[]) => string[];
}

const RANKS = { most: 'largest', least: 'smallest', best: 'best', worst: 'worst' } as const;
const toRank = (order: Ask['order']) =>
  order && Object.hasOwn(RANKS, order) ? (order as keyof typeof RANKS) : undefined;

/** What can be asked of all things that have an amount. */
export const OF_THINGS: Part[] = [
  ...(['order most', 'order least', 'place', 'count', 'limits'] as const),
  ...(['tell sum', 'tell held', 'tell count', 'sumLimits', 'by anything', 'except'] as const),
];

type Picking = Pick<Ask, 'order' | 'place' | 'count' | 'limits'>;

export const isPicked = ({ order, limits }: Picking) => toRank(order) !== undefined || limits !== undefined;

/** Those that are asked for, in order, with a sentence about them: "the second largest", "over $100". */
export function pickThings<Each extends Thing>(
  { order, place: asked, count, limits }: Picking,
  { things, noun, which = '', unit }: Pick<Found<Each>, 'things' | 'noun' | 'which' | 'unit'>,
) {
  const { min = -Infinity, max = Infinity } = limits ?? {};
  const allowed = things.filter(({ amount }) => amount >= min && amount <= max);
  const rank = toRank(order);
  const isUp = rank === 'least' || rank === 'worst';
  const ranked = rank ? sortBy(allowed, [({ amount }) => (isUp ? amount : -amount)]) : allowed;
  const place = asked ?? 1;
  const picked = (rank ?? asked) ? ranked.slice(place - 1, place - 1 + (count ?? 1)) : ranked;
  const list = joinNames(picked.map(({ name, amount, text }) => text ?? `${toMarkdown(name)} (${bold(amount, unit)})`));
  const within = `${limits ? describeLimits(limits, unit) : ''}${which}`;
  const [one, another] = picked;
  // Rates add up to nothing.
  const sum = another && unit ? undefined : sumDollars(picked, ({ amount }) => amount);
  const sentence = !one
    ? place > 1
      ? `There is no number ${place}.`
      : `I found no ${toPlural(noun)}${within}.`
    : !rank
      ? `**${countOf(picked.length, noun)}**${within}: ${list}.`
      : another
        ? `The ${picked.length} ${RANKS[rank]} ${toPlural(noun)}${within} are ${list}${sum === undefined ? '' : `, ${bold(sum)} in all`}.`
        : `${place > 1 ? `Number ${place} of the` : 'The'} ${RANKS[rank]} ${place > 1 ? toPlural(noun) : noun}${within} is ${list}.`;
  const say = (amount: number, rest = '') =>
    another ? `All ${picked.length} come to ${bold(amount)}${rest}` : sentence.slice(0, -1);
  const figure = one && sum !== undefined ? { amount: sum, unit, say, when: '' } : undefined;
  return { picked, sentence, figure, one: another ? undefined : one?.name };
}

/** Picks, counts or adds up what was found, whatever it is. */
export function tellThings<Each extends Thing>(ask: Ask, found: Found<Each>): Answer {
  const { subject, noun, things, which = '', figure, whole, notes = [], show = () => [] } = found;
  const note = notes.filter(Boolean).join(' ') || undefined;
  const pickFrom = (told: Each[]): Answer['pick'] =>
    told.length > 1
      ? ({ order, place, count }) =>
          order && found.isOfState
            ? undefined
            : tellThings(
                { ...ask, isYesOrNo: undefined, by: 'anything', limits: undefined, order, place, count },
                { ...found, things: told },
              )
      : undefined;
  if (isPicked(ask) || ask.by === 'anything' || !whole) {
    const { sentence, picked, one, figure: ofPicked } = pickThings(ask, found);
    const verdict = ask.isYesOrNo && !ask.order && (picked.length > 0 ? 'Yes.' : 'No.');
    const answer = compose(subject, [verdict, sentence, note], show(picked));
    return {
      ...answer,
      figure: isPicked(ask) || !whole ? ofPicked : (figure ?? ofPicked),
      parts: picked,
      pick: pickFrom(picked),
      one,
      note,
    };
  }
  const [verdict, distance] = figure ? judgeSum(figure.amount, ask.sumLimits) : [];
  const count = ask.tell === 'count' && `You have **${countOf(things.length, noun)}**${which}.`;
  const answer = compose(subject, [verdict, count, ...whole, distance, note], show(things));
  return {
    ...answer,
    figure,
    parts: things,
    pick: pickFrom(things),
    one: things.length === 1 ? things[0]?.name : undefined,
    note,
  };
}
