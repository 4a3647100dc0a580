import { accounts } from './accounts/feature.ts';
import { auth } from './auth/feature.ts';
import { budget } from './budget/feature.ts';
import { businessEntities } from './businessEntities/feature.ts';
import { dashboard } from './dashboard/feature.ts';
import { flags } from './flags/feature.ts';
import type { Feature } from './frame/feature.ts';
import { goals } from './goals/feature.ts';
import { household } from './household/feature.ts';
import { images } from './images/feature.ts';
import { institutions } from './institutions/feature.ts';
import { investments } from './investments/feature.ts';
import { mailbox } from './mailbox/feature.ts';
import { notifications } from './notifications/feature.ts';
import { onboarding } from './onboarding/feature.ts';

/** Migrations, defaults and sample data run in this order, so a feature stands after those that it builds on. */
export const features: Feature[] = [
  // Stand-ins for outside services
  flags,
  images,
  mailbox,
  // Who people are
  household,
  auth,
  onboarding,
  notifications,
  businessEntities,
  // What they keep
  institutions,
  accounts,
  investments,
  goals,
  budget,
  dashboard,
];
