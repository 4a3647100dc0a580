import { useTool } from '../../tools/defineTool.ts';
import { readCreditScores } from '../../tools/readCreditScores.ts';
import { compose, formatDay } from '../sentences.ts';
import type { Measure } from './measure.ts';

export const creditScore: Measure = {
  noun: 'credit scores',
  examples: ['What is my credit score?'],
  marks: ['about score'],
  names: [],
  answers: ['tell sum', 'tell held', 'change'],
  async tell({ periods, runTool }) {
    // Only the latest two are known.
    if (periods.length > 0) return undefined;
    const { data } = await useTool(runTool, readCreditScores, {});
    const own = data.find(({ isAsker }) => isAsker);
    if (!own)
      return compose('Credit score', ['You don’t follow your credit score yet. A card of the dashboard does that.']);
    const { score, date, before } = own;
    const change = before && score - before.score;
    return compose('Credit score', [
      `Your credit score was **${score}** on ${formatDay(date)}.`,
      before &&
        `On ${formatDay(before.date)} it was ${before.score}${change ? `, so it ${change > 0 ? 'rose' : 'fell'} by ${Math.abs(change)}` : ''}.`,
    ]);
  },
};
