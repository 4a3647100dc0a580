import { partition } from 'es-toolkit';
import { SECURITY_TYPES } from '../../../../common/rules/securityTypes.ts';
import { INVESTMENT_TYPE } from '../../../accounts/accountTypes.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { formatQuantity, listHoldings } from '../../tools/listHoldings.ts';
import { difference, sumDollars } from '../../tools/readMoney.ts';
import type { Ask } from '../ask.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { describePeriod, type Period } from '../periods.ts';
import { hasDirection } from '../request.ts';
import { composeNothing } from '../records.ts';
import { bold, judgeGap, listAmounts } from '../sentences.ts';
import { toSpan } from './levels.ts';
import type { Measure } from './measure.ts';
import { describePlaces, toSide } from './sides.ts';
import { OF_THINGS, tellThings } from './things.ts';

type Holding = Awaited<ReturnType<typeof listHoldings.run>>['data']['holdings'][number];

const sumValues = (holdings: Holding[]) => sumDollars(holdings, ({ value }) => value);

/** "62.5 shares of VTI (Total US Stock Market ETF), worth $19,500.00 ($312.00 each)" */
function describeHolding({ ticker, name, type, quantity, value }: Holding) {
  const unit = type === 'cryptocurrency' ? '' : quantity === 1 ? ' share' : ' shares';
  const security = toMarkdown(ticker ? `${ticker} (${name})` : name);
  const each = formatDollars(value / quantity);
  return `**${formatQuantity(quantity)}${unit}** of ${security}, worth ${bold(value)} (${each} each)`;
}

function describeTypes(holdings: Holding[]) {
  const byType = [...Map.groupBy(holdings, ({ type }) => type as keyof typeof SECURITY_TYPES)];
  const types = byType.map(([type, each]) => ({ name: SECURITY_TYPES[type], value: sumValues(each) }));
  return types.length > 1 && `By type that is ${listAmounts(types, ({ value }) => value)}.`;
}

/** What they gained since they were bought, or by their prices in a period; nothing where the cost of one is unknown. */
function toGain(holdings: Holding[], period: Period | undefined) {
  if (!period && holdings.some(({ cost }) => cost === null)) return undefined;
  const amount = sumDollars(holdings, ({ value, cost, change }) => (period ? change : difference(value, cost ?? 0)));
  const before = difference(sumValues(holdings), amount);
  const percent = before === 0 ? 0 : (100 * amount) / before;
  const text = `${amount < 0 ? 'lost' : 'gained'} ${bold(Math.abs(amount))} (${Math.abs(percent).toFixed(1)}%)`;
  return { amount, percent, before, text };
}

/** "What stocks do I own?", "How much VTI do I have?", "Which has gained most?", as the Investments screen has it. */
async function tellHoldings(ask: Ask) {
  const { about, matches, order, periods, than, tell, runTool, today } = ask;
  // "Did it make money?", "What did I pay for it?"
  const { change = about.includes('income') ? 'more' : undefined } = ask;
  const isPaid = about.includes('payments') || about.includes('spending');
  const isOfRate = order === 'best' || order === 'worst';
  const [period = than.periods[0]] = periods;
  const isOfTime = than.periods.length > 0 || (period && !tell);
  const isOfGain = Boolean(change ?? ask.against ?? ask.isHow) || isOfTime || isPaid || isOfRate;
  // What was held or bought earlier isn't known, only how prices have changed since.
  const isOfPast = isOfGain
    ? periods[0] && (isPaid || than.periods[0])
    : ask.isPast || ask.share || (period && tell !== 'count');
  if (isOfPast) return undefined;
  const { kinds, ...filters } = toSide(ask.filters, 'owned');
  const [things, places] = partition(matches, ({ kind }) => kind === 'holdingKind' || kind === 'security');
  const isOfPlace = things.length === 0 && !about.includes('holdings');
  // How many accounts there are, and what lies in others, isn't told by what they hold.
  if (isOfPlace && (tell === 'count' || !places.some(({ type }) => type === INVESTMENT_TYPE))) return undefined;
  const isOfStocks = kinds?.join() === 'stocks';
  // "Our stocks" are all investments, unless they are ranked, a part of something or held against something else.
  const isAlone = matches.length === 1 && !order && tell !== 'count' && ask.all !== 'year';
  const isOfAll = isOfStocks && isAlone;
  // What is in bonds is in funds of them as well.
  const all = isAlone && kinds?.join() === 'bonds' ? ['bonds', 'bondFunds'] : kinds;
  const span = period ? toSpan(ask) : {};
  const search = { ...filters, kinds: isOfAll ? undefined : all, ...span };
  const { data, blocks } = await useTool(runTool, listHoldings, search);
  const { holdings, unlisted, total, value } = data;
  if (isOfPlace && !data.isWhole) return undefined;
  const which = describePlaces({ ...ask, matches: places });
  const place = (isOfAll ? '' : describeNames(things)) + which || ' in investments';
  const tellOfAll = kinds && total > value && `With all else, funds included, it is ${formatDollars(total)}.`;
  const tellOfUnknown =
    unlisted.length > 0 && `What is in ${joinNames(unlisted.map(toMarkdown))} isn’t known here, only what it is worth.`;
  const [first, another] = holdings;
  // "And cash?" after the bonds is none of them.
  if (!first && ask.isContinued) return undefined;
  if (!first) return composeNothing(runTool, 'Investments', [`You have nothing${place}.`, tellOfAll, tellOfUnknown]);
  const isOfOne = !another && !kinds;
  const gain = isOfGain ? toGain(holdings, period) : undefined;
  const when = period ? describePeriod(span, today) : '';
  // "Which stocks lost money?", "Which lost the most?"
  const side = change === 'less' ? -1 : 1;
  const isOfParts = hasDirection({ change });
  return tellThings(
    // How many shares there are stands in the sentence about them.
    { ...ask, by: isOfParts ? ask.by : undefined, tell: isOfOne ? undefined : tell },
    {
      subject: 'Investments',
      noun: isOfGain && !isOfRate ? (side < 0 ? 'loss' : 'gain') : isOfStocks ? 'stock' : 'holding',
      things: holdings.flatMap((holding) => {
        const name = holding.ticker || holding.name;
        if (!isOfGain) return { name, amount: holding.value, text: describeHolding(holding) };
        const own = toGain([holding], period);
        const amount = side * ((isOfRate ? own?.percent : own?.amount) ?? 0);
        const text = `${describeHolding(holding)}, which ${own?.text}`;
        return own && (!isOfParts || amount > 0) ? { name, amount, text } : [];
      }),
      unit: isOfRate ? 'percent' : undefined,
      which,
      isOfState: isOfGain || isOfAll,
      figure: {
        amount: gain?.amount ?? value,
        say: (amount, rest = '') => `You ${gain ? 'gained' : 'have'} ${bold(amount)}${rest}${place}`,
        when,
        isLevel: !when,
      },
      whole: [
        gain && judgeGap(gain.amount, { ...ask, change }),
        gain &&
          (when
            ? `You ${gain.text}${place} ${when}.`
            : `You paid ${bold(gain.before)} for what you have${place}, and have ${gain.text} since.`),
        isOfOne
          ? `You have ${describeHolding(first)}, in ${joinNames(first.accounts.map(toMarkdown))}.`
          : `You have ${bold(value)}${place}.`,
        describeTypes(holdings),
        tellOfAll,
      ],
      notes: [tellOfUnknown],
      show: () => blocks,
    },
  );
}

export const holdings: Measure = {
  noun: 'investments',
  examples: ['What are my holdings?', 'What is my largest holding?'],
  marks: ['about holdings', 'tell held'],
  names: ['security', 'holdingKind', 'account', 'accountType', 'member'],
  own: ['security', 'holdingKind', 'accountType', 'account'],
  answers: [
    ...(['about holdings', 'about balances', 'about payments', 'about spending', 'about income'] as const),
    ...(['order best', 'order worst', 'period', 'than', 'change', 'against', 'share any', ...OF_THINGS] as const),
  ],
  tell: tellHoldings,
};
