import { sortBy } from 'es-toolkit';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { listBalances } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import { joinNames } from '../findNames.ts';
import { compose } from '../sentences.ts';
import type { Subject } from '../subject.ts';

const TERMS = [
  { meaning: 'interestRate', key: 'interestRate', noun: 'interest rate', format: (rate: number) => `${rate}%` },
  { meaning: 'creditLimit', key: 'creditLimit', noun: 'credit limit', format: formatDollars },
  { meaning: 'minimumPayment', key: 'minimumPayment', noun: 'minimum payment', format: formatDollars },
] as const;

/** What a lender asks: "What's the interest rate on my mortgage?" */
export const accountTerms: Subject = {
  about: TERMS.map(({ meaning }) => [meaning]),
  also: ['howMuch', 'spending', 'have', 'largest', 'smallest', 'owed'],
  told: ['owed'],
  nameKinds: ['account', 'accountType', 'member'],
  async answer({ has, names, runTool }) {
    const asked = TERMS.filter(({ meaning }) => has(meaning));
    const [term] = asked;
    if (!term || asked.length > 1) return undefined;
    const { data } = await useTool(runTool, listBalances, { ...names.filters, isOwed: true });
    const accounts = sortBy(data.accounts, [(account) => account[term.key] ?? 0]);
    const known = accounts.flatMap(({ name, [term.key]: value }) =>
      value === null ? [] : `**${term.format(value)}** for ${toMarkdown(name)}`,
    );
    const unknown = accounts.filter((account) => account[term.key] === null).map(({ name }) => toMarkdown(name));
    const shown = has('smallest') ? known.slice(0, 1) : has('largest') ? known.slice(-1) : known;
    if (accounts.length === 0) return undefined;
    return compose('Accounts', [
      shown.length > 0 && `The ${term.noun} is ${joinNames(shown)}.`,
      unknown.length > 0 &&
        `I know of no ${term.noun} for ${joinNames(unknown)}. You can enter it on the account’s page.`,
    ]);
  },
};
