import { about } from './about/feature.ts';
import { accounts } from './accounts/feature.ts';
import { advisors } from './advisors/feature.ts';
import { auth } from './auth/feature.ts';
import { beginnings } from './beginnings/feature.ts';
import { budget } from './budget/feature.ts';
import { businessEntities } from './businessEntities/feature.ts';
import { categories } from './categories/feature.ts';
import { dashboard } from './dashboard/feature.ts';
import { flags } from './flags/feature.ts';
import { answeredWrites } from './frame/answeredWrites.ts';
import type { Feature } from './frame/feature.ts';
import { jobQueue } from './frame/jobs.ts';
import { earlierGoals } from './earlierGoals/feature.ts';
import { goalsUpdate } from './goalsUpdate/feature.ts';
import { household } from './household/feature.ts';
import { images } from './images/feature.ts';
import { institutions } from './institutions/feature.ts';
import { investments } from './investments/feature.ts';
import { mailbox } from './mailbox/feature.ts';
import { merchants } from './merchants/feature.ts';
import { notifications } from './notifications/feature.ts';
import { onboarding } from './onboarding/feature.ts';
import { support } from './support/feature.ts';
import { appleCard } from './appleCard/feature.ts';
import { downloads } from './downloads/feature.ts';
import { imports } from './imports/feature.ts';
import { plaid } from './plaid/feature.ts';
import { linkedValues } from './linkedValues/feature.ts';
import { connections } from './connections/feature.ts';
import { coverage } from './coverage/feature.ts';
import { linking } from './linking/feature.ts';
import { refresh } from './refresh/feature.ts';
import { alerts } from './alerts/feature.ts';
import { history } from './history/feature.ts';
import { reports } from './reports/feature.ts';
import { creditReport } from './creditReport/feature.ts';
import { pictures } from './pictures/feature.ts';
import { debtPaydown } from './debtPaydown/feature.ts';
import { recurring } from './recurring/feature.ts';
import { rules } from './rules/feature.ts';
import { savingsGoals } from './savingsGoals/feature.ts';
import { tags } from './tags/feature.ts';
import { transactions } from './transactions/feature.ts';
import { receipts } from './receipts/feature.ts';
import { reviews } from './reviews/feature.ts';
import { insights } from './insights/feature.ts';
import { assistant } from './assistant/feature.ts';
import { recap } from './recap/feature.ts';
import { updates } from './updates/feature.ts';

/** Migrations, defaults and sample data run in this order, so a feature stands after those that it builds on. */
export const features: Feature[] = [
  // Stand-ins for outside services
  flags,
  images,
  pictures,
  mailbox,
  about,
  // Who people are
  household,
  auth,
  onboarding,
  notifications,
  businessEntities,
  jobQueue,
  answeredWrites,
  // What they keep
  institutions,
  accounts,
  investments,
  categories,
  merchants,
  tags,
  transactions,
  beginnings,
  refresh,
  linking,
  support,
  connections,
  linkedValues,
  downloads,
  imports,
  appleCard,
  plaid,
  earlierGoals,
  savingsGoals,
  goalsUpdate,
  creditReport,
  coverage,
  recurring,
  debtPaydown,
  rules,
  budget,
  reports,
  history,
  alerts,
  receipts,
  reviews,
  insights,
  assistant,
  recap,
  advisors,
  dashboard,
  updates,
];
