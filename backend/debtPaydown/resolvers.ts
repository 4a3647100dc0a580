import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import type {
  MutationSaveDebtPaydownProjectionToBudgetArgs,
  MutationSetDebtPaydownBudgetAmountArgs,
  QueryDebtPaydownMonthlyBudgetAmountsArgs,
  QueryDebtPaydownPlanArgs,
  QueryTransactionEligibilityForDebtPaydownLinkingArgs,
} from '../generated/resolvers.ts';
import { selectSelected } from '../transactions/selection.ts';
import { IS_DEBT_PAYMENT } from '../transactions/paydownLinks.ts';
import { readBudget, saveProjection, setBudgetAmount } from './budget.ts';
import { listDebtAccounts, readPlan } from './plan.ts';
import { FORECAST_LIMIT_YEARS } from './simulation.ts';

/** How many of a selection can count as paid toward a debt. */
async function countEligible(
  context: Context,
  { allSelected, ...selection }: QueryTransactionEligibilityForDebtPaydownLinkingArgs,
) {
  const selected = selectSelected(context, { ...selection, isAllSelected: allSelected });
  const [total, eligible] = await Promise.all(
    [selected, selected.where(IS_DEBT_PAYMENT)].map((query) =>
      query.select(({ fn }) => fn.countAll<number>().as('count')).executeTakeFirstOrThrow(),
    ),
  );
  return { totalCount: total?.count, eligibleCount: eligible?.count };
}

export const resolvers = {
  Query: {
    debtAccounts: (_: unknown, _args: unknown, context: Context) => listDebtAccounts(context),
    debtPaydownPlan: (_: unknown, { input }: QueryDebtPaydownPlanArgs, context: Context) => readPlan(context, input),
    debtProjectionForecastLimit: () => FORECAST_LIMIT_YEARS,
    debtPaydownMonthlyBudgetAmounts: (_: unknown, months: QueryDebtPaydownMonthlyBudgetAmountsArgs, context: Context) =>
      readBudget(context, months),
    transactionEligibilityForDebtPaydownLinking: (
      _: unknown,
      args: QueryTransactionEligibilityForDebtPaydownLinkingArgs,
      context: Context,
    ) => countEligible(context, args),
  },

  Mutation: {
    async setDebtPaydownBudgetAmount(_: unknown, { input }: MutationSetDebtPaydownBudgetAmountArgs, context: Context) {
      await setBudgetAmount(context, input);
      return { success: true };
    },
    async saveDebtPaydownProjectionToBudget(
      _: unknown,
      { input }: MutationSaveDebtPaydownProjectionToBudgetArgs,
      context: Context,
    ) {
      await saveProjection(context, input);
      return { success: true };
    },
  },
} satisfies Resolvers;
