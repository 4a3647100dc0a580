import { object, string } from 'yup';
import type { ManualInvestmentsAccountTrackingMethod } from '@common/generated/graphql';
import { DEFAULT_REQUIRED_MESSAGE } from '@common/rules/texts';

export interface ManualAccountFormValues {
  name: string;
  subtype?: string;
  /** Read only for an investment account. */
  investmentsTrackingMethod: ManualInvestmentsAccountTrackingMethod;
  /** The balance; for a debt, what is owed. */
  value: number | null;
  /** The first day on which the household had it. Absent where that is longer ago than it can say. */
  heldSince?: string;
}

export const addManualAccountFormSchema = object({ name: string().trim().required(DEFAULT_REQUIRED_MESSAGE) });
