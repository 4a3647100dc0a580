/*
 * Shows one kind of goal as a picture that is pressed to choose it, with its name below. The card
 * keeps no count itself: the parent passes the value in, and each press hands the new count back
 * through onChangeValue. A kind that may be chosen once switches between 0 and 1, while the others
 * count up and get a pill with minus and plus over the picture.
 */
import { StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { GoalImage } from '@/screens/savingsGoals/shared/GoalImage';
import type { GoalOptionsQuery as OptionsAnswer } from '@common/generated/graphql';

/**
 * Taken from the query's answer, so the type follows the fields that the query asks for.
 */
export type GoalOption = OptionsAnswer['goalOptions'][number];

interface PillProps {
  value: number;
  /**
   * Gets the new count, not the difference: plus at 2 reports 3.
   */
  onChangeValue: (value: number) => void;
}

/**
 * Nothing here stops at zero. The card shows the pill from 1 upwards, so minus at 1 reports 0 and
 * the pill goes away with it.
 */
function IncrementDecrementPill({ value, onChangeValue }: PillProps) {
  const renderButton = (icon: IconName, label: string, change: number) => (
    <QelPressable
      useMinimumArea
      accessibilityLabel={label}
      onPress={() => onChangeValue(value + change)}
      className="size-6 items-center justify-center rounded-full bg-background-primary"
    >
      <Icon name={icon} size={14} color="content.primary" />
    </QelPressable>
  );
  return (
    <View className="w-28 flex-row items-center justify-between rounded-full bg-background-brand p-2xs">
      {renderButton('minus', 'One goal less', -1)}
      <QelText size="lg" weight="medium" className="text-white">
        {value}
      </QelText>
      {renderButton('plus', 'One more goal', 1)}
    </View>
  );
}

interface Props extends PillProps {
  option: GoalOption;
}

/** A kind of goal, with how many of it are to be added. */
export function GoalTypeIncrementCard({ option, value, onChangeValue }: Props) {
  const { defaultName, allowMultiSelect, defaultImageStorageProvider, defaultImageStorageProviderId } = option;
  // Decides between the pill and the check mark. Around the pill the overlay lets presses through
  // to the picture, so at 2 a press beside it reports 3. The check mark takes no presses either,
  // so pressing it reaches the picture and reports 0.
  const isCounted = value > 0 && allowMultiSelect;
  return (
    <View className="gap-xs">
      <View>
        <QelPressable
          role="checkbox"
          aria-checked={value > 0}
          accessibilityLabel={defaultName}
          onPress={() => onChangeValue(value > 0 && !allowMultiSelect ? 0 : value + 1)}
        >
          <GoalImage
            imageStorageProvider={defaultImageStorageProvider}
            imageStorageProviderId={defaultImageStorageProviderId}
            size="small"
            className="aspect-square w-full rounded-lg bg-background-secondary"
            gradientStyle={{ opacity: value > 0 ? 0.5 : 0 }}
          />
        </QelPressable>
        {value > 0 && (
          <View className="absolute inset-0 items-center justify-center" style={styles.pressedThrough}>
            {isCounted ? (
              <IncrementDecrementPill value={value} onChangeValue={onChangeValue} />
            ) : (
              <View style={styles.untouchable}>
                <Icon name="check-circle" size={36} color="content.white" />
              </View>
            )}
          </View>
        )}
      </View>
      <QelText size="sm" weight="medium" className="text-center">
        {defaultName}
      </QelText>
    </View>
  );
}

// In a browser no class name can say so.
const styles = StyleSheet.create({
  pressedThrough: { pointerEvents: 'box-none' },
  untouchable: { pointerEvents: 'none' },
});
