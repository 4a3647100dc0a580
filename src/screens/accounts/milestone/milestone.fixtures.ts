/*
 * Supplies the Storybook control for the milestone kinds and one sample record, whose amounts are
 * numeric text, for stories and tests.
 */
import type { MilestoneType } from './milestoneContent';

export const MILESTONE_TYPE_CONTROL = {
  control: 'select',
  options: ['dollar', 'percentage', 'zero_crossing'],
} as const;

export const sampleEventData = (type: MilestoneType) => ({
  milestone_id: 1,
  type,
  threshold: '100000',
  net_worth: '104250',
  months_on_quorvan: 18,
  growth_pct: '32',
  growth_since_last_year: '21500',
  avg_monthly_growth: '1850',
  txn_count: 1240,
  added_this_year_vs_prev: true,
});
