import { InsightStatusEnum } from '@common/generated/graphql';
import { mockFinancialInsightType } from '@common/mocks/factories';
import type { FinancialInsight } from './insights';

/** An insight as the list holds it. Name what matters. */
export const makeInsight = (overrides: Partial<FinancialInsight> = {}) =>
  mockFinancialInsightType({
    merchantLogoUrl: null,
    relatedMerchants: [],
    capturedSavingsLow: null,
    status: InsightStatusEnum.NEW,
    ...overrides,
  }) as FinancialInsight;
