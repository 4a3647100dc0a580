/*
 * Renders one selectable account row with logo, title, optional subtitle and a check circle. It
 * holds no state: the parent decides which row is selected and handles the press.
 */
import { cloneElement, type ReactElement } from 'react';
import { View } from 'react-native';
import { CheckCircle } from '@/components/kit/feedback/CheckCircle';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';

interface Props {
  title: string;
  subtitle?: string;
  /**
   * The row clones this element with size 32, overriding any size it came with, so the logo
   * component has to honour a size prop.
   */
  logo: ReactElement<{ size?: number }>;
  isSelected: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/** One choice of the account selection. */
export function AccountListItem({ title, subtitle, logo, isSelected, disabled, onPress }: Props) {
  // The whole row is the radio, and its accessible name is the title alone; the subtitle isn't
  // part of it. The screen's tests find rows by that name.
  return (
    <QelPressable
      role="radio"
      aria-checked={isSelected}
      aria-label={title}
      disabled={disabled}
      onPress={onPress}
      className="min-h-18 flex-row items-center gap-sm border-b border-divider-primary px-default active:bg-background-primary-hover web:hover:bg-background-primary-hover"
    >
      {cloneElement(logo, { size: 32 })}
      <View className="flex-1">
        <QelText numberOfLines={1}>{title}</QelText>
        {!!subtitle && (
          <QelText size="sm" color="secondary" numberOfLines={1}>
            {subtitle}
          </QelText>
        )}
      </View>
      <CheckCircle
        size={24}
        iconSize={16}
        // No check shows on a row that isn't chosen.
        iconColor={isSelected ? 'content.white' : 'background.tertiary'}
        backgroundColor={isSelected ? 'background.brand' : 'background.tertiary'}
      />
    </QelPressable>
  );
}
