import type { Context } from '../frame/context.ts';
import type { QueryReviewArgs } from '../generated/resolvers.ts';
import { readFigures } from './figures.ts';
import { cashFlowPage } from './pages/cashFlow.ts';
import { endPage } from './pages/end.ts';
import { merchantsPage } from './pages/merchants.ts';
import { monthsPage } from './pages/months.ts';
import { netWorthPage } from './pages/netWorth.ts';
import { overviewPage } from './pages/overview.ts';
import { sharePage } from './pages/share.ts';
import { spendingPage } from './pages/spending.ts';
import { toReviewedPeriod } from './period.ts';

/** A month or a year told back, page by page. */
export async function buildReview(context: Context, { startDate, endDate }: QueryReviewArgs) {
  const period = toReviewedPeriod(startDate, endDate);
  const figures = await readFigures(context, period);
  const pages = [
    overviewPage(figures, period),
    cashFlowPage(figures, period),
    spendingPage(figures, period),
    monthsPage(figures, period),
    await merchantsPage(context, figures),
    netWorthPage(figures, period),
    sharePage(figures, period),
    endPage(figures, period),
  ];
  return {
    pages: pages
      .filter((page) => page !== undefined)
      .map((page) => ({ hideFooter: false, background: null, header: null, ...page })),
  };
}
