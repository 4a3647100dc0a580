import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useModalFit } from '@/navigation/useModalFit';
import { useModalLabel } from '@/navigation/useModalLabel';
import { Screen } from '../layout/Screen';
import { Text } from '../text/Text';

export type SlideOverModalProps = PropsWithChildren<{
  title?: string;
  headerLeft?: ReactNode;
  headerRight?: ReactNode;
  containerStyle?: StyleProp<ViewStyle>;
}>;

/** The content of a modal route that is a sheet, under a small header. */
export function SlideOverModal({ title, headerLeft, headerRight, containerStyle, children }: SlideOverModalProps) {
  useModalLabel(title);
  const fit = useModalFit(!StyleSheet.flatten(containerStyle)?.flex);
  return (
    <Screen>
      <View {...fit} className="shrink rounded-t-xl bg-background-primary" style={[fit?.style, containerStyle]}>
        {Boolean(title || headerLeft || headerRight) && (
          <View className="h-14 flex-row items-center justify-between gap-xs border-b border-divider-primary px-xl">
            <View className="min-w-14 items-start">{headerLeft}</View>
            {!!title && (
              <Text
                role="heading"
                size="xxsmall"
                fontStyle="bold"
                lines={2}
                style={{ flex: 1, textAlign: 'center', textTransform: 'uppercase' }}
              >
                {title}
              </Text>
            )}
            <View className="min-w-14 items-end">{headerRight}</View>
          </View>
        )}
        {children}
      </View>
    </Screen>
  );
}
