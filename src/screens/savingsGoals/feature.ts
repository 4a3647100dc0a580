import type { Feature } from '@/app/feature';
import * as routes from './routes';
import { useSavingsGoalsFeatureStatus } from './shared/useSavingsGoalsFeatureStatus';

export const savingsGoals = {
  routes,
  // Asked at the start, so that no screen has to wait for the answer.
  rootDuties: [useSavingsGoalsFeatureStatus],
} satisfies Feature;
