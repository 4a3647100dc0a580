import { formatCurrencyNoCents, formatCurrencyThousandsDecimal } from '@/lib/privacy/formatCurrency';

/** In full below ten million dollars. A longer amount would break in the cells that show it in large. */
export const formatSavings = (dollars: number) =>
  dollars < 10_000_000 ? formatCurrencyNoCents(dollars) : formatCurrencyThousandsDecimal(dollars);
