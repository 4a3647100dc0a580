import type { Subject } from '../subject.ts';
import { accountTerms } from './accountTerms.ts';
import {
  balances,
  balancesOfBusiness,
  bareBalance,
  changedBalance,
  equity,
  leftOnLoan,
  netWorth,
  netWorthParts,
  pastBalances,
  rankedBalances,
} from './balances.ts';
import { budget } from './budget.ts';
import { bareBusiness, businesses, moneyOfBusinesses } from './businesses.ts';
import { bareComparison, cashFlow } from './cashFlow.ts';
import { frequency } from './frequency.ts';
import { college, creditScore, help, ira, savingTips, thanks } from './general.ts';
import { bareGoal, bareGoalName, goals, savedForGoal } from './goals.ts';
import { bareHolding, holdings, holdingsOfAccounts } from './holdings.ts';
import { bareMoney, bareMoneyFound, money, moneyOfNames, moneyOfPeriod } from './money/money.ts';
import { topDays } from './money/topDays.ts';
import { moved, wentTo } from './moved.ts';
import { monthlyBills, nextDue, recurring, unpaid } from './recurring.ts';
import { weekends } from './money/weekends.ts';
import { share } from './share.ts';
import { tags } from './tags.ts';
import { paid, transactions } from './transactions.ts';
import { withdrawals } from './withdrawals.ts';

/** The first that understands all of a question answers it, so the more particular ones come first. */
export const subjects: Subject[] = [
  ira,
  college,
  savingTips,
  creditScore,
  accountTerms,
  help,
  thanks,
  goals,
  savedForGoal,
  leftOnLoan,
  holdings,
  holdingsOfAccounts,
  rankedBalances,
  budget,
  paid,
  unpaid,
  nextDue,
  recurring,
  businesses,
  moneyOfBusinesses,
  equity,
  cashFlow,
  bareComparison,
  share,
  frequency,
  topDays,
  weekends,
  withdrawals,
  tags,
  transactions,
  ...money,
  monthlyBills,
  netWorthParts,
  netWorth,
  bareBusiness,
  pastBalances,
  balancesOfBusiness,
  balances,
  bareGoal,
  moved,
  wentTo,
  changedBalance,
  ...moneyOfNames,
  moneyOfPeriod,
];

/** For a word or two without a question. They follow the question before, if there is one. */
export const lastResorts: Subject[] = [bareMoneyFound, bareHolding, bareBalance, bareGoalName, bareMoney];
