/*
 * Draws one kind of goal as a pressable row with its image, its default name and, where there are
 * some, the number of goals of that kind the user has. It holds no state: the caller decides when
 * it is disabled or busy and what a press does.
 */
import { View } from 'react-native';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { GoalImage } from '../shared/GoalImage';
import { pluralize } from '@common/lib/pluralize';
import type { GoalOption } from './useSavingsGoalsNewSelect';

interface Props {
  goalOption: GoalOption;
  /**
   * Zero, which is also the default, leaves out the line about goals already added. It does not
   * keep the user from adding another one.
   */
  existingCount?: number;
  disabled?: boolean;
  /**
   * Separate from disabled, so that while one goal is being made all rows can be blocked and just
   * the pressed one shows a spinner.
   */
  isLoading?: boolean;
  onPress: () => void;
}

export function AddSavingsGoalOptionCard({ goalOption, existingCount = 0, disabled, isLoading, onPress }: Props) {
  return (
    <QelPressable
      disabled={disabled}
      aria-busy={isLoading}
      onPress={onPress}
      className="flex-row items-center gap-sm rounded-lg bg-background-primary p-sm shadow-sm active:bg-background-primary-hover"
    >
      <GoalImage
        imageStorageProvider={goalOption.defaultImageStorageProvider}
        imageStorageProviderId={goalOption.defaultImageStorageProviderId}
        showGradient={false}
        className="size-10 rounded-sm bg-background-secondary"
      />
      <View className="flex-1">
        <QelText>{goalOption.defaultName}</QelText>
        {existingCount > 0 && (
          <QelText size="xs" color="secondary">
            {pluralize('goal', existingCount, { inclusive: true })} already added
          </QelText>
        )}
      </View>
      {isLoading && <QelSpinner />}
    </QelPressable>
  );
}
