import type { PropsWithChildren, ReactNode } from 'react';
import { View } from 'react-native';
import { Icon, type IconName } from '../media/Icon';
import { Text } from '../text/Text';

/** A card that tells a few things to know: a title over `InformationItem`s. */
export function InformationList({ title, children }: PropsWithChildren<{ title: string }>) {
  return (
    <View className="gap-sm rounded-lg bg-background-primary p-default shadow-sm">
      <Text role="heading" aria-level={2} fontStyle="medium">
        {title}
      </Text>
      <View className="gap-sm">{children}</View>
    </View>
  );
}

/** Its content is a text, or an element that takes the rest of the row. */
export function InformationItem({ iconName, children }: { iconName: IconName; children: ReactNode }) {
  return (
    <View className="flex-row items-start gap-sm">
      <Icon name={iconName} size={20} color="content.secondary" />
      <View className="flex-1">{typeof children === 'string' ? <Text size="small">{children}</Text> : children}</View>
    </View>
  );
}
