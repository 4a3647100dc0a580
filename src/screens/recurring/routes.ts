/*
 * Declares the routes of the recurring screens, each of which joins a screen that is loaded on
 * demand with its name and its looks. The dynamic imports keep the screens' modules from being
 * loaded along with this one, so other code can refer to a route without pulling in its screen.
 * Four routes also have a `path`; the others are known by their `routeName` alone.
 */
import { makeNavLeftButtonComponent } from '@/navigation/bars/NavLeftButton';
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideBackButton, hideHeader } from '@/navigation/presets';

/**
 * The loader has to give the component and not its module, hence the `then`. The same holds for
 * the routes below, so a screen's export can't be renamed without a change here.
 */
export const RecurringScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./home/RecurringScreen').then((m) => m.RecurringScreen)),
  {
    routeName: 'Recurring',
    path: 'recurring',
    title: 'Recurring',
    // A function, because the left button needs the `componentId` and the `backButton` value that
    // are passed in for the opened screen.
    options: ({ componentId, backButton }) => ({
      topBar: { leftButtons: [makeNavLeftButtonComponent(componentId, { showBackButton: backButton })] },
    }),
  },
);

export const RecurringDateModalRoute = createNavigationRoute(
  lazyScreen(() => import('./day/RecurringDateModal').then((m) => m.RecurringDateModal)),
  { routeName: 'RecurringDateModal', options: hideHeader },
);

export const PaymentStatusScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./day/PaymentStatusScreen').then((m) => m.PaymentStatusScreen)),
  { routeName: 'PaymentStatusScreen', title: 'Payment status' },
);

export const ChangeBillAmountScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./day/ChangeBillAmountScreen').then((m) => m.ChangeBillAmountScreen)),
  { routeName: 'ChangeBillAmountScreen', title: 'Change amount', ipadModalSize: 'small' },
);

export const FilterRecurringScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./filters/FilterRecurringScreen').then((m) => m.FilterRecurringScreen)),
  { routeName: 'FilterRecurringScreen', title: 'Filters', navBarStyle: 'white' },
);

/**
 * The preset is spread first, so the keys written after it win. The merge is shallow: `bottomTabs`
 * here would replace one from the preset as a whole.
 */
export const RecurringReviewScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./review/RecurringReviewScreen').then((m) => m.RecurringReviewScreen)),
  {
    routeName: 'RecurringReview',
    path: 'recurring/review',
    title: 'Review recurring items',
    backgroundColor: 'orange6',
    // A swipe to the right approves the card; it must not leave the screen.
    options: { ...hideHeader, popGesture: false, bottomTabs: { visible: false } },
  },
);

export const AddRecurringScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/AddRecurringScreen').then((m) => m.AddRecurringScreen)),
  {
    routeName: 'AddRecurringScreen',
    path: 'recurring/add',
    title: 'Add recurring',
    navBarStyle: 'white',
    options: hideBackButton,
  },
);

/**
 * The `path` is independent of the folder in the import, so the folder can be renamed without
 * changing the path.
 */
export const BillSyncScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./billSync/BillSyncScreen').then((m) => m.BillSyncScreen)),
  { routeName: 'BillSync', path: 'recurring/bill-sync', title: 'Bill sync' },
);

export const SelectDueDateScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./dueDate/SelectDueDateScreen').then((m) => m.SelectDueDateScreen)),
  { routeName: 'SelectDueDate', title: 'Payment due date', navBarStyle: 'white' },
);

export const EducationModalRoute = createNavigationRoute(
  lazyScreen(() => import('./education/EducationModal').then((m) => m.EducationModal)),
  { routeName: 'EducationModal', title: 'Good to know', options: hideHeader },
);
