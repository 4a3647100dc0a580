import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader } from '@/navigation/presets';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';

export const SavingsCalculatorModal = createNavigationRoute(
  lazyScreen(() => import('./calculator/SavingsCalculatorScreen').then((m) => m.SavingsCalculatorScreen)),
  { routeName: 'SavingsCalculatorModal', path: 'goals/debt-paydown/savings-calculator', title: 'Savings Calculator' },
);

export const EditPayDownAccountsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./accounts/EditPayDownAccountsScreen').then((m) => m.EditPayDownAccountsScreen)),
  {
    routeName: 'EditPayDownAccounts',
    title: SAVINGS_GOALS.EDIT_PAY_DOWN_ACCOUNTS_MODAL.TITLE,
    backgroundColor: 'background.secondary',
    navBarStyle: 'secondary',
  },
);

export const DebtPaydownSaveProjectionConfirmationModalRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./apply/DebtPaydownSaveProjectionConfirmationModal').then(
      (m) => m.DebtPaydownSaveProjectionConfirmationModal,
    ),
  ),
  { routeName: 'DebtPaydownSaveProjectionConfirmationModal', options: hideHeader },
);

export const DebtPaydownPieChartModal = createNavigationRoute(
  lazyScreen(() => import('./charts/DebtPaydownPieChartScreen').then((m) => m.DebtPaydownPieChartScreen)),
  { routeName: 'DebtPaydownPieChartModal' },
);
