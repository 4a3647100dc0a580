import { shiftDay } from '../../frame/dates.ts';
import { endOfMonth } from '../../frame/months.ts';
import { block } from '../blocks.ts';
import { COVERS } from '../colors.ts';
import type { Figures } from '../figures.ts';
import { shortDayName, type ReviewedPeriod } from '../period.ts';
import { linkToTypes, money, percent, tellCount, type MakePage } from './page.ts';

/** How many days at either end of a period may be without a transaction. */
const QUIET_DAYS = 7;

const isNear = (day: string, later: string) => shiftDay(day, { days: QUIET_DAYS }) >= later;

/** Names a period, and where not all of it is known, the days that are: "2026, since August 1". */
function nameKnownDays({ title, startDate, endDate }: ReviewedPeriod, known: NonNullable<Figures['known']>) {
  const since = !isNear(startDate, known.from) && shortDayName(known.from);
  const until = !isNear(known.until, endDate) && shortDayName(known.until);
  if (since && until) return `${title}, from ${since} to ${until}`;
  return since ? `${title}, since ${since}` : until ? `${title}, until ${until}` : title;
}

function describe({ totals, known }: Figures, period: ReviewedPeriod) {
  const { count, income, spending, savings, savingsRate } = totals;
  const { name, title, endDate } = period;
  const header = known ? nameKnownDays(period, known) : title;
  const isKnown = known !== undefined && header === title;
  if (count === 0 && !isKnown) {
    const subtitle = 'Come back once its transactions are here.';
    return { header: title, title: `Nothing is known of ${name} yet.`, subtitle };
  }
  if (known?.gap) return { header, title: `Not all is known of ${name} yet.`, subtitle: `${known.gap}.` };
  if (count === 0) {
    return { header, title: `${name} was quiet.`, subtitle: `No transaction in ${title} counts in your reports.` };
  }
  if (savings >= 0) {
    // Refunds can outweigh everything that was bought.
    const subtitle =
      spending < 0 ? 'More came back than you spent.' : `That’s ${percent(savingsRate)} of what came in.`;
    return { header, title: `You kept ${money(savings)}.`, subtitle };
  }
  // Until a month is over and known, its payday may still come.
  const isOver = isKnown && known.wholeUntil >= endDate && endDate === endOfMonth(endDate);
  return {
    header,
    title: income > 0 && isOver ? `You spent ${money(-savings)} more than came in.` : `You spent ${money(spending)}.`,
    subtitle: 'Let’s see where it went.',
  };
}

/** The cover: what came in, what went out and what was left. */
export const overviewPage: MakePage = (figures, period) => {
  const { count, income, spending } = figures.totals;
  return {
    analyticsName: 'overview',
    background: { color: null, gradient: { colors: COVERS[period.unit] } },
    header: block('PageTitleBlock', describe(figures, period)),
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
