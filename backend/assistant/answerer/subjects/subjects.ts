import type { Subject } from '../subject.ts';
import { balances, equity, netWorth, pastBalances } from './balances.ts';
import { bareBusiness, businesses } from './businesses.ts';
import { college, creditScore, help, ira, savingTips, thanks } from './general.ts';
import { bareComparison, cashFlow } from './cashFlow.ts';
import { bareAmount, bareName, money } from './money.ts';
import { bareGoal, budget, goals, nextDue, recurring, savedForGoal } from './plans.ts';
import { transactions } from './transactions.ts';

/** The first that understands all of a question answers it, so the more particular ones come first. */
export const subjects: Subject[] = [
  ira,
  college,
  savingTips,
  creditScore,
  help,
  thanks,
  goals,
  savedForGoal,
  budget,
  nextDue,
  recurring,
  businesses,
  equity,
  cashFlow,
  bareComparison,
  transactions,
  money,
  netWorth,
  bareBusiness,
  pastBalances,
  bareGoal,
  balances,
  bareName,
  bareAmount,
];
