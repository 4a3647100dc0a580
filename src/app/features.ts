import { components } from '@/components/feature';
import { accounts } from '@/screens/accounts/feature';
import { appReview } from '@/screens/appReview/feature';
import { auth } from '@/screens/auth/feature';
import { budget } from '@/screens/budget/feature';
import { businessEntities } from '@/screens/businessEntities/feature';
import { categories } from '@/screens/categories/feature';
import { dashboard } from '@/screens/dashboard/feature';
import { debug } from '@/screens/debug/feature';
import { imports } from '@/screens/imports/feature';
import { household } from '@/screens/household/feature';
import { institutions } from '@/screens/institutions/feature';
import { investments } from '@/screens/investments/feature';
import { merchants } from '@/screens/merchants/feature';
import { notifications } from '@/screens/notifications/feature';
import { onboarding } from '@/screens/onboarding/feature';
import { reports } from '@/screens/reports/feature';
import { savingsGoals } from '@/screens/savingsGoals/feature';
import { settings } from '@/screens/settings/feature';
import { shell } from '@/screens/shell/feature';
import { tags } from '@/screens/tags/feature';
import { transactions } from '@/screens/transactions/feature';
import { recurring } from '@/screens/recurring/feature';
import { rules } from '@/screens/rules/feature';
import { linkedValues } from '@/screens/linkedValues/feature';
import { support } from '@/screens/support/feature';
import { appleCard } from '@/screens/appleCard/feature';
import { linking } from '@/screens/linking/feature';
import { connections } from '@/screens/connections/feature';
import { debtPaydown } from '@/screens/debtPaydown/feature';
import { earlierGoals } from '@/screens/earlierGoals/feature';
import { goalsUpdate } from '@/screens/goalsUpdate/feature';
import { aiFeatures } from '@/screens/aiFeatures/feature';
import { assistant } from '@/screens/assistant/feature';
import { receipts } from '@/screens/receipts/feature';
import { reviews } from '@/screens/reviews/feature';
import { recap } from '@/screens/recap/feature';
import { advice } from '@/screens/advice/feature';
import { creditScore } from '@/screens/creditScore/feature';
import { homeScreenWidgets } from '@/screens/homeScreenWidgets/feature';
import type { FeatureList } from './feature';

/**
 * Lowest first. A feature imports only those before it, and opens the screens of any: the import rules read this list.
 * What earlier features need of a later one lies in its `shared` folder, which has a place of its own.
 */
export const features = [
  components,
  appReview,
  'savingsGoals/shared',
  'household/shared',
  aiFeatures,
  'businessEntities/shared',
  institutions,
  notifications,
  tags,
  'categories/shared',
  'merchants/shared',
  linkedValues,
  'accounts/shared',
  household,
  transactions,
  support,
  appleCard,
  imports,
  businessEntities,
  investments,
  linking,
  connections,
  accounts,
  recurring,
  debtPaydown,
  earlierGoals,
  reports,
  merchants,
  rules,
  budget,
  categories,
  savingsGoals,
  goalsUpdate,
  assistant,
  receipts,
  reviews,
  recap,
  advice,
  creditScore,
  homeScreenWidgets,
  auth,
  settings,
  onboarding,
  dashboard,
  shell,
  debug,
] as const satisfies FeatureList;
