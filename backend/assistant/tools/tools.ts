import type { Tool } from '../types.ts';
import { listBalances, readNetWorth } from './accounts.ts';
import { findPayees } from './findPayees.ts';
import { findTransactions } from './findTransactions.ts';
import { listHoldings } from './listHoldings.ts';
import { listRecurring } from './listRecurring.ts';
import { lookUpName } from './lookUpName.ts';
import { readDebtPlan } from './readDebtPlan.ts';
import { readCreditScores } from './readCreditScores.ts';
import { readGoals } from './readGoals.ts';
import { readMonthBudget } from './readMonthBudget.ts';
import { sumMoney } from './sumMoney.ts';

/** All that an answer can know. They only read, and only the asker's household. */
export const tools: Tool[] = [
  lookUpName,
  sumMoney,
  findTransactions,
  listBalances,
  readNetWorth,
  findPayees,
  readDebtPlan,
  listHoldings,
  readMonthBudget,
  listRecurring,
  readGoals,
  readCreditScores,
];
