import type { Feature, References } from '../frame/feature.ts';
import { feedbackForm } from '../savingsGoals/feedbackPage.ts';
import { resolvers } from './resolvers.ts';
import { findInsights } from './runs.ts';
import { migrations } from './tables.ts';

/** A merchant's insights go to its successor, except for open ones of a kind that the successor has as well. */
const merchant: References = {
  count: () => Promise.resolve(0),
  async move({ db, now }, id, successorId) {
    const merchantId = successorId ?? null;
    const ofSuccessor = db.selectFrom('insight').select('type').where('merchantId', '=', merchantId);
    await db
      .updateTable('insight')
      .set({ deletedAt: now().toISOString() })
      .where('merchantId', '=', id)
      .where('status', 'not in', ['completed', 'denied'])
      .where('type', 'in', ofSuccessor)
      .execute();
    await db.updateTable('insight').set({ merchantId }).where('merchantId', '=', id).execute();
    await db
      .updateTable('insight')
      .set({ relatedMerchantId: merchantId })
      .where('relatedMerchantId', '=', id)
      .execute();
  },
};

/** Ways to save, found by fixed rules in what the household pays regularly. */
export const insights: Feature = {
  name: 'insights',
  migrations,
  topics: {
    insight: ['advice'],
    insightRun: ['advice'],
  },
  resolvers,
  jobs: [findInsights],
  routes: feedbackForm({
    path: '/about/advice-feedback',
    question: 'What is wrong with this advice?',
    subject: 'Feedback on advice',
  }),
  flags: { 'exp-financial-agents': { treatment: 'on' } },
  references: { merchant },
};
