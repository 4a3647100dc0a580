/*
 * Lays out icon buttons in a wrapping row, followed by a group of worded reasons if there are
 * some. It keeps no state: the caller says what is active and handles the presses, so a choice
 * shows once new props arrive.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';

/**
 * The label is also the React key, so it has to be unique within the row. Being active reaches
 * assistive technology only; the icon is drawn alike, so a visible difference takes another icon.
 * Left out, it sets no pressed state, and the button isn't announced as a toggle.
 */
export interface FeedbackAction {
  icon: IconName;
  /** What a screen reader says. */
  label: string;
  /** For an action that stays chosen, such as a thumb. */
  isActive?: boolean;
  onPress: () => void;
}

/**
 * Here the label is visible text and so needs no separate name for a screen reader. It is the key
 * as well, so no two options may share one.
 */
export interface FeedbackOption {
  label: string;
  /**
   * Required, unlike that of an action, and also changes the border, background and text colour.
   */
  isActive: boolean;
  onPress: () => void;
}

interface Props {
  actions: readonly FeedbackAction[];
  /** The reasons that a person may add. */
  feedbackOptions?: readonly FeedbackOption[];
  /**
   * Puts the space between the buttons into the row's gap. Otherwise each button has its own
   * margin and padding, and the row moves left to make up for some of it.
   */
  compact?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The row of small actions under an answer. */
export function FeedbackActions({ actions, feedbackOptions = [], compact = false, style }: Props) {
  return (
    <View
      className={cn('flex-row flex-wrap items-center self-start', compact ? 'gap-default' : '-ml-xs')}
      style={style}
    >
      {actions.map(({ icon, label, isActive, onPress }) => (
        <Touchable
          key={label}
          useMinimumArea
          aria-label={label}
          aria-pressed={isActive}
          onPress={onPress}
          className={cn('rounded-md', compact ? 'py-xs' : 'mx-2xs p-xs')}
        >
          <Icon name={icon} size={16} color="content.secondary" />
        </Touchable>
      ))}
      {feedbackOptions.length > 0 && (
        <View className="flex-row gap-xs">
          {feedbackOptions.map(({ label, isActive, onPress }) => (
            <QelPressable
              key={label}
              useMinimumArea
              aria-pressed={isActive}
              onPress={onPress}
              className={cn(
                'rounded-lg border px-sm py-2xs active:opacity-60',
                isActive ? 'border-border-brand bg-background-brand-subtle' : 'border-border-primary',
              )}
            >
              <QelText size="xs" weight="medium" color={isActive ? 'primary' : 'secondary'}>
                {label}
              </QelText>
            </QelPressable>
          ))}
        </View>
      )}
    </View>
  );
}
