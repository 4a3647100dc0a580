import { ANYONE, findTransactions } from '../../tools/findTransactions.ts';
import { useTool } from '../../tools/defineTool.ts';
import { describeNames } from '../findNames.ts';
import { describePeriod } from '../periods.ts';
import { compose, countOf, describeLimits } from '../sentences.ts';
import type { Measure } from './measure.ts';
import { toSpan } from './money/side.ts';

/** What waits for a review: "Which transactions need review by Sam?" */
export const reviews: Measure = {
  noun: 'reviews',
  examples: ['Which transactions need a review?'],
  marks: ['only unreviewed', 'only unassigned'],
  names: ['member'],
  answers: ['tell sum', 'tell count', 'tell held', 'by payment', 'count', 'limits', 'period'],
  async tell({ only, matches, limits, periods, count, today, runTool }) {
    const [member, ...others] = matches;
    const isUnassigned = only.includes('unassigned');
    if (!only.includes('unreviewed') || others.length > 0 || (member && isUnassigned)) return undefined;
    const [period] = periods;
    const { data, blocks } = await useTool(runTool, findTransactions, {
      ...(period && toSpan(period)),
      needsReview: true,
      reviewer: isUnassigned ? ANYONE : member?.id,
      minAmount: limits?.min,
      maxAmount: limits?.max,
      limit: count,
    });
    const shown = data.transactions.length;
    const which = describeLimits(limits ?? {});
    const when = period ? ` ${describePeriod(period, today)}` : '';
    const who = isUnassigned ? ' and are assigned to nobody' : describeNames(matches);
    if (data.count === 0) {
      return compose('Reviews', [
        which
          ? `No transaction${which}${when} needs a review${who}.`
          : `Nothing needs a review${describeNames(matches)}${when}. All done!`,
      ]);
    }
    return compose(
      'Reviews',
      [
        `**${countOf(data.count, 'transaction')}**${which}${when} ${data.count === 1 ? 'needs' : 'need'} a review${who}.`,
        data.count > shown && `Here ${shown === 1 ? 'is the latest' : `are the latest ${shown}`}.`,
      ],
      blocks,
    );
  },
};
