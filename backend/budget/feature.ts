import type { Scope } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { writePast } from './catchUp.ts';
import { former } from './former.ts';
import { payForArrived, payForEarlier } from './lateHistory.ts';
import { keepPlanned } from './nonMonthly.ts';
import { resolvers } from './resolvers.ts';
import { addSampleBudget } from './sample.ts';
import { migrations } from './tables.ts';

declare module '../frame/feature.ts' {
  interface Feature {
    /** The household got a first plan, made from what it usually earns and spends. */
    onPlansProposed?: (scope: Scope) => Promise<void>;
  }
}

export const budget: Feature = {
  name: 'budget',
  migrations,
  topics: {
    budgetAmount: ['budget'],
    budgetRollover: ['budget'],
    pastBudget: ['budget'],
    formerPayment: ['budget'],
    formerSpending: ['budget'],
  },
  resolvers,
  jobs: [keepPlanned, payForEarlier],
  addSample: addSampleBudget,
  catchUp: writePast,
  onTransactionsAdded: payForArrived,
  ...former,
};
