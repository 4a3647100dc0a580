/*
 * Wraps the money formatters so that they give `$****` while privacy mode is on and otherwise pass
 * their arguments on unchanged. The choice is made at each call, not at import, so a text
 * formatted earlier keeps its form. The mask hides sign and size alike: -5 and 5000 read the same.
 */
import * as money from '@common/lib/money';

import { masked, MONEY_MASK } from './formatMasks';

export const formatCurrency = masked(money.formatCurrency, MONEY_MASK);
export const formatCurrencyNoCents = masked(money.formatCurrencyNoCents, MONEY_MASK);
export const formatCurrencyCentsOptional = masked(money.formatCurrencyCentsOptional, MONEY_MASK);
export const formatCurrencyWithPlusForIncome = masked(money.formatCurrencyWithPlusForIncome, MONEY_MASK);
export const formatCurrencyThousandsDecimal = masked(money.formatCurrencyThousandsDecimal, MONEY_MASK);
export const formatCurrencyMaybeThousands = masked(money.formatCurrencyMaybeThousands, MONEY_MASK);
export const formatCurrencyForYAxis = masked(money.formatCurrencyForYAxis, MONEY_MASK);
export const formatCurrencyWithCode = masked(money.formatCurrencyWithCode, MONEY_MASK);
export const formatGoalAmount = masked(money.formatGoalAmount, MONEY_MASK);
export const formatMoney = masked(money.formatMoney, MONEY_MASK);
export const getTransactionDisplayAmount = masked(money.getTransactionDisplayAmount, MONEY_MASK);
