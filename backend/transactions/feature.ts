import type { Scope } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import type { CreateTransactionMutationInput } from '../generated/resolvers.ts';
import { businessReferences, followAccount, userReferences } from './assignments.ts';
import { categoryReferences } from './categoryReferences.ts';
import { followArrival } from './arrivals.ts';
import { countForAccount } from './counts.ts';
import { followKind, followKindByJob } from './earlierMoves.ts';
import { deleteTransactions } from './edits.ts';
import type { BankEntry } from './sync.ts';
import { merchantReferences } from './merchantList.ts';
import { followName, pairAccount, pairAdded, pairChanged, pairRenamed, partFromAccount } from './pairs.ts';
import { resolvers } from './resolvers.ts';
import { addSampleTransactions } from './sample/addSample.ts';
import { migrations } from './tables.ts';
import { clearHistory, type Cause, type Changes, type GoalChoice } from './writes.ts';

declare module '../frame/feature.ts' {
  interface Feature {
    onTransactionsAdded?: (scope: Scope, ids: string[], cause: Cause) => Promise<void>;
    /** The same, for what can wait a moment: of a long history, it hears little by little once that is in sight. */
    afterTransactionsAdded?: (scope: Scope, ids: string[], cause: Cause) => Promise<void>;
    /**
     * Those of an arrival are there, but still out of sight. For what changes nothing but them: whoever does that has no need
     * to hear of them once more.
     */
    onTransactionsWaiting?: (scope: Scope, ids: string[]) => Promise<void>;
    /** Gives those of a bank's entries that it hadn't brought into their account before. The others are the bank's from now on. */
    leaveOutEarlier?: (scope: Scope, accountId: string, entries: readonly BankEntry[]) => Promise<readonly BankEntry[]>;
    /** Those of them that it tells of itself. They stay when the file is taken back that had brought them first. */
    listOwnTransactions?: (scope: Scope, ids: string[]) => Promise<string[]>;
    /** Somebody entered a transaction: for what the input says beyond the transaction's own columns. */
    onTransactionCreated?: (scope: Scope, id: string, input: CreateTransactionMutationInput) => Promise<void>;
    onTransactionsChanged?: (scope: Scope, ids: string[], changes: Changes, cause: Cause) => Promise<void>;
    /** These transactions are about to become transfers, and counted as spent or earned until now. */
    beforeMadeTransfers?: (scope: Scope, ids: string[]) => Promise<void>;
    /** A bank has booked these under another name than while they were pending. For what goes by names, such as rules. */
    onTransactionsNamed?: (scope: Scope, ids: string[]) => Promise<void>;
    /** Everything that a merchant had has gone to another one. Comes before the news of the transactions. */
    onMerchantLeft?: (scope: Scope, merchantId: string, successorId: string) => Promise<void>;
    /** Their rows can still be read. */
    beforeTransactionsDeleted?: (scope: Scope, ids: string[], cause: Cause) => Promise<void>;
    /** Somebody chose the savings goal of some transactions, or took it away. */
    onGoalChosen?: (scope: Scope, ids: string[], choice: GoalChoice) => Promise<void>;
  }
  interface Sample {
    /** Absent for as many as such a household would have. */
    transactions?: number;
  }
}

export const transactions: Feature = {
  name: 'transactions',
  flags: { 'feat-custom-date-range-filters-mobile': { treatment: 'on' } },
  migrations,
  topics: {
    transaction: ['transactions'],
    attachment: ['transactions'],
    arrival: ['transactions', 'accounts'],
  },
  resolvers,
  takesBack: { createTransaction: (scope, id) => deleteTransactions(scope, [id]) },
  jobs: [followArrival, pairRenamed, followKindByJob],
  addSample: addSampleTransactions,
  onAccountReassigned: followAccount,
  onTransactionsAdded: pairAdded,
  // Those of an arrival look for their other halves together, before its end.
  onTransactionsWaiting: () => Promise.resolve(),
  onTransactionsChanged: pairChanged,
  onAccountRestored: pairAccount,
  async onAccountUpdated(scope, accountId, input, before) {
    await followName(scope, accountId, input, before);
    await followKind(scope, accountId, input);
  },
  beforeHouseholdDeleted: clearHistory,
  references: {
    // They go out of sight with it, and come back.
    account: { count: (scope, id) => countForAccount({ id }, undefined, scope), move: partFromAccount },
    category: categoryReferences,
    merchant: merchantReferences,
    user: userReferences,
    businessEntity: businessReferences,
  },
};
