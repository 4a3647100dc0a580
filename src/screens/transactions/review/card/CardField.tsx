/*
 * Draws one labelled row of a card in two forms, chosen by whether onPress is given. With it, the
 * row is a button that shows the icon, the value and a chevron; without it, the row is plain.
 */
import type { ReactNode } from 'react';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { cn } from '@/theme/classNames';

type Props = {
  label: string;
  /**
   * Without onPress this isn't drawn, so a plain row must say what it has to in its note or icon.
   */
  value: string;
  /** Stays beside the value's first word where that takes two lines. */
  emoji?: string;
  icon?: ReactNode;
  /** In place of the value, for a field that can't be used. */
  note?: ReactNode;
  className?: string;
  onPress?: () => void;
};

const ROW = 'min-h-14 flex-row items-center gap-xs border-b border-divider-primary px-default py-xs';

export function CardField({ label, value, emoji, icon, note, className, onPress }: Props) {
  const name = (
    <QelText size="sm" weight="medium" color="secondary" className="mr-xs grow">
      {label}
    </QelText>
  );
  // A note takes the place of the icon too, and may wrap below the label if it is long.
  if (!onPress) {
    return (
      <QelView className={cn(ROW, !!note && 'flex-wrap', className)}>
        {name}
        {note ?? icon}
      </QelView>
    );
  }

  return (
    <QelPressable
      aria-label={`${label}: ${value}`}
      onPress={onPress}
      className={cn(ROW, 'active:bg-background-primary-hover web:hover:bg-background-primary-hover', className)}
    >
      {name}
      {icon}
      <QelText numberOfLines={2} className="shrink text-right">
        {emoji ? `${emoji} ${value}` : value}
      </QelText>
      <Icon name="chevron-right" color="content.secondary" />
    </QelPressable>
  );
}
