import * as forms from '@/components/forms/routes';
import * as shared from '@/components/routes';
import * as accountDetail from '@/screens/accountDetail/routes';
import * as accounts from '@/screens/accounts/routes';
import * as auth from '@/screens/auth/routes';
import * as categories from '@/screens/categories/routes';
import * as dashboard from '@/screens/dashboard/routes';
import * as investments from '@/screens/investments/routes';
import * as onboarding from '@/screens/onboarding/routes';
import * as shell from '@/screens/shell/routes';
import * as tags from '@/screens/tags/routes';
import * as review from '@/screens/transactions/review/routes';
import * as transactions from '@/screens/transactions/routes';

// Each of these files registers a feature's root duties or store listeners as it loads.
import '@/screens/auth/listeners';
import '@/screens/debug/developmentMenu';
import '@/screens/notifications/listeners';
import '@/screens/notifications/rootDuties';
import '@/screens/onboarding/rootDuties';
import '@/screens/savingsGoals/rootDuties';
import '@/screens/shell/rootDuties';

// A route registers itself when it is made. Many are opened only by name, and a release build drops every export
// that no code refers to, so each file of routes must be named here. The check of imports fails for one that isn't.
void [
  forms,
  shared,
  accountDetail,
  accounts,
  auth,
  categories,
  dashboard,
  investments,
  onboarding,
  shell,
  tags,
  review,
  transactions,
];
