/*
 * Draws one item of the checklist as a pressable row: a checkbox, a title with badges, and a
 * chevron. Apart from the badges, its look follows from `completed`, which mutes the colours,
 * strikes the title and drops the subheader. The parent decides which item is next and what a
 * press does.
 */
import { View } from 'react-native';
import { Checkbox } from '@/components/forms/Checkbox';
import { QelBadge } from '@/components/qel/QelBadge';
import { QelChevronRightIcon } from '@/components/qel/QelIcon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';
import { isOptional, type ChecklistItem } from './checklist';

/**
 * `isNext` isn't compared with `item.completed`, so keeping the badge off finished items is up to
 * the parent.
 */
type Props = { item: ChecklistItem; isNext: boolean; onPress: () => void };

export function ChecklistRow({ item, isNext, onPress }: Props) {
  const { title, icon, subheader, completed } = item;
  // The checkbox gets no handler here and only shows the state; the row's press is the action. It
  // and the chevron stand in boxes as tall as one title line, so they stay level with the title
  // when a subheader makes the row taller.
  return (
    <QelPressable
      aria-label={`${title}, ${completed ? 'done' : subheader}`}
      onPress={onPress}
      className={cn(
        'flex-row items-start gap-sm rounded-md px-xs py-2.5',
        completed
          ? 'bg-background-secondary active:bg-background-secondary-hover web:hover:bg-background-secondary-hover'
          : 'active:bg-background-primary-hover web:hover:bg-background-primary-hover',
      )}
    >
      <View className="h-6 justify-center">
        <Checkbox checked={completed} />
      </View>
      <View className="flex-1">
        <View className="min-h-6 flex-row flex-wrap items-center gap-x-xs">
          <QelText
            weight="medium"
            color={completed ? 'secondary' : 'primary'}
            numberOfLines={1}
            className={cn('shrink', completed && 'line-through')}
          >
            {title}
          </QelText>
          <QelText size="sm">{icon}</QelText>
          {isNext && (
            <QelBadge color="yellow" size="sm" className="self-center">
              Next
            </QelBadge>
          )}
          {isOptional(item) && (
            <QelBadge color="gray-primary" size="sm" className="self-center">
              Optional
            </QelBadge>
          )}
        </View>
        {!completed && (
          <QelText size="sm" color="secondary">
            {subheader}
          </QelText>
        )}
      </View>
      <View className="h-6 justify-center">
        <QelChevronRightIcon size="md" color={completed ? 'content.secondary' : 'content.primary'} />
      </View>
    </QelPressable>
  );
}
