import { View } from 'react-native';
import { Mark } from '@/components/kit/feedback/Mark';
import { createNavigationRoute, registerRoute } from '../createNavigationRoute';

function MissingScreen() {
  return (
    <View className="flex-1 items-center justify-center">
      <Mark size={56} />
    </View>
  );
}

/** Stands where a root names a screen that this build has not registered: the app is never without a root. */
export const MissingScreenRoute = registerRoute(createNavigationRoute(MissingScreen, { routeName: 'MissingScreen' }));
