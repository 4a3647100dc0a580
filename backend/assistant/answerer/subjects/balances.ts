import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { listBalances, readNetWorth } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import type { NameKind } from '../../tools/lookUpName.ts';
import { joinNames } from '../findNames.ts';
import { describePeriod, lastMonths } from '../periods.ts';
import { bold, compose, formatDay } from '../sentences.ts';
import type { Subject } from '../subject.ts';

const ACCOUNT_NAMES: NameKind[] = ['account', 'accountType', 'member'];
/** Loans that a home secures. */
const HOME_LOANS = ['mortgage', 'home_equity'];

/** Net worth, or the balance of some accounts, as it has changed. */
export const netWorth: Subject = {
  about: [['netWorth'], ['balance', 'change'], ['balance', 'period'], ['have', 'change'], ['name', 'change']],
  also: ['howMuch', 'period'],
  nameKinds: ACCOUNT_NAMES,
  async answer({ names, periods, today, runTool }) {
    const period = periods[0] ?? lastMonths(today, 12);
    const { data, blocks } = await useTool(runTool, readNetWorth, { ...names.filters, ...period });
    const what = names.matches.length > 0 ? `balance${names.phrase}` : 'net worth';
    if (!data) return compose('Net worth', [`I found no balances${names.phrase} ${describePeriod(period, today)}.`]);
    const { first, last, change, largestChanges } = data;
    const isOwed = names.matches.length > 0 && last.balance < 0;
    const when = last.date === today ? '' : ` on ${formatDay(last.date)}`;
    const [up, down] = isOwed ? ['less than', 'more than'] : ['more than', 'less than'];
    const moved = change === 0 ? 'as much as' : `${formatDollars(Math.abs(change))} ${change > 0 ? up : down}`;
    const sum = isOwed
      ? `You owe ${bold(-last.balance)}${names.phrase}${when}`
      : `Your ${what} ${when ? `was ${bold(last.balance)}${when}` : `is ${bold(last.balance)}`}`;
    const causes = largestChanges.map(
      (each) => `${toMarkdown(each.name)} (${each.change > 0 ? '+' : ''}${formatDollars(each.change)})`,
    );
    return compose(
      names.title || 'Net worth',
      [
        `${sum}, ${moved} on ${formatDay(first.date)}.`,
        names.matches.length > 0 && !isOwed && 'That includes what was paid in or taken out.',
        causes.length > 1 && `What changed most: ${joinNames(causes)}.`,
      ],
      blocks,
    );
  },
};

export const equity: Subject = {
  about: [['equity']],
  also: ['howMuch', 'have'],
  async answer({ runTool }) {
    const property = await useTool(runTool, listBalances, { types: ['real_estate'] });
    const { data, blocks } = await useTool(runTool, listBalances, { types: ['real_estate', ...HOME_LOANS] });
    if (property.data.accounts.length === 0) {
      return compose('Real estate', [
        'You have no real estate among your accounts. Once you add a home, I can tell you what part of it is yours.',
      ]);
    }
    return compose(
      'Real estate',
      [
        `You have ${bold(Math.round((data.assets - data.owed) * 100) / 100)} of equity in real estate: ${formatDollars(data.assets)} in property, less ${formatDollars(data.owed)} owed on home loans.`,
      ],
      blocks,
    );
  },
};

/** What is in the accounts now, or owed on them. */
export const balances: Subject = {
  about: [['balance'], ['have'], ['owed']],
  also: ['howMuch'],
  nameKinds: ACCOUNT_NAMES,
  async answer({ has, names, runTool }) {
    const { data, blocks } = await useTool(runTool, listBalances, names.filters);
    const { accounts, assets, owed } = data;
    if (accounts.length === 0) return compose('Accounts', [`I found no accounts${names.phrase}.`]);
    const isOnlyOwed = accounts.every((account) => account.isOwed);
    const isOnlyHeld = accounts.every((account) => !account.isOwed);
    if (has('owed') || isOnlyOwed) {
      return compose('What you owe', [`You owe ${bold(owed)}${names.phrase || ' in all'}.`], blocks);
    }
    const rest = isOnlyHeld ? '.' : `, and owe ${bold(owed)}.`;
    return compose(
      names.title || 'Accounts',
      [`You have ${bold(assets)}${names.phrase || ' in your accounts'}${rest}`],
      blocks,
    );
  },
};
