import type { Subject } from '../subject.ts';
import { balances, equity, netWorth } from './balances.ts';
import { college, help, ira } from './general.ts';
import { bareName, cashFlow, money } from './money.ts';
import { bareGoal, budget, goals, recurring } from './plans.ts';
import { transactions } from './transactions.ts';

/** The first that understands all of a question answers it, so the more particular ones come first. */
export const subjects: Subject[] = [
  ira,
  college,
  help,
  goals,
  budget,
  recurring,
  equity,
  cashFlow,
  transactions,
  money,
  netWorth,
  bareGoal,
  balances,
  bareName,
];
