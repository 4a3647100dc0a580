import type { NewAccountLogoFieldsFragment } from '@common/generated/graphql';
import type { Maybe } from '../guards';
import { formatCurrency } from '../money';

export type AllocationType = 'goal' | 'account';
export type AllocationListType = 'from' | 'to';

export interface GoalOption {
  type: 'goal';
  /** A select value, such as "goal:17". */
  value: string;
  displayName: string;
  label?: string;
  /** The money that the goal holds. */
  currentBalance: number;
  netContribution: number;
  targetAmount?: Maybe<number>;
  imageStorageProvider?: Maybe<string>;
  imageStorageProviderId?: Maybe<string>;
  isArchived: boolean;
}

export interface AccountOption {
  type: 'account';
  value: string;
  displayName: string;
  label?: string;
  account: NewAccountLogoFieldsFragment;
  /** What is still available for goals; below zero when too much is allocated. */
  currentBalance: number;
  /** How much of each goal's money lies in this account, by the goal's id. */
  balancesByGoal: Partial<Record<string, { amount: number }>>;
}

export type GoalAllocationOption = GoalOption | AccountOption;
export type GoalAllocationOptionGroup = { label: string; options: GoalAllocationOption[] };

export const makeSelectValue = (id: string, type: AllocationType) => `${type}:${id}`;

const getIdAndTypeFromValue = (value: string) => value.split(':') as [AllocationType, string];

export const getIdFromValue = (value: string) => getIdAndTypeFromValue(value)[1];

const getTypeFromValue = (value: Maybe<string>) => (value ? getIdAndTypeFromValue(value)[0] : null);

export const isGoalId = (value: Maybe<string>) => getTypeFromValue(value) === 'goal';

export const isAccountId = (value: Maybe<string>) => getTypeFromValue(value) === 'account';

/** The id of the chosen goal, if the choice is one. */
export const getGoalIdOf = (option: Maybe<GoalAllocationOption>) =>
  option?.type === 'goal' ? getIdFromValue(option.value) : null;

interface SubtitleContext {
  listType: AllocationListType;
  /** The goal that the money comes from. */
  fromGoalId?: Maybe<string>;
  /** In the field itself rather than in the list. */
  isSelected?: boolean;
}

/** The line under a goal or an account, such as "$120.00 left to save". */
export function getOptionSubtitle({
  option,
  listType,
  fromGoalId,
  isSelected,
}: SubtitleContext & { option: GoalAllocationOption }) {
  if (option.type === 'goal') {
    if (listType === 'from' || option.targetAmount == null) {
      return `${formatCurrency(option.netContribution)} total saved`;
    }
    return `${formatCurrency(option.targetAmount - option.netContribution)} left to save`;
  }

  const share = fromGoalId ? option.balancesByGoal[fromGoalId]?.amount : undefined;
  if (listType === 'to' && share !== undefined) {
    return `${formatCurrency(share)} available${isSelected ? ' to withdraw' : ''}`;
  }
  return `${formatCurrency(Math.max(option.currentBalance, 0))} available${isSelected ? ' to contribute' : ''}`;
}

/** Money moves between a goal and an account, so each side asks for what the other isn't. */
export function getPlaceholder(otherType: Maybe<AllocationType>, listType: AllocationListType) {
  if (listType === 'to' && otherType === 'goal') return 'Select account';
  if (listType === 'to' && otherType === 'account') return 'Select goal';
  return 'Select account or goal';
}

const isGroup = (entry: GoalAllocationOption | GoalAllocationOptionGroup): entry is GoalAllocationOptionGroup =>
  'options' in entry;

export const isSelectGroup = (
  list: readonly (GoalAllocationOption | GoalAllocationOptionGroup)[],
): list is GoalAllocationOptionGroup[] => list[0] !== undefined && isGroup(list[0]);

/** Copies with the subtitle of the given list as their `label`. */
export function withDynamicLabels<Entry extends GoalAllocationOption | GoalAllocationOptionGroup>(
  entries: readonly Entry[],
  context: Omit<SubtitleContext, 'isSelected'>,
): Entry[] {
  return entries.map((entry) =>
    isGroup(entry)
      ? { ...entry, options: withDynamicLabels(entry.options, context) }
      : { ...entry, label: getOptionSubtitle({ ...context, option: entry }) },
  );
}
