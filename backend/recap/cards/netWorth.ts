import { upperFirst } from 'es-toolkit';
import { chartBlock } from '../../assistant/blocks/blocks.ts';
import type { Figures } from '../figures.ts';
import { money, type MakeCard } from './card.ts';

type Move = Figures['moves'][number];

function describe({ name, isAsset, change }: Move) {
  const amount = money(Math.abs(change));
  if (isAsset) return `${name} is ${change > 0 ? 'up' : 'down'} by ${amount}`;
  return `you owe ${amount} ${change > 0 ? 'less' : 'more'} on ${name}`;
}

/** The largest move, and the largest that went the other way. */
function explain([first, ...others]: Move[]) {
  if (!first) return undefined;
  const opposite = others.find(({ change }) => change > 0 !== first.change > 0);
  return `${upperFirst(describe(first))}${opposite ? `, while ${describe(opposite)}` : ''}.`;
}

export const netWorth: MakeCard = ({ netWorth: days, moves }) => {
  const [first, last] = [days[0], days.at(-1)];
  if (!first || !last) {
    return { headline: 'There was no net worth yet.', message: ['None of your accounts had a balance last week.'] };
  }
  const change = Math.round((last.balance - first.balance) * 100) / 100;
  return {
    headline:
      change === 0
        ? 'Your net worth stayed the same.'
        : `Your net worth ${change > 0 ? 'grew' : 'fell'} by ${money(Math.abs(change))}.`,
    message: [`It was ${money(last.balance)} on Saturday night.`, explain(moves)],
    sentiment: change === 0 ? 'neutral' : change > 0 ? 'positive' : 'slightly_negative',
    blocks: chartBlock(
      'line',
      'Day',
      ['Net worth'],
      days.map(({ date, balance }) => ({ label: date, values: [balance] })),
    ),
    metrics: { netWorth: last.balance, change },
  };
};
