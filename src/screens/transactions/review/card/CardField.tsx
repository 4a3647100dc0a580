import type { ReactNode } from 'react';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';

type Props = { label: string; value: string; icon?: ReactNode; className?: string; onPress: () => void };

export function CardField({ label, value, icon, className, onPress }: Props) {
  return (
    <QelPressable
      aria-label={`${label}: ${value}`}
      onPress={onPress}
      className={cn(
        'min-h-14 flex-row items-center gap-xs border-b border-divider-primary px-default',
        'active:bg-background-primary-hover web:hover:bg-background-primary-hover',
        className,
      )}
    >
      <QelText size="sm" weight="medium" color="secondary" className="mr-xs grow">
        {label}
      </QelText>
      {icon}
      <QelText numberOfLines={1} className="shrink">
        {value}
      </QelText>
      <Icon name="chevron-right" color="content.secondary" />
    </QelPressable>
  );
}
