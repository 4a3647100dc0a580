import type { GraphQLResolveInfo } from 'graphql';
import { loadBusinessEntity } from '../businessEntities/businessEntities.ts';
import { loadCategory, loadCategoryGroup } from '../categories/categories.ts';
import { answerAlike } from '../frame/alikeRows.ts';
import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { related, shared } from '../frame/loaders.ts';
import type { OperationContext } from '../frame/mutations.ts';
import type { BudgetVariability, QueryReportsArgs } from '../generated/resolvers.ts';
import { loadMerchant } from '../merchants/merchants.ts';
import { recordsOf } from '../transactions/aggregates.ts';
import { readBusinessFinancials } from './businessFinancials.ts';
import { readReport, summarizeBusinesses, type ReportKey } from './reports.ts';
import { listSavedReports } from './savedReports.ts';

const VARIABILITY_NAMES: Record<BudgetVariability, string> = {
  fixed: 'Fixed',
  flexible: 'Flexible',
  non_monthly: 'Non-Monthly',
};

const readSharedReport = shared(readReport);

export const resolvers = {
  Query: {
    reports: async (root: unknown, args: QueryReportsArgs, context: OperationContext, info: GraphQLResolveInfo) =>
      answerAlike(await readSharedReport(root, args, context), context, info, ({ groupBy }) => recordsOf(groupBy)),
    reportConfigurations: (_: unknown, _args: unknown, context: Context) => listSavedReports(context),
    businessEntitySummaries: shared(summarizeBusinesses),
    businessEntityFinancials: shared(readBusinessFinancials),
  },

  ReportsGroupByData: {
    budgetVariability: ({ budgetVariability: id }: ReportKey) => id && { id, name: VARIABILITY_NAMES[id] },
    businessEntity: related('businessEntity', loadBusinessEntity),
    category: related('category', loadCategory),
    categoryGroup: related('categoryGroup', loadCategoryGroup),
    merchant: related('merchant', loadMerchant),
  },

  BusinessEntitySummary: { businessEntity: related('businessEntity', loadBusinessEntity) },
} satisfies Resolvers;
