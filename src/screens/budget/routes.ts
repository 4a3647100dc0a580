/*
 * Declares the navigation routes of the budget area: the budget list, its settings and modals, and
 * the steps of the setup flow. Each route pairs a lazily imported screen with its route name and
 * presentation options, and other modules push or show the route object instead of the screen
 * itself. The imports sit inside functions, so loading these declarations does not load the
 * screens. That also matters for import order, since screens such as BudgetChangesInfoModal import
 * their targets from here, and static imports would close a cycle.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader } from '@/navigation/presets';

export const BudgetSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./settings/BudgetSettingsScreen').then((m) => m.BudgetSettingsScreen)),
  { routeName: 'BudgetSettings', title: 'Budget Settings' },
);

/**
 * The navigation header is hidden because the screen draws its own title and close button through
 * SlideOverModal.
 */
export const BudgetChangesInfoModalRoute = createNavigationRoute(
  lazyScreen(() => import('./settings/BudgetChangesInfoModal').then((m) => m.BudgetChangesInfoModal)),
  { routeName: 'BudgetChangesInfoModal', options: hideHeader, ipadModalSize: 'small' },
);

export const ResetRolloverScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./settings/ResetRolloverScreen').then((m) => m.ResetRolloverScreen)),
  { routeName: 'ResetRolloverScreen', options: hideHeader, ipadModalSize: 'small' },
);

export const BudgetAmountInputModalRoute = createNavigationRoute(
  lazyScreen(() => import('./amountModal/BudgetAmountInputModal').then((m) => m.BudgetAmountInputModal)),
  { routeName: 'BudgetAmountInputModal' },
);

export const MoveMoneyScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./moveMoney/MoveMoneyScreen').then((m) => m.MoveMoneyScreen)),
  { routeName: 'MoveMoney', options: hideHeader, ipadModalSize: 'small' },
);

/**
 * Shared by the full-screen setup steps and spread first, so that each route adds its own name.
 * The spread is shallow: a step that gave its own options would replace this whole object and lose
 * the hidden bottom tabs.
 */
const SETUP_STEP = {
  title: 'Budget Setup',
  options: { bottomTabs: { visible: false } },
} as const;

/**
 * The setup step with a path, so a link can open the flow here, in which case no isExistingUser
 * prop comes from an earlier step.
 */
export const BudgetOnboardingIncomeRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/BudgetOnboardingIncome').then((m) => m.BudgetOnboardingIncome)),
  { ...SETUP_STEP, routeName: 'BudgetOnboardingIncome', path: 'budget/onboarding' },
);

export const BudgetOnboardingMethodChoiceRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/BudgetOnboardingMethodChoice').then((m) => m.BudgetOnboardingMethodChoice)),
  { ...SETUP_STEP, routeName: 'BudgetOnboardingMethodChoice' },
);

export const BudgetOnboardingFlexIntroductionRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/BudgetOnboardingFlexIntroduction').then((m) => m.BudgetOnboardingFlexIntroduction)),
  { ...SETUP_STEP, routeName: 'BudgetOnboardingFlexIntroduction' },
);

/**
 * Comes from the same module as the step above but stands outside the flow, so it takes its own
 * title and leaves out SETUP_STEP.
 */
export const BudgetOnboardingFlexIntroductionModalRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./setup/BudgetOnboardingFlexIntroduction').then((m) => m.BudgetOnboardingFlexIntroductionModal),
  ),
  { routeName: 'BudgetOnboardingFlexIntroductionModal', title: 'How Flex Budgeting Works' },
);

export const BudgetOnboardingVariabilitiesRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/BudgetOnboardingVariabilities').then((m) => m.BudgetOnboardingVariabilities)),
  { ...SETUP_STEP, routeName: 'BudgetOnboardingVariabilities' },
);

/**
 * One route serves several steps: budgetVariability picks the fixed or the flexible bucket, and
 * without it the screen lists all expenses.
 */
export const BudgetOnboardingExpensesRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/BudgetOnboardingExpenses').then((m) => m.BudgetOnboardingExpenses)),
  { ...SETUP_STEP, routeName: 'BudgetOnboardingExpenses' },
);

export const BudgetOnboardingNonMonthlyExpensesRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./setup/BudgetOnboardingNonMonthlyExpenses').then((m) => m.BudgetOnboardingNonMonthlyExpenses),
  ),
  { ...SETUP_STEP, routeName: 'BudgetOnboardingNonMonthlyExpenses' },
);

export const BudgetOnboardingNonMonthlySettingsModalRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./setup/BudgetOnboardingNonMonthlySettingsModal').then((m) => m.BudgetOnboardingNonMonthlySettingsModal),
  ),
  { routeName: 'BudgetOnboardingNonMonthlySettingsModal' },
);

export const BudgetOnboardingSuccessRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/BudgetOnboardingSuccess').then((m) => m.BudgetOnboardingSuccess)),
  { ...SETUP_STEP, routeName: 'BudgetOnboardingSuccess' },
);

/**
 * Opened from the expenses step, which passes its computed summary as the props.
 */
export const BudgetOnboardingSummaryModalRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/BudgetOnboardingSummaryModal').then((m) => m.BudgetOnboardingSummaryModal)),
  { routeName: 'BudgetOnboardingSummaryModal', title: 'Left to budget or save', ipadModalSize: 'small' },
);

export const BudgetScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./list/BudgetScreen').then((m) => m.BudgetScreen)),
  { routeName: 'Budget', path: 'budget', title: 'Budget' },
);
