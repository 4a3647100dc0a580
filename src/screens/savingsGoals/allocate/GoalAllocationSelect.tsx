/*
 * Renders one side of an allocation as a pressable row that looks like a form field. It keeps no
 * choice of its own: the parent passes the option in and opens the list on a press. Without an
 * option the placeholder takes the name's place in a weaker color, and picture and subtitle are
 * left out.
 */
import { View } from 'react-native';
import { FormFieldErrorContainer } from '@/components/forms/FormFieldErrorContainer';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { fieldProps } from '@/platform/inputProps';
import type { Maybe } from '@common/lib/guards';
import {
  getGoalIdOf,
  getOptionSubtitle,
  type AllocationListType,
  type GoalAllocationOption,
} from '@common/lib/savingsGoals/allocationOptions';
import { OptionPicture } from './OptionPicture';

type Props = {
  label: string;
  placeholder: string;
  option?: Maybe<GoalAllocationOption>;
  /**
   * Which side this row stands for; the subtitle is worded for it.
   */
  listType: AllocationListType;
  /** Where the money comes from, while this is where it goes. */
  fromValue?: Maybe<GoalAllocationOption>;
  errorText?: string;
  onPress: () => void;
};

export function GoalAllocationSelect({ label, placeholder, option, listType, fromValue, errorText, onPress }: Props) {
  // Stays empty without an option. Unlike the rows of the select list, this one passes isSelected,
  // and the source's goal is given so that a destination can be described in relation to it.
  const subtitle =
    option && getOptionSubtitle({ option, listType, isSelected: true, fromGoalId: getGoalIdOf(fromValue) });

  // The accessible name joins label, choice and subtitle, and the filter drops a missing subtitle
  // so that no comma trails. The label has to stay first, since the tests find the button by a
  // name that starts with "From".
  return (
    <View className="gap-xs">
      <QelText size="sm" weight="medium" color="secondary" className="px-default">
        {label}
      </QelText>
      <FormFieldErrorContainer errorText={errorText}>
        <QelPressable
          {...fieldProps}
          aria-label={[label, option?.displayName ?? placeholder, subtitle].filter(Boolean).join(', ')}
          onPress={onPress}
          className="min-h-18 flex-row items-center gap-sm rounded-lg px-xl py-sm active:bg-background-primary-hover web:hover:bg-background-primary-hover"
        >
          {option && <OptionPicture option={option} />}
          <View className="flex-1">
            <QelText numberOfLines={1} color={option ? 'primary' : 'secondary'}>
              {option?.displayName ?? placeholder}
            </QelText>
            {!!subtitle && (
              <QelText size="xs" color="secondary" className="tabular-nums">
                {subtitle}
              </QelText>
            )}
          </View>
          <Icon name="chevron-down" size={20} color="content.secondary" />
        </QelPressable>
      </FormFieldErrorContainer>
    </View>
  );
}
