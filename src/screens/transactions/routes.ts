import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const TransactionDetailScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./detail/TransactionDetailScreen').then((m) => m.TransactionDetailScreen)),
  { routeName: 'TransactionDetailScreen', title: 'Transaction', backgroundColor: 'background.page' },
);

export const TransactionExplainScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./detail/TransactionExplainScreen').then((m) => m.TransactionExplainScreen)),
  { routeName: 'TransactionExplainScreen', title: 'Transaction Explanation', navBarStyle: 'white' },
);

export const AddTransactionScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/AddTransactionScreen').then((m) => m.AddTransactionScreen)),
  { routeName: 'AddTransactionScreen', title: 'Add Transaction', backgroundColor: 'background.page' },
);

export const SplitTransactionScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./split/SplitTransactionScreen').then((m) => m.SplitTransactionScreen)),
  { routeName: 'SplitTransactionScreen', title: 'Split Transaction', backgroundColor: 'background.page' },
);

export const AddTransactionSplitScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./split/AddTransactionSplitScreen').then((m) => m.AddTransactionSplitScreen)),
  { routeName: 'AddTransactionSplitScreen', backgroundColor: 'background.page' },
);

export const AttachmentDetailScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./attachments/AttachmentDetailScreen').then((m) => m.AttachmentDetailScreen)),
  { routeName: 'AttachmentDetailScreen', backgroundColor: 'trueBlack', navBarStyle: 'trueBlack' },
);

export const TransactionAttachmentDetailScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./attachments/TransactionAttachmentDetailScreen').then((m) => m.TransactionAttachmentDetailScreen),
  ),
  { routeName: 'TransactionAttachmentDetailScreen', backgroundColor: 'trueBlack', navBarStyle: 'trueBlack' },
);
