import { sum } from 'es-toolkit';
import { fromCents } from '../../frame/money.ts';
import { addMonths, countMonths, endOfMonth, startOfMonth } from '../../frame/months.ts';
import { block } from '../blocks.ts';
import { COLORS } from '../colors.ts';
import { monthName } from '../period.ts';
import { linkToList, money, type MakePage } from './page.ts';

const MAX_OWN_GROUPS = 4;

/** A year's spending month by month, stacked by the groups of categories that took the most. */
export const monthsPage: MakePage = ({ monthly, categories }, period) => {
  if (monthly.length === 0) return undefined;

  const own = monthly.slice(0, MAX_OWN_GROUPS).map((group, index) => {
    return { name: group.name, color: COLORS.series[index] ?? COLORS.rest, groups: [group] };
  });
  const others = monthly.slice(MAX_OWN_GROUPS);
  const rest = others.length > 0 ? [{ name: 'Everything else', color: COLORS.rest, groups: others }] : [];
  const stack = [...own, ...rest].map((part) => {
    const ids = part.groups.map(({ id }) => id);
    return { ...part, categories: categories.filter(({ groupId }) => ids.includes(groupId)) };
  });

  const months = Array.from({ length: countMonths(period.startDate, period.endDate) + 1 }, (_, index) => {
    const month = addMonths(startOfMonth(period.startDate), index);
    const cents = stack.map(({ groups }) => sum(groups.map((group) => group.cents.get(month) ?? 0)));
    return { month, cents, total: sum(cents) };
  });
  const dearest = months.reduce((a, b) => (b.total > a.total ? b : a));

  return {
    analyticsName: 'months',
    header: block('PageTitleBlock', {
      header: 'Month by month',
      title: `${monthName(dearest.month)} cost the most.`,
      subtitle: `You spent ${money(fromCents(dearest.total))} in it.`,
    }),
    blocks: [
      block('StackedBarChartBlock', {
        groupColors: stack.map(({ color }) => color),
        data: months.map(({ month, cents, total }) => ({
          x: month,
          total: fromCents(total),
          groups: cents.map((amount) => fromCents(amount)),
          links: stack.flatMap((part) => {
            const title = `${part.name}, ${monthName(month)}`;
            return linkToList(title, part.categories, { startDate: month, endDate: endOfMonth(month) }) ?? [];
          }),
        })),
      }),
      block('GroupBlock', {
        children: stack.map((part) =>
          block('TextBlock', {
            content: `${part.name}  ${money(fromCents(sum(part.groups.map(({ totalCents }) => totalCents))))}`,
            fontSize: 14,
            fontWeight: '500',
            color: part.color,
            link: linkToList(`${part.name}, ${period.name}`, part.categories, period),
          }),
        ),
      }),
    ],
  };
};
