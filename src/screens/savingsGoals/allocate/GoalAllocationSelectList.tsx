/*
 * Shows options as a radio group and marks the one whose value equals the selected value. It holds
 * no state: a press hands the whole option to the parent.
 */
import { View } from 'react-native';
import { SelectableListItem } from '@/components/kit/lists/SelectableListItem';
import type { Maybe } from '@common/lib/guards';
import {
  getOptionSubtitle,
  type AllocationListType,
  type GoalAllocationOption,
} from '@common/lib/savingsGoals/allocationOptions';
import { OptionPicture } from './OptionPicture';

type Props = {
  options: readonly GoalAllocationOption[];
  selectListType: AllocationListType;
  /**
   * Affects just the subtitles; null if the source is not a goal.
   */
  fromGoalId: string | null;
  selectedValue?: Maybe<string>;
  onPress: (option: GoalAllocationOption) => void;
};

export function GoalAllocationSelectList({ options, selectListType, fromGoalId, selectedValue, onPress }: Props) {
  // The value is both the key and what selection is compared by, so it must be unique in the list.
  // A lone option is first and last at once.
  return (
    <View role="radiogroup">
      {options.map((option, index) => (
        <SelectableListItem
          key={option.value}
          title={option.displayName}
          subtitle={getOptionSubtitle({ option, listType: selectListType, fromGoalId })}
          icon={<OptionPicture option={option} />}
          isSelected={option.value === selectedValue}
          isFirst={index === 0}
          isLast={index === options.length - 1}
          onPress={() => onPress(option)}
        />
      ))}
    </View>
  );
}
