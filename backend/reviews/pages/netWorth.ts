import { roundToCents } from '../../../common/rules/money.ts';
import { ACCOUNT_TYPES } from '../../accounts/accountTypes.ts';
import { fromCents } from '../../frame/money.ts';
import { accountTypeColors } from '../../generated/look.ts';
import type { BlockLink } from '../../generated/resolvers.ts';
import { block } from '../blocks.ts';
import { COLORS } from '../colors.ts';
import { dayName } from '../period.ts';
import { money, type MakePage } from './page.ts';

/** The accounts that make up a figure, with their balances of that day. */
const linkToAccounts = (day: string, accountType: string | null = null, name = 'Accounts'): BlockLink => ({
  title: `${name} on ${dayName(day)}`,
  blocks: [block('AccountsListBlock', { accountType, displayBalanceAsOf: day })],
});

export const netWorthPage: MakePage = ({ netWorth }) => {
  const { days, snapshots } = netWorth;
  const [first, last] = [days[0], days.at(-1)];
  if (!first || !last) return undefined;

  const lastMonth = snapshots.at(-1)?.month;
  const latest = new Map(
    snapshots.filter(({ month }) => month === lastMonth).map(({ accountType, balance }) => [accountType, balance]),
  );
  const change = fromCents(roundToCents(last.balance) - roundToCents(first.balance));
  return {
    analyticsName: 'net_worth',
    header: block('PageTitleBlock', {
      header: 'Your net worth',
      title:
        change === 0 ? 'It stayed where it was.' : `It ${change > 0 ? 'grew' : 'fell'} by ${money(Math.abs(change))}.`,
    }),
    blocks: [
      block('SparklineRowBlock', {
        label: dayName(last.date),
        rightLabel: `since ${dayName(first.date)}`,
        lineColor: change === 0 ? null : change > 0 ? COLORS.green : COLORS.red,
        values: days.map(({ balance }) => balance),
        largeStyle: true,
        link: linkToAccounts(last.date),
      }),
      block('NetWorthChartBlock', { snapshotsByAccountType: snapshots }),
      block('GroupBlock', {
        children: ACCOUNT_TYPES.flatMap(({ name, display }) => {
          const balance = latest.get(name);
          if (!balance) return [];
          return block('TextBlock', {
            content: `${display}  ${money(balance)}`,
            fontSize: 14,
            fontWeight: '500',
            color: accountTypeColors[name],
            link: linkToAccounts(last.date, name, display),
          });
        }),
      }),
    ],
  };
};
