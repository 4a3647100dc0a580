import { settings } from '@/lib/settings';
import { makeNavLeftButtonComponent } from '@/navigation/bars/NavLeftButton';
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { disableGestures, hideBackButton, hideHeader, transparentHeader } from '@/navigation/presets';

export const GoalsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./saveUp/GoalsScreen').then((m) => m.GoalsScreen)),
  {
    routeName: 'GoalsScreen',
    path: 'goals/:activeTab?',
    title: 'Goals',
    backgroundColor: 'background.page',
    options: ({ componentId, backButton }) => ({
      topBar: { leftButtons: [makeNavLeftButtonComponent(componentId, { showBackButton: backButton })] },
    }),
  },
);

/** Their older address. */
export const GoalsScreenV2Route = createNavigationRoute(
  lazyScreen(() => import('./saveUp/GoalsScreen').then((m) => m.GoalsScreen)),
  { routeName: 'GoalsScreenV2', path: 'objectives', title: 'Goals', backgroundColor: 'background.page' },
);

export const GoalsInAppFeedbackModalScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./saveUp/GoalsInAppFeedbackModalScreen').then((m) => m.GoalsInAppFeedbackModalScreen)),
  {
    routeName: 'GoalsInAppFeedbackModal',
    path: 'goals/savings/feedback',
    title: 'Feedback',
    backgroundColor: 'background.primary',
    navBarStyle: 'white',
    ipadModalSize: 'large',
  },
);

const ADD_GOAL = { title: 'Add a goal', backgroundColor: 'background.page' } as const;

export const AddSavingsGoalSelectScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/AddSavingsGoalSelectScreen').then((m) => m.AddSavingsGoalSelectScreen)),
  { ...ADD_GOAL, routeName: 'AddSavingsGoalSelect' },
);

/** The goal exists by now, so the only way back is to discard it. */
export const AddSavingsGoalTargetsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/AddSavingsGoalTargetsScreen').then((m) => m.AddSavingsGoalTargetsScreen)),
  { ...ADD_GOAL, routeName: 'AddSavingsGoalTargets', options: { ...hideBackButton, ...disableGestures } },
);

export const AddSavingsGoalContributionsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/AddSavingsGoalContributionsScreen').then((m) => m.AddSavingsGoalContributionsScreen)),
  { ...ADD_GOAL, routeName: 'AddSavingsGoalContributions' },
);

export const AddSavingsGoalBudgetScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/AddSavingsGoalBudgetScreen').then((m) => m.AddSavingsGoalBudgetScreen)),
  { ...ADD_GOAL, routeName: 'AddSavingsGoalBudget' },
);

export const AddSavingsGoalSuccessScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/AddSavingsGoalSuccessScreen').then((m) => m.AddSavingsGoalSuccessScreen)),
  { ...ADD_GOAL, routeName: 'AddSavingsGoalSuccess' },
);

export const EditGrowthRateScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./components/EditGrowthRateScreen').then((m) => m.EditGrowthRateScreen)),
  {
    routeName: 'EditGrowthRate',
    title: 'Edit growth rate',
    navBarStyle: 'secondary',
    backgroundColor: 'background.page',
  },
);

export const EditGoalPrioritiesScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./priorities/EditGoalPriorities').then((m) => m.EditGoalPriorities)),
  { routeName: 'EditGoalPriorities', title: 'Edit priorities', backgroundColor: 'background.page' },
);

export const GoalDetailsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./details/GoalDetailsScreen').then((m) => m.GoalDetailsScreen)),
  {
    routeName: 'GoalDetailsScreen',
    path: 'goals/savings/:goalId',
    backgroundColor: 'background.page',
    options: transparentHeader,
  },
);

export const GoalEventDetailsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./events/GoalEventDetailsScreen').then((m) => m.GoalEventDetailsScreen)),
  {
    routeName: 'GoalEventDetails',
    path: 'goals/savings/:goalId/event/:eventId',
    title: 'Allocation details',
    backgroundColor: 'background.page',
  },
);

export const GoalEventDeleteConfirmationScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./events/GoalEventDeleteConfirmationScreen').then((m) => m.GoalEventDeleteConfirmationScreen),
  ),
  { routeName: 'GoalEventDeleteConfirmation', options: hideHeader, ipadModalSize: 'small' },
);

export const GoalAllocationScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./allocate/GoalAllocationScreen').then((m) => m.GoalAllocationScreen)),
  {
    routeName: 'GoalAllocation',
    path: 'goals/savings/allocation',
    title: 'Allocate funds',
    backgroundColor: 'background.page',
  },
);

export const GoalAllocationSelectScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./allocate/GoalAllocationSelectScreen').then((m) => m.GoalAllocationSelectScreen)),
  {
    routeName: 'GoalAllocationSelect',
    path: 'goals/savings/allocation/select',
    title: 'Select Goal Allocation',
    backgroundColor: 'background.page',
  },
);

export const EditGoalAccountsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./accounts/EditGoalAccountsScreen').then((m) => m.EditGoalAccountsScreen)),
  {
    routeName: 'EditGoalAccounts',
    title: 'Edit goal accounts',
    backgroundColor: 'background.page',
  },
);

export const TurnOffGoalAccountConfirmationScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./accounts/TurnOffGoalAccountConfirmationScreen').then((m) => m.TurnOffGoalAccountConfirmationScreen),
  ),
  {
    routeName: 'TurnOffGoalAccountConfirmation',
    title: 'Stop using this account for goals?',
    backgroundColor: 'background.page',
  },
);

export const LinkedGoalSelectScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./accounts/LinkedGoalSelectScreen').then((m) => m.LinkedGoalSelectScreen)),
  { routeName: 'LinkedGoalSelect', title: 'Linked goal', backgroundColor: 'background.page' },
);

export const GoalReconciliationScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./spending/GoalReconciliationScreen').then((m) => m.GoalReconciliationScreen)),
  {
    routeName: 'GoalReconciliation',
    path: 'goals/savings/reconciliation/:accountId',
    title: 'Cover spending',
    backgroundColor: 'background.page',
  },
);

export const ReconciliationHistoryScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./spending/ReconciliationHistoryScreen').then((m) => m.ReconciliationHistoryScreen)),
  {
    routeName: 'ReconciliationHistory',
    path: 'goals/savings/reconciliation-history',
    title: 'Reconciliation history',
    backgroundColor: 'background.page',
  },
);

export const ReconciliationDetailScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./spending/ReconciliationDetailScreen').then((m) => m.ReconciliationDetailScreen)),
  {
    routeName: 'ReconciliationDetail',
    path: 'goals/savings/reconciliation-detail/:recordId',
    title: 'Reconciliation details',
    backgroundColor: 'background.page',
  },
);

export const DeleteReconciliationConfirmationScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./spending/DeleteReconciliationConfirmationScreen').then((m) => m.DeleteReconciliationConfirmationScreen),
  ),
  { routeName: 'DeleteReconciliationConfirmation', title: 'Delete reconciliation', backgroundColor: 'background.page' },
);

export const GoalSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./settings/GoalSettingsScreen').then((m) => m.GoalSettingsScreen)),
  {
    routeName: 'GoalSettings',
    path: 'goals/savings/:goalId/settings',
    title: 'Goal settings',
    backgroundColor: 'background.page',
  },
);

export const ArchiveGoalConfirmationScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./settings/ArchiveGoalConfirmationScreen').then((m) => m.ArchiveGoalConfirmationScreen)),
  {
    routeName: 'ArchiveGoalConfirmation',
    title: 'Archive goal',
    backgroundColor: 'background.page',
  },
);

export const UnsplashImagePickerScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./photos/UnsplashImagePickerScreen').then((m) => m.UnsplashImagePickerScreen)),
  {
    routeName: 'UnsplashImagePickerScreen',
    title: settings.hasPhotoService ? 'Unsplash' : 'Pictures',
    backgroundColor: 'background.page',
  },
);

export const EditGoalBudgetScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./budget/EditGoalBudgetScreen').then((m) => m.EditGoalBudgetScreen)),
  { routeName: 'EditGoalBudget', backgroundColor: 'background.page' },
);

export const DebtPaydownAmountInputModalRoute = createNavigationRoute(
  lazyScreen(() => import('./budget/DebtPaydownAmountInputModal').then((m) => m.DebtPaydownAmountInputModal)),
  { routeName: 'DebtPaydownAmountInputModal', backgroundColor: 'background.page' },
);

export const SavingsGoalsMigrateEditGoalScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./settings/EditNewGoalScreen').then((m) => m.EditNewGoalScreen)),
  {
    routeName: 'SavingsGoalsMigrateEditGoalScreen',
    path: 'goals/savings/migrate/edit-goal/:goalId',
    title: 'Goal settings',
    backgroundColor: 'background.page',
  },
);

export const SavingsGoalsMigrateBudgetGoalScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./budget/NewGoalBudgetScreen').then((m) => m.NewGoalBudgetScreen)),
  {
    routeName: 'SavingsGoalsMigrateBudgetGoalScreen',
    path: 'goals/savings/migrate/budget-goal/:goalId',
    title: 'Monthly contributions',
    backgroundColor: 'background.page',
  },
);
