import type { PropsWithChildren, ReactNode } from 'react';
import { View } from 'react-native';
import { Icon, type IconName } from '../media/Icon';
import { Text } from '../text/Text';

/** A card that tells a few things to know: a title over `InformationItem`s. */
export function InformationList({ title, children }: PropsWithChildren<{ title: string }>) {
  return (
    <View className="gap-xs rounded-md bg-background-primary p-default">
      <Text size="small" fontStyle="bold">
        {title}
      </Text>
      <View className="gap-3xs">{children}</View>
    </View>
  );
}

/** Its content is a text, or an element that takes the rest of the row. */
export function InformationItem({ iconName, children }: { iconName: IconName; children: ReactNode }) {
  return (
    <View className="flex-row items-start gap-xs">
      <Icon name={iconName} size={20} color="text" />
      <View className="flex-1">{typeof children === 'string' ? <Text size="small">{children}</Text> : children}</View>
    </View>
  );
}
