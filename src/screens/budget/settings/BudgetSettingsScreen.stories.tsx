/*
 * Shows the budget settings screen in the catalogue, once for each budget system, with its queries
 * answered by mocks inside a modal context.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { BudgetSystem, type Mobile_GetBudgetSettingsQuery } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { BudgetSettingsScreenRoute } from '../routes';
import { PLAN_ONBOARDING_STATE_QUERY } from '../setup/documents';
import { GET_BUDGET_SETTINGS_QUERY } from './documents';

/**
 * Takes a partial answer, so that a story names just the settings it depends on.
 */
const mockSettings = (settings: Partial<Mobile_GetBudgetSettingsQuery>) =>
  withMocks([mockAnswer(GET_BUDGET_SETTINGS_QUERY, settings), mockAnswer(PLAN_ONBOARDING_STATE_QUERY)]);

export default { component: BudgetSettingsScreenRoute, decorators: [withModalContext] } satisfies Meta;

export const CategoryBudget: StoryObj = {
  decorators: [mockSettings({ budgetSystem: BudgetSystem.GROUPS_AND_CATEGORIES, flexExpenseRolloverPeriod: null })],
};
/**
 * With a period present the rollover switch opens on, and the month and the balance of 120 are
 * filled in below it.
 */
export const FlexBudgetThatRollsOver: StoryObj = {
  decorators: [
    mockSettings({
      budgetSystem: BudgetSystem.FIXED_AND_FLEX,
      flexExpenseRolloverPeriod: { id: '1', startMonth: '2025-11-01', startingBalance: 120 },
    }),
  ],
};
