/*
 * Draws a card in pieces, so that a list can render its header and rows as separate cells. Neither
 * piece knows the other, so both use the same side margin, and the caller says which row is at an
 * end.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';

/** The top of a card whose rows are cells of a list. */
export function ListCardHeader({ title, left, right }: { title: string; left?: ReactNode; right?: ReactNode }) {
  return (
    <View className="mx-gutter min-h-12 flex-row items-center rounded-t-lg bg-background-primary px-default py-sm">
      {left}
      <QelText role="heading" aria-level={2} weight="medium" className="flex-1">
        {title}
      </QelText>
      {right}
    </View>
  );
}

/**
 * The last row rounds the bottom and adds the gap to the next card. A header rounds the top
 * already, so isFirst suits a card that begins with a row. Clipping keeps the content within the
 * corners.
 */
export function ListCardRow({ isFirst, isLast, children }: PropsWithChildren<{ isFirst?: boolean; isLast?: boolean }>) {
  return (
    <View className={cn('mx-gutter overflow-hidden', isFirst && 'rounded-t-lg', isLast && 'mb-default rounded-b-lg')}>
      {children}
    </View>
  );
}
