import type { Subject } from '../subject.ts';
import { balances, bareBalance, equity, leftOnLoan, netWorth, pastBalances } from './balances.ts';
import { bareBusiness, businesses } from './businesses.ts';
import { college, creditScore, help, ira, savingTips, thanks } from './general.ts';
import { bareComparison, cashFlow } from './cashFlow.ts';
import { bareAmount, bareMoney, bareName, comparedName, money } from './money.ts';
import { bareGoal, bareGoalName, budget, goals, nextDue, recurring, savedForGoal } from './plans.ts';
import { share } from './share.ts';
import { paid, transactions } from './transactions.ts';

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
  leftOnLoan,
  budget,
  paid,
  nextDue,
  recurring,
  businesses,
  equity,
  cashFlow,
  bareComparison,
  share,
  transactions,
  money,
  netWorth,
  bareBusiness,
  pastBalances,
  balances,
  bareGoal,
  comparedName,
  bareName,
  bareAmount,
];

/** For a word or two without a question. They follow the question before, if there is one. */
export const lastResorts: Subject[] = [bareMoney, bareBalance, bareGoalName];
