import { omit } from 'es-toolkit';
import { shiftDay } from '../../../frame/dates.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import type { Match } from '../../tools/lookUpName.ts';
import { formatQuantity, HOLDING_KINDS, listHoldings } from '../../tools/listHoldings.ts';
import { difference, sumDollars } from '../../tools/readMoney.ts';
import type { Ask } from '../ask.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { describePeriod } from '../periods.ts';
import { composeNothing } from '../records.ts';
import { bold, judgeGap } from '../sentences.ts';
import { inWays, type Measure } from './measure.ts';
import { OF_THINGS, tellThings } from './things.ts';

type Holding = Awaited<ReturnType<typeof listHoldings.run>>['data']['holdings'][number];

/** "62.5 shares of VTI (Total US Stock Market ETF)" */
function describeHolding({ ticker, name, type, quantity }: Holding) {
  const unit = type === 'cryptocurrency' ? '' : quantity === 1 ? ' share' : ' shares';
  const longName = ticker && ticker !== name ? ` (${toMarkdown(name)})` : '';
  return `**${formatQuantity(quantity)}${unit}** of ${toMarkdown(ticker || name)}${longName}`;
}

/** "Mutual funds" in the middle of a sentence, where "ETFs" stay as they are. */
const toSpoken = (kind: string) => kind.replace(/^[A-Z](?=[a-z])/, (letter) => letter.toLowerCase());

/** What they gained since they were bought, or by their prices in a period; nothing where the cost of one is unknown. */
function toGain(holdings: Holding[], { periods: [period], today }: Ask) {
  const known = holdings.filter(({ cost }) => period ?? cost !== null);
  if (known.length < holdings.length || known.length === 0) return undefined;
  const gain = sumDollars(known, ({ value, cost, change }) => (period ? change : difference(value, cost ?? 0)));
  const before = difference(
    sumDollars(known, ({ value }) => value),
    gain,
  );
  const percent = before === 0 ? 0 : (100 * gain) / before;
  const amount = `${bold(Math.abs(gain))} (${Math.abs(percent).toFixed(1)}%) ${gain < 0 ? 'less' : 'more'}`;
  const text = period
    ? `By their prices that became ${amount} ${describePeriod(period, today)}.`
    : `That is ${amount} than the ${formatDollars(before)} that was paid.`;
  return { gain, percent, before, text };
}

/** "What stocks do I own?", "How much VTI do I have?", "Which has gained most?", as the Investments screen has it. */
async function tellHoldings(ask: Ask) {
  const { about, matches, filters: asked, order, change, periods, isPast, runTool } = ask;
  const { minAmount: _, maxAmount: __, ...filters } = asked;
  const isOfHoldings = matches.some(({ kind }) => kind === 'security' || kind === 'holdingKind');
  const isOfCost = about.some((each) => each === 'payments' || each === 'spending');
  // "Did it make money?"
  const isEarned = about.includes('income');
  const isOfGain = change !== undefined || isEarned || order === 'best' || order === 'worst';
  if (
    (isPast && !isOfCost && !isOfGain) ||
    periods.length > 1 ||
    !(isOfHoldings || about.includes('holdings') || (isOfGain && matches.length > 0))
  )
    return undefined;
  // A change counts from the evening before.
  const { startDate, endDate } = periods[0] ?? {};
  const span = { startDate: startDate && shiftDay(startDate, { days: -1 }), endDate };
  const kinds = matches.filter((match) => match.kind === 'holdingKind');
  const hasKind = (...ids: string[]) => kinds.some(({ id }) => ids.includes(id));
  // "Our stocks" are all investments, unless they are ranked, a part of something or held against something else.
  const isOfAll = matches.length === 1 && hasKind('stocks') && !order && ask.all !== 'year';
  const search = isOfAll ? omit(filters, ['kinds']) : filters;
  const { data, blocks } = await useTool(runTool, listHoldings, { ...search, ...span });
  const others = matches.filter((match) => match.kind !== 'holdingKind' && match.kind !== 'security');
  const where = describeNames(others, { account: 'in', accountType: 'in', member: 'in accounts of' }) + ask.without;
  const what = joinNames(kinds.map(({ name }) => toSpoken(name))) || 'holdings';
  const tellOfUnknown =
    data.unlisted.length > 0 &&
    `What is in ${joinNames(data.unlisted.map(toMarkdown))} isn’t known here, only what it is worth.`;
  const held = isOfAll ? 'investments' : what;
  const tellOfFunds =
    !isOfAll &&
    hasKind('stocks', 'bonds') &&
    !hasKind('funds', 'mutualFunds', 'etfs') &&
    data.total > data.value &&
    `What funds hold isn’t part of that. With them and all else, your investments${where} come to ${formatDollars(data.total)}.`;
  const [first, ...more] = data.holdings;
  if (!first) {
    // What is held in a hidden account isn't shown.
    if (kinds.length === 0 && matches.length > 0) return undefined;
    return composeNothing(runTool, 'Investments', [
      `I found no ${what}${where} among your investments.`,
      tellOfFunds,
      tellOfUnknown,
    ]);
  }
  const gain = isOfGain || isOfCost ? toGain(data.holdings, ask) : undefined;
  const isOfOne = more.length === 0 && kinds.length === 0;
  const sumOfKind = ({ id }: Match) => {
    const types = HOLDING_KINDS.find((kind) => kind.id === id)?.types ?? [];
    const ofKind = data.holdings.filter(({ type }) => types.includes(type));
    return formatDollars(sumDollars(ofKind, ({ value }) => value));
  };
  const each =
    kinds.length > 1 ? `: ${joinNames(kinds.map((kind) => `${sumOfKind(kind)} in ${toSpoken(kind.name)}`))}` : '';
  const isNamed = matches.some((match) => match.kind === 'security');
  const of = isNamed ? ` of ${joinNames(data.holdings.map(({ ticker, name }) => toMarkdown(ticker || name)))}` : '';
  const things = data.holdings.flatMap((holding) => {
    const own = toGain([holding], ask);
    const amount = isOfGain ? (order === 'best' || order === 'worst' ? own?.percent : own?.gain) : holding.value;
    const text = `${describeHolding(holding)}, worth ${bold(holding.value)}`;
    return amount === undefined
      ? []
      : {
          name: holding.ticker || holding.name,
          amount,
          text: own && isOfGain ? `${text}. ${own.text.replace(/\.$/, '')}` : text,
        };
  });
  // How many shares there are stands in the sentence about them.
  const say = (amount: number, rest = '') =>
    isOfOne
      ? `You have ${describeHolding(first)}, worth ${bold(amount)}${rest}`
      : `You have ${bold(amount)}${rest}${of || ` in ${held}`}${where}`;
  return tellThings(isOfOne ? { ...ask, tell: undefined } : ask, {
    subject: 'Investments',
    noun: hasKind('stocks') && !isOfAll ? 'stock' : 'holding',
    things,
    which: where,
    figure: {
      amount: isOfGain && gain ? gain.gain : isOfCost && gain ? gain.before : data.value,
      say,
      when: '',
      isLevel: true,
    },
    whole: [
      gain && judgeGap(gain.gain, { ...ask, change: isEarned ? 'more' : change }),
      isOfOne
        ? `You have ${describeHolding(first)}, worth ${bold(first.value)}, in ${joinNames(first.accounts.map(toMarkdown))}.`
        : kinds.length > 0
          ? `You have ${bold(data.value)} in ${held}${where}${each}.`
          : `Your holdings${of}${where} are worth ${bold(data.value)}.`,
      gain?.text,
      isOfAll && `${joinNames(kinds.map(sumOfKind))} of that is in single stocks.`,
      isOfOne && first.quantity !== 1 && `One is worth ${formatDollars(first.value / first.quantity)}.`,
      !isOfOne && tellOfFunds,
    ],
    notes: [!isOfOne && tellOfUnknown],
    show: () => (isOfOne ? [] : blocks),
  });
}

export const holdings: Measure = {
  noun: 'investments',
  examples: ['What are my holdings?', 'What is my largest holding?'],
  marks: ['about holdings', 'tell held'],
  names: ['security', 'holdingKind', 'account', 'accountType', 'member'],
  own: ['security', 'holdingKind', 'accountType', 'account'],
  ...inWays(
    [...OF_THINGS, 'about holdings', 'about balances', 'about payments', 'about spending', 'about income'],
    [
      // What was held earlier isn't known, only how prices changed.
      { asks: ['change', 'order best', 'order worst', 'about income'], answers: ['period'], tell: tellHoldings },
      { answers: [], tell: tellHoldings },
    ],
  ),
};
