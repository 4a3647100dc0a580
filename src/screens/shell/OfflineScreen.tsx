/*
 * Tells the person that there is no connection and lets them check again. A retry reads the
 * network state afresh and puts it in the store, and nothing here closes the screen itself.
 */
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { QelButton } from '@/components/qel/QelButton';
import { useLoading } from '@/lib/hooks/useLoading';
import { fetchNetworkState } from '@/platform/netInfo';
import { useDispatch } from '@/state/hooks';
import { setNetInfo } from '@/state/netInfo/slice';

/** Lies over the app while there is no connection. It goes by itself when the store hears of one. */
export function OfflineScreen() {
  const dispatch = useDispatch();
  // The result is stored whatever it says. If there is still no connection the screen simply
  // stays, and the button stops showing its loading state.
  const [isChecking, retry] = useLoading(async () => dispatch(setNetInfo(await fetchNetworkState())));

  return (
    <Screen statusBarDark hideFloatingDemoButton>
      <View className="flex-1 items-center justify-center px-[50px]">
        <Icon name="wifi-off" color="red9" size={64} />
        <Text role="heading" size="large" fontStyle="medium" className="mb-xs mt-3xl text-center">
          No Internet Connection
        </Text>
        <Text color="content.secondary" className="mb-lg max-w-[360px] text-center">
          You are not connected to the internet. Check your settings and try again.
        </Text>
        <View>
          <QelButton isLoading={isChecking} onPress={() => void retry()} className="min-w-[120px]">
            Retry
          </QelButton>
        </View>
      </View>
    </Screen>
  );
}
