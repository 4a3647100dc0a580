/*
 * Lays out the settings hub: a banner, the sections of links, and the logo with the app's version.
 * It fetches the member's data and the portal token, and passes them to `SettingsSections`
 * together with the handlers for categories and signing out.
 */
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { Logo } from '@/components/kit/media/Logo';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { appVersion } from '@/platform/appInfo';
import { ReceiptScanningLaunchBanner } from '@/screens/receipts/components/ReceiptScanningLaunchBanner';
import { useDispatch } from '@/state/hooks';
import { logoutAction } from '@/state/user/thunks';
import { TEST_IDS } from '@common/constants/testIds';
import { Common_GetMeDocument } from '@common/generated/graphql';
import { useGetProductboardToken } from './featurePortal';
import { SettingsSections } from './SettingsSections';

export function SettingsScreen() {
  const { navigateToRouteName, canCloseModal } = useNavigation();
  const dispatch = useDispatch();
  const { data, isLoadingInitialData } = useQuery(Common_GetMeDocument);
  const productBoardToken = useGetProductboardToken();

  function openCategories() {
    // While the answer is loading, the list opens directly, so that nobody gets the tour again
    // just for being quick. After that, the tour opens unless the flag is true, which includes the
    // case of a query that ended without data.
    const skipsTour = isLoadingInitialData || data?.me.profile.hasSeenCategoriesManagementTour;
    navigateToRouteName(skipsTour ? 'CategoriesListScreen' : 'CategoriesTourScreen');
  }

  // Signing out starts only from the destructive button; Cancel leaves the session as it is.
  const askToSignOut = () =>
    showAlert('Sign out?', 'You can sign in again at any time.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Sign out', style: 'destructive', onPress: () => void dispatch(logoutAction()) },
    ]);

  // Until the member's data arrive, the person counts as no superuser, so the Debug row stays
  // hidden outside development builds. A token that is missing is passed on as an empty string.
  return (
    <Screen hideFloatingDemoButton testID={TEST_IDS.SETTINGS.SCREEN}>
      {canCloseModal() && <CloseBar title="Settings" />}
      <PageBody>
        <View className="gap-xl">
          <ReceiptScanningLaunchBanner />
          <SettingsSections
            onCategoriesListClick={openCategories}
            onLogout={askToSignOut}
            isSuperuser={data?.me.isSuperuser ?? false}
            isDevelopment={__DEV__}
            productBoardToken={productBoardToken ?? ''}
          />
          <View className="items-center gap-sm pt-default">
            <Logo width={160} />
            <QelText size="xs" weight="bold" color="secondary" className="text-center uppercase">
              Version {appVersion}
            </QelText>
          </View>
        </View>
      </PageBody>
    </Screen>
  );
}
