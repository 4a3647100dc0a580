import { block } from '../blocks.ts';
import { COVERS } from '../colors.ts';
import type { Totals } from '../figures.ts';
import type { ReviewedPeriod } from '../period.ts';
import { linkToTypes, money, percent, tellCount, type MakePage } from './page.ts';

function describe({ count, income, spending, savings, savingsRate }: Totals, { name, title, unit }: ReviewedPeriod) {
  if (count === 0) {
    return { title: `${name} was quiet.`, subtitle: `No transaction in ${title} counts in your reports.` };
  }
  // Refunds can outweigh everything that was bought.
  if (spending < 0 && savings >= 0)
    return { title: `You kept ${money(savings)}.`, subtitle: 'More came back than you spent.' };
  if (income <= 0) return { title: `You spent ${money(spending)}.`, subtitle: `No income came in this ${unit}.` };
  return savings < 0
    ? { title: `You spent ${money(-savings)} more than came in.`, subtitle: 'Let’s see where it went.' }
    : { title: `You kept ${money(savings)}.`, subtitle: `That’s ${percent(savingsRate)} of what came in.` };
}

/** The cover: what came in, what went out and what was left. */
export const overviewPage: MakePage = (figures, period) => {
  const { totals } = figures;
  const { count, income, spending } = totals;
  return {
    analyticsName: 'overview',
    background: { color: null, gradient: { colors: COVERS[period.unit] } },
    header: block('PageTitleBlock', { header: period.title, ...describe(totals, period) }),
    blocks:
      count === 0
        ? []
        : [
            block('InfoBlock', {
              value: money(income),
              label: 'came in',
              link: linkToTypes('Income', ['income'], figures, period),
            }),
            block('InfoBlock', {
              value: money(Math.abs(spending)),
              label: spending < 0 ? 'came back' : 'went out',
              link: linkToTypes('Spending', ['expense'], figures, period),
            }),
            block('InfoBlock', tellCount(figures, period)),
          ],
  };
};
