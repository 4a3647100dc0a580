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

const RANKS: Partial<Record<string, string>> = { most: 'largest', least: 'smallest', best: 'best', worst: 'worst' };

/** What can be asked of all things that have an amount. */
export const OF_THINGS: Part[] = [
  ...(['order most', 'order least', 'place', 'count', 'limits'] as const),
  ...(['tell sum', 'tell held', 'tell count', 'sumLimits', 'by anything', 'except'] as const),
];

type Picking = Pick<Ask, 'order' | 'place' | 'count' | 'limits'>;

export const isPicked = ({ order, limits }: Picking) => Boolean((order && RANKS[order]) ?? limits);

/** Those that are asked for, in order, with a sentence about them: "the second largest", "over $100". */
export function pickThings<Each extends Thing>(
  { order, place: asked, count = 1, limits = {} }: Picking,
  { things, noun, which = '', unit }: Pick<Found<Each>, 'things' | 'noun' | 'which' | 'unit'>,
) {
  const { min = -Infinity, max = Infinity } = limits;
  const allowed = things.filter(({ amount }) => amount >= min && amount <= max);
  const rank = order && RANKS[order];
  const isUp = order === 'least' || order === 'worst';
  const ranked = rank ? sortBy(allowed, [({ amount }) => (isUp ? amount : -amount)]) : allowed;
  const place = asked ?? 1;
  const picked = (rank ?? asked) ? ranked.slice(place - 1, place - 1 + count) : ranked;
  const list = joinNames(picked.map(({ name, amount, text }) => text ?? `${toMarkdown(name)} (${bold(amount, unit)})`));
  const within = `${describeLimits(limits, unit)}${which}`;
  const all = `${toPlural(noun)}${within}`;
  const sum = sumDollars(picked, ({ amount }) => amount);

  function describe() {
    if (picked.length === 0) return place > 1 ? `There is no number ${place}.` : `I found no ${all}.`;
    if (!rank) return `**${countOf(picked.length, noun)}**${within}: ${list}.`;
    if (picked.length > 1)
      return `The ${picked.length} ${rank} ${all} are ${list}${unit ? '' : `, ${bold(sum)} in all`}.`;
    return place > 1 ? `Number ${place} of the ${rank} ${all} is ${list}.` : `The ${rank} ${noun}${within} is ${list}.`;
  }
  const sentence = describe();
  const say = (amount: number, rest = '') =>
    picked.length > 1 ? `All ${picked.length} come to ${bold(amount)}${rest}` : sentence.slice(0, -1);
  // Rates add up to nothing.
  return { picked, sentence, figure: unit ? undefined : { amount: sum, say, when: '' } };
}

/** Picks, counts or adds up what was found, whatever it is. */
export function tellThings<Each extends Thing>(ask: Ask, found: Found<Each>): Answer {
  const { subject, noun, things, which = '', figure, whole, notes = [], show = () => [] } = found;
  const isOfSome = isPicked(ask) || !whole;
  const isListed = isOfSome || ask.by === 'anything';
  const some = pickThings(ask, found);
  const told = isListed ? some.picked : things;
  const note = notes.filter(Boolean).join(' ') || undefined;
  const [verdict, distance] = figure ? judgeSum(figure.amount, ask.sumLimits) : [];
  const sentences = isListed
    ? [ask.isYesOrNo && (told.length > 0 ? 'Yes.' : 'No.'), some.sentence]
    : [verdict, ask.tell === 'count' && `You have **${countOf(things.length, noun)}**${which}.`, ...whole, distance];
  return {
    ...compose(subject, [...sentences, note], show(told)),
    figure: isOfSome ? some.figure : figure,
    parts: told,
    pick: (next) =>
      told.length < 2 || (next.order && found.isOfState)
        ? undefined
        : tellThings(
            { ...ask, isYesOrNo: undefined, by: 'anything', limits: undefined, ...next },
            { ...found, things: told },
          ),
    one: told.length === 1 ? told[0]?.name : undefined,
    note,
  };
}
