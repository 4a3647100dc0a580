import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideBackButton, hideHeader } from '@/navigation/presets';

/** In the bar alone: the browser's title and history name the screen below instead. */
const titleUntilKnown = { topBar: { title: { text: 'Loading...' } } };

export const CategoriesTourScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./categoryList/CategoriesTourScreen').then((m) => m.CategoriesTourScreen)),
  { routeName: 'CategoriesTourScreen', navBarStyle: 'white', options: hideBackButton },
);

export const CategoriesListScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./categoryList/CategoriesListScreen').then((m) => m.CategoriesListScreen)),
  {
    routeName: 'CategoriesListScreen',
    path: 'settings/categories',
    title: 'Categories',
    backgroundColor: 'background.page',
  },
);

export const CategoryDetailContainerRoute = createNavigationRoute(
  lazyScreen(() => import('./categoryDetail/CategoryDetailContainer').then((m) => m.CategoryDetailContainer)),
  {
    routeName: 'CategoryDetailContainer',
    path: 'categories/:categoryId',
    backgroundColor: 'background.page',
    options: titleUntilKnown,
  },
);

export const CategoryGroupDetailContainerRoute = createNavigationRoute(
  lazyScreen(() => import('./categoryDetail/CategoryGroupDetailContainer').then((m) => m.CategoryGroupDetailContainer)),
  {
    routeName: 'CategoryGroupDetailContainer',
    path: 'category-groups/:categoryGroupId',
    backgroundColor: 'background.page',
    options: titleUntilKnown,
  },
);

export const CategoryGroupOrderScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./categoryList/CategoryGroupOrderScreen').then((m) => m.CategoryGroupOrderScreen)),
  { routeName: 'CategoryGroupOrderScreen', backgroundColor: 'background.page' },
);

export const AddEditCategoryScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./categoryEditor/AddEditCategoryScreen').then((m) => m.AddEditCategoryScreen)),
  { routeName: 'AddEditCategoryScreen', backgroundColor: 'background.page' },
);

export const AddEditCategoryGroupScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./categoryEditor/AddEditCategoryGroupScreen').then((m) => m.AddEditCategoryGroupScreen)),
  { routeName: 'AddEditCategoryGroupScreen', backgroundColor: 'background.page' },
);

export const CategoryDeleteModalScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./categoryEditor/CategoryDeleteModalScreen').then((m) => m.CategoryDeleteModalScreen)),
  { routeName: 'CategoryDeleteModalScreen', options: hideHeader, ipadModalSize: 'small' },
);

export const CategoryGroupDeleteModalScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./categoryEditor/CategoryGroupDeleteModalScreen').then((m) => m.CategoryGroupDeleteModalScreen),
  ),
  { routeName: 'CategoryGroupDeleteModalScreen', options: hideHeader, ipadModalSize: 'small' },
);

export const BudgetSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./settings/BudgetSettingsScreen').then((m) => m.BudgetSettingsScreen)),
  { routeName: 'BudgetSettings', title: 'Budget Settings', backgroundColor: 'background.page' },
);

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
  { routeName: 'BudgetAmountInputModal', backgroundColor: 'background.page' },
);

export const MoveMoneyScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./moveMoney/MoveMoneyScreen').then((m) => m.MoveMoneyScreen)),
  { routeName: 'MoveMoney', options: hideHeader, ipadModalSize: 'small' },
);

const SETUP_STEP = {
  title: 'Budget Setup',
  backgroundColor: 'background.page',
  options: { bottomTabs: { visible: false } },
} as const;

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

export const BudgetOnboardingFlexIntroductionModalRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./setup/BudgetOnboardingFlexIntroduction').then((m) => m.BudgetOnboardingFlexIntroductionModal),
  ),
  {
    routeName: 'BudgetOnboardingFlexIntroductionModal',
    title: 'How Flex Budgeting Works',
    backgroundColor: 'background.page',
  },
);

export const BudgetOnboardingVariabilitiesRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/BudgetOnboardingVariabilities').then((m) => m.BudgetOnboardingVariabilities)),
  { ...SETUP_STEP, routeName: 'BudgetOnboardingVariabilities' },
);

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
  { routeName: 'BudgetOnboardingNonMonthlySettingsModal', backgroundColor: 'background.page' },
);

export const BudgetOnboardingSuccessRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/BudgetOnboardingSuccess').then((m) => m.BudgetOnboardingSuccess)),
  { ...SETUP_STEP, routeName: 'BudgetOnboardingSuccess' },
);

export const BudgetOnboardingSummaryModalRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/BudgetOnboardingSummaryModal').then((m) => m.BudgetOnboardingSummaryModal)),
  { routeName: 'BudgetOnboardingSummaryModal', title: 'Left to budget or save', ipadModalSize: 'small' },
);

export const BudgetScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./list/BudgetScreen').then((m) => m.BudgetScreen)),
  { routeName: 'Budget', path: 'budget', title: 'Budget', backgroundColor: 'background.page' },
);
