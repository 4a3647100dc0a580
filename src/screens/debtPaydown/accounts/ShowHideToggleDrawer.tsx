/*
 * Draws a row that shows or hides its children and keeps the open state to itself, so the parent
 * is neither told nor able to set it later. The row stands below the children and moves down as
 * they appear.
 */
import { useState, type PropsWithChildren } from 'react';
import { View } from 'react-native';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';

type Props = PropsWithChildren<{
  showText?: string;
  hideText?: string;
  /**
   * Read once, when the drawer mounts; changing it afterwards has no effect.
   */
  initiallyOpen?: boolean;
  showIcon?: IconName;
  hideIcon?: IconName;
  /**
   * Matters in the closed state alone, as the open drawer draws a top border regardless.
   */
  showTopBorderWhenCollapsed?: boolean;
}>;

/** Keeps what matters less behind a row that shows and hides it. */
export function ShowHideToggleDrawer({
  showText = 'Show',
  hideText = 'Hide',
  initiallyOpen = false,
  showIcon = 'eye',
  hideIcon = 'eye-off',
  showTopBorderWhenCollapsed = true,
  children,
}: Props) {
  const [isOpen, setIsOpen] = useState(initiallyOpen);
  // Closed children aren't rendered at all, so they cost nothing and can't be found by a screen
  // reader, but lose their own state on closing. The small rotated square, with two of its borders
  // drawn, makes the pointer between the children and the row.
  return (
    <View
      className={cn(
        isOpen ? 'border-t border-divider-secondary bg-background-secondary' : 'border-divider-primary',
        !isOpen && showTopBorderWhenCollapsed && 'border-t',
      )}
    >
      {isOpen && children}
      <View>
        {isOpen && (
          <View className="absolute -top-1.5 left-lg z-10 size-3 rotate-45 border-r border-b border-divider-secondary bg-background-secondary" />
        )}
        <QelPressable
          aria-expanded={isOpen}
          onPress={() => setIsOpen(!isOpen)}
          className="min-h-11 flex-row items-center justify-center gap-xs bg-background-primary active:bg-background-primary-hover"
        >
          <Icon name={isOpen ? hideIcon : showIcon} size={14} color="content.secondary" />
          <QelText size="sm" color="secondary">
            {isOpen ? hideText : showText}
          </QelText>
        </QelPressable>
      </View>
    </View>
  );
}
