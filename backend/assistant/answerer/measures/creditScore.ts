import { maxBy, minBy } from 'es-toolkit';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { useTool } from '../../tools/defineTool.ts';
import { readCreditScores } from '../../tools/readCreditScores.ts';
import type { Answer } from '../../types.ts';
import type { Ask } from '../ask.ts';
import { compose, formatDay } from '../sentences.ts';
import type { Measure } from './measure.ts';

/** "What's Sam's score?", "Did mine improve since summer?", "Was it ever above 750?" */
async function tellScore({
  matches,
  periods,
  than,
  order,
  sumLimits,
  isPast,
  runTool,
}: Ask): Promise<Answer | undefined> {
  const { data } = await useTool(runTool, readCreditScores, {});
  const [member] = matches;
  const known = data.find(({ id, isAsker }) => (member ? id === member.id : isAsker));
  const whose = member ? `The credit score of ${toMarkdown(member.name)}` : 'Your credit score';
  if (!known)
    return compose('Credit score', [
      member
        ? `${whose} isn’t followed.`
        : 'You don’t follow your credit score yet. A card of the dashboard does that.',
    ]);
  const [period = {}] = periods;
  const { startDate = '', endDate = '9999' } = period;
  const inPeriod = known.scores.filter(({ date }) => date >= startDate && date <= endDate);
  const before = (day: string) => known.scores.find(({ date }) => date <= day);
  const last = inPeriod[0] ?? before(endDate);
  if (!last) return undefined;
  const isOfAnyDay = sumLimits && isPast && periods.length > 0;
  const isHighest = order ? order === 'most' : sumLimits?.min !== undefined;
  const extreme = (order ?? isOfAnyDay) ? (isHighest ? maxBy : minBy)(inPeriod, ({ score }) => score) : undefined;
  const told = extreme ?? last;
  const isWithin = sumLimits && told.score >= (sumLimits.min ?? 0) && told.score <= (sumLimits.max ?? Infinity);
  const against = than.periods[0]
    ? before(than.periods[0].endDate ?? '')
    : startDate
      ? inPeriod.at(-1)
      : known.scores[1];
  if (than.periods[0] && !against) return undefined;
  const change = extreme || !against || against.date === told.date ? undefined : told.score - against.score;
  const when = `on ${formatDay(told.date)}`;
  const say = (score: number, rest = '') => `${whose} was **${Number(score.toFixed(1))}**${rest}`;
  const answer = compose('Credit score', [
    sumLimits && (isWithin ? 'Yes.' : 'No.'),
    extreme
      ? `${whose} was ${isHighest ? 'highest' : 'lowest'} ${when}: **${told.score}**.`
      : `${say(told.score)} ${when}.`,
    against &&
      change !== undefined &&
      `On ${formatDay(against.date)} it was ${against.score}${change ? `, so it ${change > 0 ? 'rose' : 'fell'} by ${Math.abs(change)}` : ''}.`,
  ]);
  return { ...answer, figure: { amount: told.score, unit: 'points', say, when, isLevel: true } };
}

export const creditScore: Measure = {
  noun: 'credit scores',
  examples: ['What is my credit score?'],
  marks: ['about score'],
  names: ['member'],
  answers: ['tell sum', 'tell held', 'tell when', 'change', 'period', 'than', 'sumLimits', 'order most', 'order least'],
  tell: tellScore,
};
