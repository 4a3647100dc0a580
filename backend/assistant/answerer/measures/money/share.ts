import { formatDollars } from '../../../blocks/blocks.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import { describeNames, toNameFilters, toNames } from '../../findNames.ts';
import { describePeriod, lastDays, lastMonths, RECENT_DAYS, type Period } from '../../periods.ts';
import { bold, compose } from '../../sentences.ts';
import { addUp } from './addUp.ts';
import { INCOME_LEADS, toSpan, toWords, type MoneyAsk } from './side.ts';

/** "What share of my income goes to housing?", "What percentage of our groceries do we buy there?" */
export async function tellShare(asked: MoneyAsk) {
  // "What share of the groceries was on weekends?"
  const isOfDays = asked.filters.days && asked.whole.matches.length === 0;
  const ask = isOfDays ? { ...asked, matches: [], whole: toNames(asked.matches) } : asked;
  const { about, kind, matches, filters, share, whole, periods, today, runTool } = ask;
  if (kind === 'saved') return addUp(ask);
  if (matches.length === 0 && !filters.days) return undefined;
  const named = { ...whole.filters, ...filters, ...toNameFilters(matches) };
  const sumUp = async (span: Period, narrowed: typeof filters) =>
    (await useTool(runTool, sumMoney, { ...narrowed, ...toSpan(span) })).data.total;
  const recent = lastDays(today, RECENT_DAYS);
  // Taxes, say, aren't paid each month.
  const isRecent = !periods[0] && (await sumUp(recent, named)).count > 0;
  const period = periods[0] ?? (isRecent ? recent : lastMonths(today, 12));
  const part = await sumUp(period, named);
  const all = await sumUp(period, whole.filters);
  const isOfIncome = share === 'income' || (share === 'any' && kind === 'income');
  // "How much of my income is from the business?" Both its sides are told, since it may spend more than it earns.
  const isOfBusiness = isOfIncome && part.income > 0 && matches.every((match) => match.kind === 'business');
  const isEarned = isOfBusiness || (isOfIncome && part.income > Math.max(part.spending, 0));
  const of = isOfIncome ? 'income' : 'spending';
  const { title } = toWords(ask);
  const when = describePeriod(period, today);
  const phrase = describeNames(matches) + ask.without;
  if (all[of] <= 0) return compose(title, [`I found no ${of}${whole.phrase} ${when}.`]);
  const sum = isEarned ? part.income : part.spending;
  // The whole was named as the part.
  if (sum > all[of]) return undefined;
  // Somebody's share of the income is what they earned.
  if (isOfIncome && !isEarned && !about.includes('spending') && matches.every((match) => match.kind === 'member'))
    return undefined;
  const how = isEarned ? `came${describeNames(matches, { ...INCOME_LEADS, business: 'from' })}` : `was spent${phrase}`;
  const percent = Number(((100 * sum) / all[of]).toFixed(1));
  const say = (amount: number, rest = '') => `${bold(amount, 'percent')}${rest} of your ${of}${whole.phrase} ${how}`;
  const answer = compose(title, [
    `${say(percent)} ${when}: ${bold(sum)} of ${formatDollars(all[of])}.`,
    isOfBusiness && part.spending > 0 && `${formatDollars(part.spending)} was spent${phrase}.`,
  ]);
  return { ...answer, figure: { amount: percent, unit: 'percent' as const, say, when } };
}
