import { GOALS } from '@common/copy/earlierGoals';
import type { Maybe } from '@common/lib/guards';

export type GoalsTab = 'savings' | 'debt-paydown';

export const GOALS_TABS: { title: string; value: GoalsTab }[] = [
  { title: GOALS.SELECT_GOALS.ASSET_GOALS_TITLE, value: 'savings' },
  { title: GOALS.SELECT_GOALS.DEBT_GOALS_TITLE, value: 'debt-paydown' },
];

/** The tab that a link names; any other text means the first one. */
export const getValidTab = (name: Maybe<string>): GoalsTab =>
  GOALS_TABS.find(({ value }) => value === name)?.value ?? 'savings';
