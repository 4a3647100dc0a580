import { sortBy } from 'es-toolkit';
import { InsightStatusEnum, type Common_GetFinancialInsightQuery } from '@common/generated/graphql';

type Action = NonNullable<NonNullable<Common_GetFinancialInsightQuery['financialInsight']>['actions']>[number];

export interface DiyStep {
  title?: string | null;
  instruction?: string | null;
  url?: string | null;
  step_number?: number;
}

/** The steps of all actions in their order, numbered throughout. */
export const getDiyStepsFromActions = (
  actions: readonly Pick<Action, 'order' | 'merchantPlaybook'>[] | null | undefined,
) =>
  sortBy(actions ?? [], [({ order }) => order ?? 0])
    .flatMap(({ merchantPlaybook }) => (merchantPlaybook?.diySteps ?? []) as DiyStep[])
    .map((step, index) => ({ ...step, step_number: index + 1 }));

/** The status that the checked steps imply. */
export function deriveInsightStatusFromSteps(
  checked: ReadonlySet<number>,
  stepCount: number,
  currentStatus: InsightStatusEnum,
) {
  if (stepCount > 0 && checked.size === stepCount) return InsightStatusEnum.COMPLETED;
  if (currentStatus === InsightStatusEnum.COMPLETED) return InsightStatusEnum.REOPENED;
  return checked.size === 0 ? InsightStatusEnum.NEW : InsightStatusEnum.IN_PROGRESS;
}

/** Steps come from outside, so only a web address is a link. */
export const getStepLink = ({ url }: DiyStep) => (url && /^https?:\/\//i.test(url) ? url : undefined);
