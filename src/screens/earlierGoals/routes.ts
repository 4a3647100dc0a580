/*
 * Declares the routes of the goal screens and of the set-up that leads through them. Each screen
 * is fetched by an import() inside a function, so loading these routes doesn't load the screens.
 * Several screens import routes from here to push the next one, and static imports in this
 * direction would close a cycle. Data a screen needs, such as a goalId, is handed over at the
 * push.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader } from '@/navigation/presets';

/**
 * The only route here with a path. Its :goalId segment names the goal to show.
 */
export const GoalDetailScreenV2Route = createNavigationRoute(
  lazyScreen(() => import('./details/GoalDetailScreenV2').then((m) => m.GoalDetailScreenV2)),
  { routeName: 'GoalDetailScreenV2', path: 'objectives/:goalId', title: 'Goal' },
);

export const GoalTransactionsModalScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./details/GoalTransactionsModalScreen').then((m) => m.GoalTransactionsModalScreen)),
  { routeName: 'GoalTransactionsModalScreen', title: 'Contributions' },
);

export const SelectGoalsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/SelectGoalsScreen').then((m) => m.SelectGoalsScreen)),
  { routeName: 'SelectGoalsScreen', title: 'Add a goal' },
);

/**
 * RankGoalsScreen pushes it with the goalId of the row that was pressed.
 */
export const CustomizeGoalScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./edit/CustomizeGoalScreen').then((m) => m.CustomizeGoalScreen)),
  { routeName: 'CustomizeGoalScreen', title: 'Customize goal' },
);

export const GoalsAllocateBalanceScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./allocate/GoalsAllocateBalanceScreen').then((m) => m.GoalsAllocateBalanceScreen)),
  { routeName: 'GoalsAllocateBalanceScreen', title: 'New money' },
);

// The set-up, in its order.

export const RankGoalsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/RankGoalsScreen').then((m) => m.RankGoalsScreen)),
  { routeName: 'RankGoalsScreen', title: 'Priorities' },
);

export const GoalsTargetAmountsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/GoalsTargetAmountsScreen').then((m) => m.GoalsTargetAmountsScreen)),
  { routeName: 'GoalsTargetAmountsScreen', title: 'Targets' },
);

export const GoalsMapAccountsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/GoalsMapAccountsScreen').then((m) => m.GoalsMapAccountsScreen)),
  { routeName: 'GoalsMapAccountsScreen', title: 'Accounts' },
);

/**
 * A side step from GoalsMapAccountsScreen, pushed with a goalId. That screen's own Next button
 * goes straight on to the monthly budgets.
 */
export const GoalSelectAccountsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/GoalSelectAccountsScreen').then((m) => m.GoalSelectAccountsScreen)),
  { routeName: 'GoalSelectAccountsScreen', title: 'Assign your accounts' },
);

export const GoalsMonthlyBudgetsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/GoalsMonthlyBudgetsScreen').then((m) => m.GoalsMonthlyBudgetsScreen)),
  { routeName: 'GoalsMonthlyBudgetsScreen', title: 'Monthly budget' },
);

/**
 * The monthly budgets lead here only if a goal has the Retirement objective. Otherwise they go
 * directly to GoalLoadingScreen.
 */
export const GoalsPreTaxBudgetsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/GoalsPreTaxBudgetsScreen').then((m) => m.GoalsPreTaxBudgetsScreen)),
  { routeName: 'GoalsPreTaxBudgetsScreen', title: 'Budget before taxes' },
);

/**
 * Both budget screens can end here. The header is hidden by the preset, and the screen dismisses
 * the modal itself once its steps have run.
 */
export const GoalLoadingScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./setup/GoalLoadingScreen').then((m) => m.GoalLoadingScreen)),
  {
    routeName: 'GoalLoadingScreen',
    title: 'Setting up your goals',
    options: hideHeader,
    backgroundColor: 'background.primary',
  },
);
