/*
 * Declares the navigation routes of the goals update, each pairing a lazily loaded screen with its
 * name, header options and, for some, a path. The step screens import the routes they push from
 * here, while the screens are named here only inside dynamic `import()` calls. That keeps static
 * import cycles out, so a screen should not be imported at the top.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

const TITLE = { title: 'Goals update' };
/**
 * Contains `TITLE` already, so a route spreads one of the two. `as const` keeps `navBarStyle` the
 * literal 'white' instead of widening it to string.
 */
const WHITE = { ...TITLE, backgroundColor: 'background.primary', navBarStyle: 'white' } as const;

export const GoalsAnnouncementScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./announcement/GoalsAnnouncementScreen').then((m) => m.GoalsAnnouncementScreen)),
  { routeName: 'GoalsAnnouncementScreen', path: 'goals/savings/announcement', ...WHITE },
);

export const GoalsStartMigrationScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./announcement/GoalsStartMigrationScreen').then((m) => m.GoalsStartMigrationScreen)),
  { routeName: 'GoalsStartMigrationScreen', path: 'goals/savings/start-migration', ...WHITE },
);

/**
 * Declares no path, unlike the two routes above, and its route name lacks the `Screen` ending that
 * the component has.
 */
export const GoalsAnnouncementContinueOnWebScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./announcement/GoalsAnnouncementContinueOnWebScreen').then((m) => m.GoalsAnnouncementContinueOnWebScreen),
  ),
  { routeName: 'GoalsAnnouncementContinueOnWeb', ...WHITE },
);

// The steps, in their order.

export const SavingsGoalsMigrateSaveUpIntroScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./saveUp/SavingsGoalsMigrateSaveUpIntroScreen').then((m) => m.SavingsGoalsMigrateSaveUpIntroScreen),
  ),
  { routeName: 'SavingsGoalsMigrateSaveUpIntroScreen', path: 'goals/savings/migrate/save-up-intro', ...WHITE },
);

/**
 * The list and account steps spread `TITLE` alone and so set no background or bar style; the
 * intros and the finish step take `WHITE`.
 */
export const SavingsGoalsMigrateSaveUpScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./saveUp/SavingsGoalsMigrateSaveUpScreen').then((m) => m.SavingsGoalsMigrateSaveUpScreen)),
  { routeName: 'SavingsGoalsMigrateSaveUpScreen', path: 'goals/savings/migrate/save-up', ...TITLE },
);

export const SavingsGoalsMigrateSaveUpBudgetScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./saveUp/SavingsGoalsMigrateSaveUpBudgetScreen').then((m) => m.SavingsGoalsMigrateSaveUpBudgetScreen),
  ),
  { routeName: 'SavingsGoalsMigrateSaveUpBudgetScreen', ...TITLE },
);

/**
 * Can be the first step as well as a later one: the migration hook opens it when the job made no
 * goals, and the save-up steps push it when there are debt accounts.
 */
export const SavingsGoalsMigratePayDownIntroScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./payDown/SavingsGoalsMigratePayDownIntroScreen').then((m) => m.SavingsGoalsMigratePayDownIntroScreen),
  ),
  { routeName: 'SavingsGoalsMigratePayDownIntroScreen', path: 'goals/savings/migrate/pay-down-intro', ...WHITE },
);

export const SavingsGoalsMigratePayDownAccountsScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./payDown/SavingsGoalsMigratePayDownAccountsScreen').then(
      (m) => m.SavingsGoalsMigratePayDownAccountsScreen,
    ),
  ),
  { routeName: 'SavingsGoalsMigratePayDownAccountsScreen', ...TITLE },
);

export const SavingsGoalsMigratePayDownAccountDetailsScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./payDown/SavingsGoalsMigratePayDownAccountDetailsScreen').then(
      (m) => m.SavingsGoalsMigratePayDownAccountDetailsScreen,
    ),
  ),
  {
    routeName: 'SavingsGoalsMigratePayDownAccountDetailsScreen',
    path: 'goals/savings/migrate/pay-down-account-details',
    ...TITLE,
  },
);

/**
 * The path carries the account's id as a parameter. `title` has to stay after the spread, because
 * the later key wins: the other way round the title would be 'Goals update' again.
 */
export const SavingsGoalsMigratePayDownEditAccountScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./payDown/SavingsGoalsMigratePayDownEditAccountScreen').then(
      (m) => m.SavingsGoalsMigratePayDownEditAccountScreen,
    ),
  ),
  {
    routeName: 'SavingsGoalsMigratePayDownEditAccountScreen',
    path: 'goals/savings/migrate/pay-down-edit-account/:accountId',
    ...TITLE,
    title: 'Edit account info',
  },
);

/**
 * Also follows the save-up steps directly when the household has no debt accounts.
 */
export const SavingsGoalsMigrateFinishScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./SavingsGoalsMigrateFinishScreen').then((m) => m.SavingsGoalsMigrateFinishScreen)),
  { routeName: 'SavingsGoalsMigrateFinishScreen', path: 'goals/savings/migrate/finish', ...WHITE },
);
