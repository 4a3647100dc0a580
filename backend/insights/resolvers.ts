import { loadAccount } from '../accounts/accounts.ts';
import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { fromCents } from '../frame/money.ts';
import type {
  MutationSetFinancialInsightsEnabledArgs,
  MutationSoftDeleteFinancialInsightArgs,
  MutationUpdateFinancialInsightStatusArgs,
  QueryFinancialInsightArgs,
  QueryFinancialInsightRunsArgs,
  QueryFinancialInsightsArgs,
  QueryFinancialInsightSummaryArgs,
} from '../generated/resolvers.ts';
import { requireAiFeatures, updatePreferences } from '../household/preferences.ts';
import { imageUrl } from '../images/images.ts';
import { loadMerchant } from '../merchants/merchants.ts';
import { deleteInsight, findInsight, listInsights, summarize, updateStatus, type Insight } from './insights.ts';
import { ACTIONS } from './opportunity.ts';
import { listRuns, runWhenDue, startRun } from './runs.ts';

async function logoOf(context: Context, merchantId: string | null) {
  return imageUrl(context, (await loadMerchant(context, merchantId))?.logoId ?? null);
}

export const resolvers = {
  Query: {
    async financialInsights(_: unknown, { statuses }: QueryFinancialInsightsArgs, context: Context) {
      await runWhenDue(context);
      return listInsights(context, statuses);
    },
    financialInsight: (_: unknown, { id }: QueryFinancialInsightArgs, context: Context) => findInsight(context, id),
    financialInsightSummary: (_: unknown, args: QueryFinancialInsightSummaryArgs, context: Context) =>
      summarize(context, args),
    financialInsightRuns: (_: unknown, { limit }: QueryFinancialInsightRunsArgs, context: Context) =>
      listRuns(context, limit),
  },

  Mutation: {
    async setFinancialInsightsEnabled(
      _: unknown,
      { input: { enabled } }: MutationSetFinancialInsightsEnabledArgs,
      context: Context,
    ) {
      if (enabled) await requireAiFeatures(context);
      const householdPreferences = await updatePreferences(context, { continuousFinancialMonitoringEnabled: enabled });
      return { householdPreferences, financialInsightRun: enabled ? await startRun(context) : null };
    },
    updateFinancialInsightStatus: async (
      _: unknown,
      { input }: MutationUpdateFinancialInsightStatusArgs,
      context: Context,
    ) => ({ financialInsight: await updateStatus(context, input), warnings: [] }),
    async softDeleteFinancialInsight(_: unknown, { id }: MutationSoftDeleteFinancialInsightArgs, context: Context) {
      await deleteInsight(context, id);
      return { success: true };
    },
  },

  Merchant: {
    financialInsights: async ({ id }: { id: string }, _: unknown, context: Context) =>
      (await listInsights(context)).filter(({ merchantId }) => merchantId === id),
  },

  FinancialInsightType: {
    merchantNameDisplay: async ({ merchantId, merchantName }: Insight, _: unknown, context: Context) =>
      (await loadMerchant(context, merchantId))?.name ?? merchantName,
    merchantLogoUrl: ({ merchantId }: Insight, _: unknown, context: Context) => logoOf(context, merchantId),
    async relatedMerchants({ relatedMerchantId }: Insight, _: unknown, context: Context) {
      const merchant = await loadMerchant(context, relatedMerchantId);
      if (!merchant) return [];
      return [{ name: merchant.name, merchantId: merchant.id, logoUrl: await logoOf(context, merchant.id) }];
    },
    description: ({ content }: Insight) => content.description,
    dashboardSubtitle: ({ content }: Insight) => content.description,
    reasoning: ({ content }: Insight) => content.reasoning,
    opportunityType: ({ type }: Insight) => type,
    suggestedActionType: ({ type }: Insight) => ACTIONS[type],
    savingsEstimateLow: ({ lowCents }: Insight) => fromCents(lowCents),
    savingsEstimateHigh: ({ highCents }: Insight) => fromCents(highCents),
    capturedSavingsLow: ({ capturedCents }: Insight) => fromCents(capturedCents),
    currentAnnualCost: ({ costCents }: Insight) => fromCents(costCents),
    nextChargeDate: ({ expense }: Insight) => expense?.nextDate ?? null,
    recurringStreamSnapshot: ({ expense }: Insight) =>
      expense ? { id: expense.streamId, frequency: expense.frequency, amount: -fromCents(expense.cents) } : null,
    async paymentAccount({ expense }: Insight, _: unknown, context: Context) {
      const account = await loadAccount(context, expense?.accountId);
      return account && { label: account.name, displayName: account.name, lastFour: account.mask };
    },
    actions: ({ id, type, content }: Insight) => [
      {
        id,
        order: 1,
        suggestedActionType: ACTIONS[type],
        productName: null,
        merchantPlaybook: { id, diySteps: content.steps },
      },
    ],
    // Nobody rates or carries out what fixed rules suggest.
    effort: () => null,
    score: () => null,
    productNameDisplay: () => null,
    executionMethod: () => null,
    canUseBrowserAutomation: () => false,
  },
} satisfies Resolvers;
