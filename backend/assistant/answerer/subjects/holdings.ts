import { sumBy } from 'es-toolkit';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import type { Match } from '../../tools/lookUpName.ts';
import { formatQuantity, listHoldings } from '../../tools/listHoldings.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { composeNothing } from '../records.ts';
import { bold, compose, countOf, judgeSum } from '../sentences.ts';
import type { Subject } from '../subject.ts';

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
export const holdings: Subject = {
  about: [
    ['name', 'have'],
    ['name', 'balance'],
    ['name', 'worth'],
  ],
  also: ['holdings', 'howMuch', 'howMany', 'largest', 'smallest', 'sumLimit'],
  told: ['holdings', 'howMany'],
  nameKinds: ['security', 'holdingKind'],
  async answer({ has, names, sumLimits, isPast, isOfFlow, runTool }) {
    // What was held earlier isn't known.
    if (isPast || isOfFlow) return undefined;
    const { data, blocks } = await useTool(runTool, listHoldings, names.filters);
    const kinds = names.matches.filter((match) => match.kind === 'holdingKind');
    const hasKind = (...ids: string[]) => kinds.some(({ id }) => ids.includes(id));
    const others = names.matches.filter((match) => match.kind !== 'holdingKind' && match.kind !== 'security');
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
      if (kinds.length === 0 && names.matches.length > 0) return undefined;
      return composeNothing(runTool, 'Investments', [
        `I found no ${what}${where} among your investments.`,
        tellOfFunds,
        tellOfUnknown,
      ]);
    }
    const [verdict, distance] = judgeSum(value, sumLimits);
    if (first && more.length === 0 && kinds.length === 0) {
      const places = joinNames(first.accounts.map(toMarkdown));
      return compose('Investments', [
        verdict,
        `You have ${describeHolding(first)}, worth ${bold(first.value)}, in ${places}.`,
        distance,
      ]);
    }
    const ranked = has('largest') ? first : has('smallest') ? more.at(-1) : undefined;
    const tellKind = async ({ id, name }: Match) => {
      const ofKind = (await useTool(runTool, listHoldings, { ...names.filters, kinds: [id] })).data.value;
      return `${formatDollars(id === 'crypto' ? ofKind + ofCoins : ofKind)} in ${toSpoken(name)}`;
    };
    const each = kinds.length > 1 ? `: ${joinNames(await Promise.all(kinds.map(tellKind)))}` : '';
    const isNamed = names.matches.some((match) => match.kind === 'security');
    const of = isNamed ? ` of ${joinNames(data.holdings.map(({ ticker, name }) => toMarkdown(ticker || name)))}` : '';
    const parts = coins.map((account) => `${formatDollars(account.value)} in ${toMarkdown(account.name)}`);
    return compose(
      'Investments',
      [
        verdict,
        ranked &&
          `The ${has('largest') ? 'largest' : 'smallest'} is ${describeHolding(ranked)}, worth ${bold(ranked.value)}.`,
        has('howMany') &&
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
  },
};

/** "What are my holdings?", "What funds are in my 401(k)?" */
export const holdingsOfAccounts: Subject = {
  ...holdings,
  about: [['holdings'], ...holdings.about],
  also: [...holdings.also, 'have', 'balance', 'worth'],
  nameKinds: ['security', 'holdingKind', 'account', 'accountType', 'member'],
  answer: async (reading) =>
    reading.has('holdings') || reading.names.matches.some(({ kind }) => kind === 'holdingKind' || kind === 'security')
      ? holdings.answer(reading)
      : undefined,
};

/** "VTI", "The funds in my 401(k)" */
export const bareHolding: Subject = { ...holdingsOfAccounts, about: [['name']], also: ['howMuch', 'howMany'] };
