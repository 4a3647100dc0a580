import { registerRootDuty } from '@/navigation/roots/rootDuties';
import { useSavingsGoalsFeatureStatus } from './useSavingsGoalsFeatureStatus';

// Asked at the start, so that no screen has to wait for the answer.
registerRootDuty('savingsGoalsStatus', useSavingsGoalsFeatureStatus);
