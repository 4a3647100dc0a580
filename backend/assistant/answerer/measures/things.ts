import { sortBy } from 'es-toolkit';
import { toMarkdown } from '../../../notifications/markdown.ts';
import type { Ask } from '../ask.ts';
import { joinNames } from '../findNames.ts';
import type { Part } from '../request.ts';
import { bold, countOf, describeLimits, toPlural } from '../sentences.ts';

/** One of several that can be told apart by an amount: an account, a bill, a goal, or a month. */
interface Thing {
  name: string;
  amount: number;
  /** How a sentence names it, where that is more than the name and the amount. */
  text?: string;
}

/** What picks some of several things out: "the second largest", "over $100". */
export const PICKED: Part[] = ['order most', 'order least', 'place', 'count', 'limits'];

export const isPicked = ({ order, limits }: Pick<Ask, 'order' | 'limits'>) =>
  order === 'most' || order === 'least' || limits !== undefined;

/** The things that are asked for, in order, with a sentence about them; `one` is the name of a single one. */
export function pickThings<Each extends Thing>(
  { order, place = 1, count, limits }: Pick<Ask, 'order' | 'place' | 'count' | 'limits'>,
  things: Each[],
  noun: string,
  which = '',
) {
  const { min = -Infinity, max = Infinity } = limits ?? {};
  const allowed = things.filter(({ amount }) => amount >= min && amount <= max);
  const isRanked = order === 'most' || order === 'least';
  const ranked = isRanked ? sortBy(allowed, [({ amount }) => (order === 'most' ? -amount : amount)]) : allowed;
  const picked = isRanked ? ranked.slice(place - 1, place - 1 + (count ?? 1)) : ranked;
  const list = joinNames(picked.map(({ name, amount, text }) => text ?? `${toMarkdown(name)} (${bold(amount)})`));
  const within = `${limits ? describeLimits(limits) : ''}${which}`;
  const rank = order === 'least' ? 'smallest' : 'largest';
  const [one, another] = picked;
  const sentence = !one
    ? place > 1
      ? `There is no number ${place}.`
      : `I found no ${toPlural(noun)}${within}.`
    : !isRanked
      ? `**${countOf(picked.length, noun)}**${within}: ${list}.`
      : another
        ? `The ${picked.length} ${rank} ${toPlural(noun)}${within} are ${list}.`
        : `${place > 1 ? `Number ${place} of the` : 'The'} ${rank} ${place > 1 ? toPlural(noun) : noun}${within} is ${list}.`;
  return { picked, sentence, one: another ? undefined : one?.name };
}
