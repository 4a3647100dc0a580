import type { PropsWithChildren } from 'react';
import { Dimensions, ScrollView, View } from 'react-native';
import { setCaptureView } from './useScreenshotCapture';

const { height } = Dimensions.get('window');

/** The view that is photographed. It grows with its story, unless that is a screen, which scrolls by itself. */
export function ScreenshotFrame({ id, isScreen, children }: PropsWithChildren<{ id: string; isScreen: boolean }>) {
  return (
    <ScrollView scrollEnabled={false} className="flex-1 bg-background-primary">
      <View
        key={id}
        id={`frame-${id}`}
        ref={setCaptureView}
        collapsable={false}
        className="bg-background-primary"
        style={isScreen ? { height } : { minHeight: height }}
      >
        {children}
      </View>
    </ScrollView>
  );
}
