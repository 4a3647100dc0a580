/*
 * Shows the steps of budget setup in the catalogue, all on one mocked flexible budget. The plan,
 * the settings and the household preferences are answered by a shared set of mocks, so the stories
 * differ only in the route they render and its props.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import {
  BudgetSystem,
  BudgetVariability,
  CategoryGroupType,
  Common_GetHouseholdPreferencesDocument,
  Common_GetSharedConstantsDocument,
} from '@common/generated/graphql';
import { makePlan } from '@common/lib/budget/plan.fixtures';
import { mockAnswer } from '@common/mocks/answerDocument';
import { BUDGET_DATA_QUERY } from '../documents';
import {
  BudgetOnboardingExpensesRoute,
  BudgetOnboardingFlexIntroductionRoute,
  BudgetOnboardingIncomeRoute,
  BudgetOnboardingMethodChoiceRoute,
  BudgetOnboardingNonMonthlyExpensesRoute,
  BudgetOnboardingSuccessRoute,
  BudgetOnboardingVariabilitiesRoute,
} from '../routes';
import { GET_BUDGET_SETTINGS_QUERY } from '../settings/documents';
import { PLAN_ONBOARDING_STATE_QUERY } from './documents';

const { FIXED, NON_MONTHLY } = BudgetVariability;
/**
 * Used in both the settings and the preferences answers, so that the two cannot disagree about the
 * system.
 */
const budgetSystem = BudgetSystem.FIXED_AND_FLEX;

/**
 * Covers each kind of expense: 1500 fixed, 50 non-monthly and 900 planned for the flexible bucket
 * as a whole, against 4200 of income, which leaves 1750. The two food categories carry no planned
 * amount of their own, and Groceries has spending without a plan.
 */
const PLAN = makePlan(
  [
    { name: 'Income', type: CategoryGroupType.INCOME, categories: [{ name: 'Paychecks', planned: 4200 }] },
    {
      name: 'Home',
      categories: [
        { name: 'Rent', planned: 1500, variability: FIXED },
        { name: 'Repairs', planned: 50, variability: NON_MONTHLY },
      ],
    },
    { name: 'Food', categories: [{ name: 'Groceries', actual: 320 }, { name: 'Restaurants' }] },
  ],
  { flexible: 900 },
);

/**
 * The onboarding state says that there is no budget yet, while the plan query still returns
 * amounts to fill the lists.
 */
const mocks = [
  mockAnswer(BUDGET_DATA_QUERY, PLAN),
  mockAnswer(PLAN_ONBOARDING_STATE_QUERY, { budgetStatus: { hasBudget: false } }),
  mockAnswer(GET_BUDGET_SETTINGS_QUERY, { budgetSystem, flexExpenseRolloverPeriod: null }),
  mockAnswer(Common_GetHouseholdPreferencesDocument, { budgetSystem }),
  mockAnswer(Common_GetSharedConstantsDocument),
];

export default {
  component: BudgetOnboardingIncomeRoute,
  decorators: [withMocks(mocks)],
} satisfies Meta;

/**
 * Needs no render function, because the income route is the default component above.
 */
export const Income: StoryObj = {};
export const MethodChoice: StoryObj = { render: () => <BudgetOnboardingMethodChoiceRoute /> };
export const FlexIntroduction: StoryObj = { render: () => <BudgetOnboardingFlexIntroductionRoute /> };
export const Variabilities: StoryObj = { render: () => <BudgetOnboardingVariabilitiesRoute /> };
/**
 * The prop selects the fixed bucket; without it this route would show the step for all expenses.
 */
export const FixedExpenses: StoryObj = { render: () => <BudgetOnboardingExpensesRoute budgetVariability={FIXED} /> };
export const NonMonthlyExpenses: StoryObj = { render: () => <BudgetOnboardingNonMonthlyExpensesRoute /> };
export const Success: StoryObj = { render: () => <BudgetOnboardingSuccessRoute /> };
