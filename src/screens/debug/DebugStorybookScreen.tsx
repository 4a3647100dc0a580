import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { lazyScreen } from '@/navigation/lazyScreen';
import { useNavigationContext } from '@/navigation/NavigationContext';

// A release build drops this import, and with it every story.
const Catalogue = __DEV__ ? lazyScreen(() => import('@/catalogue/Root').then((m) => m.Root)) : undefined;

function Notice({ children }: { children: string }) {
  return (
    <View className="flex-1 items-center justify-center p-xl">
      <QelText className="text-center">{children}</QelText>
    </View>
  );
}

export function DebugStorybookScreen() {
  const isInsideStory = useNavigationContext().routeName === 'Storybook';
  if (!Catalogue) return <Notice>Storybook is only available in development builds.</Notice>;
  if (isInsideStory) return <Notice>This screen shows the catalogue that you are looking at.</Notice>;
  return <Catalogue />;
}
