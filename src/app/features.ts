import { components } from '@/components/feature';
import { accountDetail } from '@/screens/accountDetail/feature';
import { accounts } from '@/screens/accounts/feature';
import { appReview } from '@/screens/appReview/feature';
import { auth } from '@/screens/auth/feature';
import { businessEntities } from '@/screens/businessEntities/feature';
import { categories } from '@/screens/categories/feature';
import { dashboard } from '@/screens/dashboard/feature';
import { debug } from '@/screens/debug/feature';
import { household } from '@/screens/household/feature';
import { institutions } from '@/screens/institutions/feature';
import { investments } from '@/screens/investments/feature';
import { merchants } from '@/screens/merchants/feature';
import { notifications } from '@/screens/notifications/feature';
import { onboarding } from '@/screens/onboarding/feature';
import { savingsGoals } from '@/screens/savingsGoals/feature';
import { shell } from '@/screens/shell/feature';
import { tags } from '@/screens/tags/feature';
import { transactions } from '@/screens/transactions/feature';
import type { Feature } from './feature';

/** Lowest first. A feature imports only those before it, and opens the screens of any: the import rules read this list. */
export const features = [
  components,
  appReview,
  notifications,
  savingsGoals,
  household,
  businessEntities,
  institutions,
  tags,
  categories,
  merchants,
  accounts,
  transactions,
  investments,
  accountDetail,
  auth,
  onboarding,
  dashboard,
  shell,
  debug,
] as const satisfies readonly Feature[];
