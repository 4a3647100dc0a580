import { balances, debts, netWorth } from './accounts.ts';
import { bills } from './bills.ts';
import { budget } from './budget.ts';
import { creditScore } from './creditScore.ts';
import { goals } from './goals.ts';
import { holdings } from './holdings.ts';
import type { Measure } from './measure.ts';
import { money } from './money/money.ts';
import { spendable } from './spendable.ts';
import { transfers, withdrawals } from './transfers.ts';

/** Where several could tell of a thing, the more usual question comes first. */
export const MEASURES: Measure[] = [
  holdings,
  debts,
  netWorth,
  balances,
  money,
  bills,
  budget,
  goals,
  transfers,
  withdrawals,
  creditScore,
  spendable,
];
