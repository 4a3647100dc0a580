import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { spacePx } from '@/theme/tokens';

type Props = {
  /** Stays above the part that scrolls. */
  bar?: ReactNode;
  testID?: string;
  children: ReactNode;
};

/** A signed-out screen: one scrolling column, which stays narrow on a tablet. */
export function AuthPage({ bar, testID, children }: Props) {
  const { bottom } = useSafeAreaInsets();
  return (
    <Screen testID={testID}>
      {bar}
      <ScrollView contentContainerClassName="grow px-xl pt-2xl">
        {/* In a browser this is a <form>, by which password managers tell which fields belong together. */}
        <View
          role="form"
          className="w-full max-w-prompt grow gap-xl self-center"
          style={{ paddingBottom: bottom + spacePx.xl }}
        >
          {children}
        </View>
      </ScrollView>
    </Screen>
  );
}
