import { WEEK_REVIEWED_MESSAGE } from '../../../common/rules/texts.ts';
import { money, type MakeCard } from './card.ts';
import { sumDue } from './recurring.ts';

/** Whether the cash at hand covers what is due: the one thing to know before the week begins. */
export const outro: MakeCard = ({ cash, due }) => {
  const total = sumDue(due);
  const income = due.sums.income.total;
  const metrics = { cash, due: total, income };
  if (cash === undefined || total <= 0) {
    return {
      headline: WEEK_REVIEWED_MESSAGE,
      message: [cash !== undefined && `Your cash accounts held ${money(cash)} on Saturday night.`],
      sentiment: 'positive',
      metrics,
    };
  }
  const left = Math.round((cash - total) * 100) / 100;
  const held = `Your cash accounts held ${money(cash)} on Saturday night`;
  if (left >= 0) {
    return {
      headline: 'You have what this week needs.',
      message: [`${held}. Once this week’s bills are paid, ${money(left)} of it is left.`],
      sentiment: 'positive',
      metrics,
    };
  }
  return {
    headline: 'This week may get tight.',
    message: [
      `${held}, ${money(-left)} less than this week’s bills need.`,
      income + left >= 0 && `The ${money(income)} that should come in makes up for it, if it comes in time.`,
    ],
    sentiment: 'slightly_negative',
    metrics,
  };
};
