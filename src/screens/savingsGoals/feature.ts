import type { Feature } from '@/app/feature';
import { useSavingsGoalsFeatureStatus } from './useSavingsGoalsFeatureStatus';

export const savingsGoals = {
  // Asked at the start, so that no screen has to wait for the answer.
  rootDuties: [useSavingsGoalsFeatureStatus],
} satisfies Feature;
