/*
 * Declares the routes of the transaction screens, each pairing a screen with its route name and
 * look. Screens are given to `lazyScreen` as functions that import them, so this module has no
 * static import of any screen. That lets screens and hooks import their routes from here without a
 * circular import, as the review card does for splitting and the review filters do for the filter
 * modal. The modules use named exports, so each `then` picks out the component.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader, transparentHeader } from '@/navigation/presets';

/**
 * `:transactionId` is a parameter of the path: "transactions/42" opens this screen with "42" as
 * its `transactionId`.
 */
export const TransactionDetailScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./detail/TransactionDetailScreen').then((m) => m.TransactionDetailScreen)),
  { routeName: 'TransactionDetailScreen', path: 'transactions/:transactionId', title: 'Transaction' },
);

export const TransactionExplainScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./detail/TransactionExplainScreen').then((m) => m.TransactionExplainScreen)),
  {
    routeName: 'TransactionExplainScreen',
    backgroundColor: 'background.primary',
    title: 'Transaction Explanation',
    navBarStyle: 'white',
  },
);

export const AddTransactionScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/AddTransactionScreen').then((m) => m.AddTransactionScreen)),
  { routeName: 'AddTransactionScreen', title: 'Add Transaction' },
);

/**
 * The review card opens this with `transactionId` and `onSubmitSuccess`, so a change to the
 * screen's parameters must be carried over there.
 */
export const SplitTransactionScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./split/SplitTransactionScreen').then((m) => m.SplitTransactionScreen)),
  { routeName: 'SplitTransactionScreen', title: 'Split Transaction' },
);

/**
 * Has neither title nor path, unlike the split screen above, so it isn't reached by a path
 * declared here.
 */
export const AddTransactionSplitScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./split/AddTransactionSplitScreen').then((m) => m.AddTransactionSplitScreen)),
  { routeName: 'AddTransactionSplitScreen' },
);

export const AttachmentDetailScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./attachments/AttachmentDetailScreen').then((m) => m.AttachmentDetailScreen)),
  { routeName: 'AttachmentDetailScreen', backgroundColor: 'trueBlack', navBarStyle: 'trueBlack' },
);

/**
 * Uses the same black background and bar as the other attachment screen, so the two look alike
 * around their content.
 */
export const TransactionAttachmentDetailScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./attachments/TransactionAttachmentDetailScreen').then((m) => m.TransactionAttachmentDetailScreen),
  ),
  { routeName: 'TransactionAttachmentDetailScreen', backgroundColor: 'trueBlack', navBarStyle: 'trueBlack' },
);

/**
 * The bare path is the list; with one more segment it is the detail route's.
 */
export const TransactionsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./TransactionsScreen').then((m) => m.TransactionsScreen)),
  { routeName: 'TransactionsScreen', path: 'transactions', title: 'Transactions' },
);

/**
 * Shares its title with the full list, so the route name is what tells them apart.
 */
export const FigureTransactionsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./figures/FigureTransactionsScreen').then((m) => m.FigureTransactionsScreen)),
  { routeName: 'FigureTransactionsScreen', title: 'Transactions' },
);

/**
 * The review filters open this with the current values, the defaults and their callbacks; applied
 * filters come back through `onChange`, not through the store directly.
 */
export const FilterTransactionsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./filters/FilterTransactionsScreen').then((m) => m.FilterTransactionsScreen)),
  { routeName: 'FilterTransactionsScreen', title: 'Filters', navBarStyle: 'white' },
);

/**
 * The route name has no "Screen" at its end, unlike the constant, so searching for one doesn't
 * find the other.
 */
export const DateRangeSelectorScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./filters/DateRangeSelectorScreen').then((m) => m.DateRangeSelectorScreen)),
  { routeName: 'DateRangeSelector', title: 'Date Range', navBarStyle: 'white' },
);

export const AmountFilterScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./filters/AmountFilterScreen').then((m) => m.AmountFilterScreen)),
  { routeName: 'AmountFilterScreen', title: 'Amounts', navBarStyle: 'white' },
);

export const BulkUpdateTransactionScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./bulk/BulkUpdateTransactionScreen').then((m) => m.BulkUpdateTransactionScreen)),
  { routeName: 'BulkUpdateTransactionScreen', navBarStyle: 'white' },
);

/**
 * The `hideHeader` preset is the whole of `options` here; an extra option would have to be spread
 * together with it, as the rapid review route does.
 */
export const BulkUpdateConfirmationModalScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./bulk/BulkUpdateConfirmationModalScreen').then((m) => m.BulkUpdateConfirmationModalScreen)),
  { routeName: 'BulkUpdateConfirmationModalScreen', options: hideHeader },
);

/**
 * Differs from the bulk update confirmation in its look only by the small modal size on iPad.
 */
export const BulkDeleteConfirmationModalScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./bulk/BulkDeleteConfirmationModalScreen').then((m) => m.BulkDeleteConfirmationModalScreen)),
  { routeName: 'BulkDeleteConfirmationModalScreen', options: hideHeader, ipadModalSize: 'small' },
);

/**
 * This chooser and the merchant one below share the transparent header, so a change to that preset
 * affects both.
 */
export const SelectCategoryScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./choosers/SelectCategoryScreen').then((m) => m.SelectCategoryScreen)),
  { routeName: 'SelectCategory', navBarStyle: 'white', options: transparentHeader },
);

export const SelectMerchantScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./choosers/SelectMerchantScreen').then((m) => m.SelectMerchantScreen)),
  { routeName: 'SelectMerchant', navBarStyle: 'white', options: transparentHeader },
);

/**
 * From here on the route names leave out "Screen" as well; the name string, not the constant, is
 * what the navigator is given.
 */
export const SpendFromGoalScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./goals/SpendFromGoalScreen').then((m) => m.SpendFromGoalScreen)),
  { routeName: 'SpendFromGoal', title: 'Spend from goal' },
);

export const SelectBulkSavingsGoalScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./goals/SelectBulkSavingsGoalScreen').then((m) => m.SelectBulkSavingsGoalScreen)),
  { routeName: 'SelectBulkSavingsGoal' },
);
