/**
 * Names the walkthrough's steps, orders them for each budgeting system and turns a step's place
 * into progress. The object and the type share one name, so a step can be written as a value and
 * as a type.
 */
export const BudgetOnboardingStep = {
  Income: 'Income',
  MethodChoice: 'MethodChoice',
  FlexIntroduction: 'FlexIntroduction',
  Variabilities: 'Variabilities',
  Expenses: 'Expenses',
  FixedExpenses: 'FixedExpenses',
  NonMonthlyExpenses: 'NonMonthlyExpenses',
  FlexibleExpenses: 'FlexibleExpenses',
  Success: 'Success',
} as const;
export type BudgetOnboardingStep = (typeof BudgetOnboardingStep)[keyof typeof BudgetOnboardingStep];

const { Income, MethodChoice, FlexIntroduction, Variabilities, Expenses, Success } = BudgetOnboardingStep;
const { FixedExpenses, NonMonthlyExpenses, FlexibleExpenses } = BudgetOnboardingStep;

/**
 * The order and length of these lists set the progress, so adding a step shifts the fractions of
 * the others.
 */
const CATEGORY_STEPS: readonly BudgetOnboardingStep[] = [Income, MethodChoice, Expenses, Success];
const FLEX_STEPS: readonly BudgetOnboardingStep[] = [
  Income,
  MethodChoice,
  FlexIntroduction,
  Variabilities,
  FixedExpenses,
  NonMonthlyExpenses,
  FlexibleExpenses,
  Success,
];

/** How far a step has come on the way of the household's budgeting system, from 0 to 1. */
export function getProgress(step: BudgetOnboardingStep, isFlex: boolean) {
  const steps = isFlex ? FLEX_STEPS : CATEGORY_STEPS;
  // Adding one makes the first step count as progress and the last reach 1. A step outside the
  // list has index -1, which gives 0.
  return (steps.indexOf(step) + 1) / steps.length;
}
