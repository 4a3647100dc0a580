/*
 * Draws one full-width pressable row: a coloured chip with an icon, then a title and a trailing
 * arrow. The title decides the layout, because without it the text and arrow are left out and the
 * chip is centred. The row holds no state and leaves the action to its caller.
 */
import type { ReactElement } from 'react';
import { View } from 'react-native';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';
import type { ColorName } from '@/theme/colors';

/**
 * The named icon inside is 16 wide, so a chip of 24 leaves 4 on each side of it.
 */
const ICON_CONTAINER_SIZE_PT = 24;

type Props = {
  /**
   * Also the button's accessible name. An empty string gives the same layout as no title.
   */
  title?: string;
  /** Of the chip behind the icon. */
  color: string;
  /**
   * A name is drawn at size 16 in iconColor. An element is placed as it is, so iconColor has no
   * effect on it.
   */
  icon: IconName | ReactElement;
  iconColor?: ColorName;
  onPress: () => void;
  className?: string;
};

/** One way to share. Without a title, the chip stands alone. */
export function ShareOptionRow({ title, color, icon, iconColor = 'content.white', onPress, className }: Props) {
  return (
    <QelPressable
      role="button"
      aria-label={title}
      onPress={onPress}
      className={cn(
        'w-full flex-row items-center gap-sm rounded-lg bg-background-primary p-lg active:bg-background-primary-hover web:hover:bg-background-primary-hover',
        !title && 'justify-center',
        className,
      )}
    >
      <View
        className="items-center justify-center rounded-md"
        style={{ width: ICON_CONTAINER_SIZE_PT, height: ICON_CONTAINER_SIZE_PT, backgroundColor: color }}
      >
        {typeof icon === 'string' ? <Icon name={icon} size={16} color={iconColor} /> : icon}
      </View>
      {!!title && (
        <>
          <QelText className="flex-1">{title}</QelText>
          <Icon name="arrow-right" size={24} color="content.secondary" />
        </>
      )}
    </QelPressable>
  );
}
