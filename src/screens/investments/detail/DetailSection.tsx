/*
 * Sets a block of a detail page under a title. The title is a level 2 heading, which lets screen
 * readers move between sections.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';

export function DetailSection({ title, children }: PropsWithChildren<{ title: string }>) {
  return (
    <View className="bg-background-primary">
      <View className="border-b border-divider-primary p-default">
        <QelText role="heading" aria-level={2} weight="medium">
          {title}
        </QelText>
      </View>
      {children}
    </View>
  );
}
