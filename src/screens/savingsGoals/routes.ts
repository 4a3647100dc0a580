/*
 * Declares the screens of savings goals, each as a route with a lazily loaded component. The
 * import inside lazyScreen runs when the loader is called, and the then picks the named export out
 * of the module. This also lets code under a screen, such as GoalEventRow, import its routes from
 * here without a static import cycle. Callers hand a route to push or showModal along with the
 * screen's props; segments with a colon in a path name such props.
 */
import { settings } from '@/lib/settings';
import { makeNavLeftButtonComponent } from '@/navigation/bars/NavLeftButton';
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { disableGestures, hideBackButton, hideHeader, transparentHeader } from '@/navigation/presets';

/**
 * The tab is optional, so both "goals" and "goals/" with a tab name lead here.
 */
export const GoalsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./saveUp/GoalsScreen').then((m) => m.GoalsScreen)),
  {
    routeName: 'GoalsScreen',
    path: 'goals/:activeTab?',
    title: 'Goals',
    // A function, because the left button needs the id of the very screen instance it sits on and
    // whether that one shows a back button.
    options: ({ componentId, backButton }) => ({
      topBar: { leftButtons: [makeNavLeftButtonComponent(componentId, { showBackButton: backButton })] },
    }),
  },
);

/** Their older address. */
export const GoalsScreenV2Route = createNavigationRoute(
  lazyScreen(() => import('./saveUp/GoalsScreen').then((m) => m.GoalsScreen)),
  { routeName: 'GoalsScreenV2', path: 'objectives', title: 'Goals' },
);

/**
 * Opens as a large modal on an iPad, with its own background and a white bar.
 */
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

/**
 * The add screens share the title "Add a goal", so the header reads the same from step to step.
 */
export const AddSavingsGoalSelectScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/AddSavingsGoalSelectScreen').then((m) => m.AddSavingsGoalSelectScreen)),
  { routeName: 'AddSavingsGoalSelect', title: 'Add a goal' },
);

/** The goal exists by now, so the only way back is to discard it. */
export const AddSavingsGoalTargetsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/AddSavingsGoalTargetsScreen').then((m) => m.AddSavingsGoalTargetsScreen)),
  { routeName: 'AddSavingsGoalTargets', title: 'Add a goal', options: { ...hideBackButton, ...disableGestures } },
);

/**
 * Sets no options, so unlike the targets step it doesn't turn off the back button or gestures.
 */
export const AddSavingsGoalContributionsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/AddSavingsGoalContributionsScreen').then((m) => m.AddSavingsGoalContributionsScreen)),
  { routeName: 'AddSavingsGoalContributions', title: 'Add a goal' },
);

export const AddSavingsGoalBudgetScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/AddSavingsGoalBudgetScreen').then((m) => m.AddSavingsGoalBudgetScreen)),
  { routeName: 'AddSavingsGoalBudget', title: 'Add a goal' },
);

export const AddSavingsGoalSuccessScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/AddSavingsGoalSuccessScreen').then((m) => m.AddSavingsGoalSuccessScreen)),
  { routeName: 'AddSavingsGoalSuccess', title: 'Add a goal' },
);

/**
 * Loaded from the shared components folder, not from the folder of one flow.
 */
export const EditGrowthRateScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./components/EditGrowthRateScreen').then((m) => m.EditGrowthRateScreen)),
  { routeName: 'EditGrowthRate', title: 'Edit growth rate', navBarStyle: 'secondary' },
);

export const EditGoalPrioritiesScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./priorities/EditGoalPriorities').then((m) => m.EditGoalPriorities)),
  { routeName: 'EditGoalPriorities', title: 'Edit priorities' },
);

/**
 * The pattern is as long as "goals/savings/allocation", "goals/savings/feedback" and
 * "goals/savings/reconciliation-history", which would fit it too with their last word as goalId.
 * The literal paths have to win for those screens to open by address. A new literal path of three
 * segments joins this overlap.
 */
export const GoalDetailsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./details/GoalDetailsScreen').then((m) => m.GoalDetailsScreen)),
  { routeName: 'GoalDetailsScreen', path: 'goals/savings/:goalId', options: transparentHeader },
);

/**
 * GoalEventRow passes goalId and eventId under the names used in the path. Its overrideAmount has
 * no place there, so an address alone doesn't carry the sum of a merged row.
 */
export const GoalEventDetailsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./events/GoalEventDetailsScreen').then((m) => m.GoalEventDetailsScreen)),
  { routeName: 'GoalEventDetails', path: 'goals/savings/:goalId/event/:eventId', title: 'Allocation details' },
);

/**
 * Has no header, so the screen itself must offer the way out.
 */
export const GoalEventDeleteConfirmationScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./events/GoalEventDeleteConfirmationScreen').then((m) => m.GoalEventDeleteConfirmationScreen),
  ),
  { routeName: 'GoalEventDeleteConfirmation', options: hideHeader, ipadModalSize: 'small' },
);

export const GoalAllocationScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./allocate/GoalAllocationScreen').then((m) => m.GoalAllocationScreen)),
  { routeName: 'GoalAllocation', path: 'goals/savings/allocation', title: 'Allocate funds' },
);

/**
 * Lies one segment below the allocation path, so it can't be mistaken for a goal's id.
 */
export const GoalAllocationSelectScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./allocate/GoalAllocationSelectScreen').then((m) => m.GoalAllocationSelectScreen)),
  { routeName: 'GoalAllocationSelect', path: 'goals/savings/allocation/select', title: 'Select Goal Allocation' },
);

export const EditGoalAccountsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./accounts/EditGoalAccountsScreen').then((m) => m.EditGoalAccountsScreen)),
  { routeName: 'EditGoalAccounts', title: 'Edit goal accounts' },
);

/**
 * Takes no path, as do the other confirmations here; they are opened from code with their props.
 */
export const TurnOffGoalAccountConfirmationScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./accounts/TurnOffGoalAccountConfirmationScreen').then((m) => m.TurnOffGoalAccountConfirmationScreen),
  ),
  { routeName: 'TurnOffGoalAccountConfirmation', title: 'Turn off account' },
);

export const LinkedGoalSelectScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./accounts/LinkedGoalSelectScreen').then((m) => m.LinkedGoalSelectScreen)),
  { routeName: 'LinkedGoalSelect', title: 'Linked goal' },
);

/**
 * Addressed by account and not by goal, unlike the details and settings paths.
 */
export const GoalReconciliationScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./spending/GoalReconciliationScreen').then((m) => m.GoalReconciliationScreen)),
  { routeName: 'GoalReconciliation', path: 'goals/savings/reconciliation/:accountId', title: 'Cover spending' },
);

export const ReconciliationHistoryScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./spending/ReconciliationHistoryScreen').then((m) => m.ReconciliationHistoryScreen)),
  { routeName: 'ReconciliationHistory', path: 'goals/savings/reconciliation-history', title: 'Reconciliation history' },
);

/**
 * The id is that of a single record, so it can't be swapped with the accountId of the
 * reconciliation path.
 */
export const ReconciliationDetailScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./spending/ReconciliationDetailScreen').then((m) => m.ReconciliationDetailScreen)),
  {
    routeName: 'ReconciliationDetail',
    path: 'goals/savings/reconciliation-detail/:recordId',
    title: 'Reconciliation details',
  },
);

export const DeleteReconciliationConfirmationScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./spending/DeleteReconciliationConfirmationScreen').then((m) => m.DeleteReconciliationConfirmationScreen),
  ),
  { routeName: 'DeleteReconciliationConfirmation', title: 'Delete reconciliation' },
);

/**
 * Renaming goalId here also means renaming the prop that callers pass.
 */
export const GoalSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./settings/GoalSettingsScreen').then((m) => m.GoalSettingsScreen)),
  { routeName: 'GoalSettings', path: 'goals/savings/:goalId/settings', title: 'Goal settings' },
);

export const ArchiveGoalConfirmationScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./settings/ArchiveGoalConfirmationScreen').then((m) => m.ArchiveGoalConfirmationScreen)),
  { routeName: 'ArchiveGoalConfirmation', title: 'Archive goal' },
);

/**
 * The title is chosen once, when this module loads, so the settings must be ready by then. A later
 * change of hasPhotoService wouldn't alter it.
 */
export const UnsplashImagePickerScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./photos/UnsplashImagePickerScreen').then((m) => m.UnsplashImagePickerScreen)),
  { routeName: 'UnsplashImagePickerScreen', title: settings.hasPhotoService ? 'Unsplash' : 'Pictures' },
);

/**
 * Gives no title here, unlike the budget step of adding a goal.
 */
export const EditGoalBudgetScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./budget/EditGoalBudgetScreen').then((m) => m.EditGoalBudgetScreen)),
  { routeName: 'EditGoalBudget' },
);

export const DebtPaydownAmountInputModalRoute = createNavigationRoute(
  lazyScreen(() => import('./budget/DebtPaydownAmountInputModal').then((m) => m.DebtPaydownAmountInputModal)),
  { routeName: 'DebtPaydownAmountInputModal' },
);

/**
 * Shares its title with GoalSettingsScreenRoute but loads another component, and its name and path
 * differ too.
 */
export const SavingsGoalsMigrateEditGoalScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./settings/EditNewGoalScreen').then((m) => m.EditNewGoalScreen)),
  {
    routeName: 'SavingsGoalsMigrateEditGoalScreen',
    path: 'goals/savings/migrate/edit-goal/:goalId',
    title: 'Goal settings',
  },
);

/**
 * Loads NewGoalBudgetScreen, not the EditGoalBudgetScreen used above, so a change to one budget
 * route leaves the other alone.
 */
export const SavingsGoalsMigrateBudgetGoalScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./budget/NewGoalBudgetScreen').then((m) => m.NewGoalBudgetScreen)),
  {
    routeName: 'SavingsGoalsMigrateBudgetGoalScreen',
    path: 'goals/savings/migrate/budget-goal/:goalId',
    title: 'Monthly contributions',
  },
);
