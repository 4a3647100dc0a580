import { findSegment } from '../../../../common/rules/creditScores.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { useTool } from '../../tools/defineTool.ts';
import { readCreditScores } from '../../tools/readCreditScores.ts';
import { bold, compose } from '../sentences.ts';
import { tellLevels } from './levels.ts';
import { OVER_TIME, type Measure } from './measure.ts';

/** "What's Sam's score?", "Did mine improve since summer?", "Was it ever above 750?" */
export const creditScore: Measure = {
  noun: 'credit scores',
  examples: ['What is my credit score?'],
  marks: ['about score'],
  names: ['member'],
  answers: [
    ...(['tell sum', 'tell count', 'tell held', 'sumLimits', 'limits', 'place', 'by anything', ...OVER_TIME] as const),
    ...(['order most', 'order least', 'order best', 'order worst', 'only updated', 'against usual'] as const),
  ],
  async tell(ask) {
    const { data } = await useTool(ask.runTool, readCreditScores, {});
    const [member] = ask.matches;
    const known = data.find(({ id, isAsker }) => (member ? id === member.id : isAsker));
    const whose = member ? `The credit score of ${toMarkdown(member.name)}` : 'Your credit score';
    if (!known)
      return compose('Credit score', [`${whose} isn’t followed. A card of the dashboard does that for your own.`]);
    return tellLevels(ask, ({ startDate = '', endDate = ask.today }) => {
      const scores = known.scores.toReversed().filter(({ date }) => date <= endDate);
      // Until there is a new one, the last one holds. "Since March" begins with that of March.
      const held = scores.findLastIndex(({ date }) => date <= startDate);
      const told = scores.slice(Math.max(held, 0));
      const band = findSegment(told.at(-1)?.score ?? 0);
      return {
        subject: 'Credit score',
        unit: 'points',
        points: told.map(({ date, score }) => ({ date, amount: score })),
        say:
          () =>
          (amount, rest = '') =>
            `${whose} was ${bold(Number(amount.toFixed(1)), 'points')}${rest}`,
        causes: [band && `From ${band.value} on, a score is ${band.label.toLowerCase()}.`],
      };
    });
  },
};
