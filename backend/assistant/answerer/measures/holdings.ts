import { sumBy } from 'es-toolkit';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import type { Match } from '../../tools/lookUpName.ts';
import { formatQuantity, listHoldings } from '../../tools/listHoldings.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { composeNothing } from '../records.ts';
import { bold, compose, countOf, judgeSum } from '../sentences.ts';
import type { Measure } from './measure.ts';
import { isPicked, PICKED, pickThings } from './things.ts';

type Holding = Awaited<ReturnType<typeof listHoldings.run>>['data']['holdings'][number];

/** "62.5 shares of VTI (Total US Stock Market ETF)" */
function describeHolding(holding: Holding) {
  const { ticker, name, type, quantity } = holding;
  const unit = type === 'cryptocurrency' ? '' : quantity === 1 ? ' share' : ' shares';
  const longName = ticker && ticker !== name ? ` (${toMarkdown(name)})` : '';
  return `**${formatQuantity(quantity)}${unit}** of ${toMarkdown(ticker || name)}${longName}`;
}

/** "Mutual funds" in the middle of a sentence, where "ETFs" stay as they are. */
const toSpoken = (kind: string) => kind.replace(/^[A-Z](?=[a-z])/, (letter) => letter.toLowerCase());

/** "What stocks do I own?", "How much VTI do I have?", as the Investments screen has it. */
export const holdings: Measure = {
  noun: 'investments',
  examples: ['What are my holdings?', 'What is my largest holding?'],
  marks: ['about holdings', 'tell held'],
  names: ['security', 'holdingKind', 'account', 'accountType', 'member'],
  own: ['security', 'holdingKind'],
  answers: ['about balances', 'tell sum', 'tell count', 'tell held', 'sumLimits', ...PICKED],
  async tell(ask) {
    const { about, matches, filters: asked, tell, periods, sumLimits, isPast, runTool } = ask;
    const { minAmount: _, maxAmount: __, ...filters } = asked;
    const isOfHoldings = matches.some(({ kind }) => kind === 'security' || kind === 'holdingKind');
    // What was held earlier isn't known.
    if (isPast || periods.length > 0 || !(isOfHoldings || about.includes('holdings'))) return undefined;
    const { data, blocks } = await useTool(runTool, listHoldings, filters);
    const kinds = matches.filter((match) => match.kind === 'holdingKind');
    const hasKind = (...ids: string[]) => kinds.some(({ id }) => ids.includes(id));
    const others = matches.filter((match) => match.kind !== 'holdingKind' && match.kind !== 'security');
    const where = describeNames(others, { account: 'in', accountType: 'in', member: 'in accounts of' });
    const what = joinNames(kinds.map(({ name }) => toSpoken(name))) || 'holdings';
    // An account for coins holds nothing else.
    const coins = hasKind('crypto') ? data.unlisted.filter(({ isCrypto }) => isCrypto) : [];
    const unknown = data.unlisted
      .filter(({ isCrypto }) => !(kinds.length > 0 && isCrypto))
      .map(({ name }) => toMarkdown(name));
    const tellOfUnknown =
      unknown.length > 0 && `What is in ${joinNames(unknown)} isn’t known here, only what it is worth.`;
    const ofCoins = sumBy(coins, (account) => account.value);
    const value = Math.round((data.value + ofCoins) * 100) / 100;
    const tellOfFunds =
      hasKind('stocks', 'bonds') &&
      !hasKind('funds', 'mutualFunds', 'etfs') &&
      data.total > data.value &&
      `What funds hold isn’t part of that. With them and all else, your investments${where} come to ${formatDollars(data.total)}.`;
    const [first, ...more] = data.holdings;
    if (!first && coins.length === 0) {
      // What is held in a hidden account isn't shown.
      if (kinds.length === 0 && matches.length > 0) return undefined;
      return composeNothing(runTool, 'Investments', [
        `I found no ${what}${where} among your investments.`,
        tellOfFunds,
        tellOfUnknown,
      ]);
    }
    const [verdict, distance] = judgeSum(value, sumLimits);
    if (first && more.length === 0 && kinds.length === 0) {
      const places = joinNames(first.accounts.map(toMarkdown));
      const told = `You have ${describeHolding(first)}, worth ${bold(first.value)}, in ${places}.`;
      return { ...compose('Investments', [verdict, told, distance]), amount: first.value };
    }
    if (isPicked(ask)) {
      const things = data.holdings.map((holding) => ({
        name: holding.ticker || holding.name,
        amount: holding.value,
        text: `${describeHolding(holding)}, worth ${bold(holding.value)}`,
      }));
      const { sentence, one } = pickThings(ask, things, 'holding', where);
      return { ...compose('Investments', [sentence, tellOfUnknown], blocks), one };
    }
    const tellKind = async ({ id, name }: Match) => {
      const ofKind = (await useTool(runTool, listHoldings, { ...filters, kinds: [id] })).data.value;
      return `${formatDollars(id === 'crypto' ? ofKind + ofCoins : ofKind)} in ${toSpoken(name)}`;
    };
    const each = kinds.length > 1 ? `: ${joinNames(await Promise.all(kinds.map(tellKind)))}` : '';
    const isNamed = matches.some((match) => match.kind === 'security');
    const of = isNamed ? ` of ${joinNames(data.holdings.map(({ ticker, name }) => toMarkdown(ticker || name)))}` : '';
    const parts = coins.map((account) => `${formatDollars(account.value)} in ${toMarkdown(account.name)}`);
    const answer = compose(
      'Investments',
      [
        verdict,
        tell === 'count' &&
          `You have **${countOf(data.holdings.length, 'holding')}**${kinds.length > 0 ? ` in ${what}` : ''}${where}.`,
        kinds.length > 0
          ? `You have ${bold(value)} in ${what}${where}${each}.`
          : `Your holdings${of}${where} are worth ${bold(value)}.`,
        distance,
        parts.length > 0 && `That includes ${joinNames(parts)}.`,
        tellOfFunds,
        tellOfUnknown,
      ],
      blocks,
    );
    return { ...answer, amount: value };
  },
};
