/*
 * Builds the widget's title, which stays empty while loading so that no unfinished amount appears.
 */
import type { Maybe } from '@common/lib/guards';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';

export const getInvestmentsDashboardWidgetTitle = ({ currentAmount, isLoading }: { currentAmount: Maybe<number>; isLoading: boolean }) =>
  isLoading ? '' : `${formatCurrencyNoCents(currentAmount)} investments`;
