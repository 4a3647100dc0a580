/*
 * Tells the user that this version has to be updated and offers a button to the store. It has no
 * link to another screen, so the button in the footer is the only action.
 */
import { noop } from 'es-toolkit';
import { Linking, View } from 'react-native';
import { PrimaryButton } from '@/components/kit/buttons/PrimaryButton';
import { Mark } from '@/components/kit/feedback/Mark';
import { CenteredWithFooter } from '@/components/kit/layout/CenteredWithFooter';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { getDownloadLinkForCurrentPlatform } from '@/lib/links/externalUrls';
import { useTheme } from '@/theme/useTheme';

/**
 * The link is looked up at the press, for the platform the app runs on. Opening it can fail, for
 * example where no app handles the address; the catch prevents an unhandled rejection, and the
 * user stays here and can press again.
 */
const openStore = () => void Linking.openURL(getDownloadLinkForCurrentPlatform()).catch(noop);

/** The one way on from here is the store. */
export function AppUpdateRequiredScreen() {
  // The badge takes its blue from the color scale, while the mark and its background use the
  // theme's named variables.
  const { color, variables } = useTheme();
  return (
    <CenteredWithFooter
      footer={
        <PrimaryButton size="large" wide onPress={openStore}>
          Update app
        </PrimaryButton>
      }
    >
      <View
        className="mb-xl size-20 items-center justify-center rounded-xl"
        style={{ backgroundColor: variables.color.background.brand }}
      >
        <Mark size={48} color={variables.color.content.white} />
        <View
          className="absolute -right-sm -top-sm size-8 items-center justify-center rounded-full"
          style={{ backgroundColor: color.blue9 }}
        >
          <Icon name="refresh-cw" size={16} color="content.white" />
        </View>
      </View>
      <Text role="heading" size="large" fontStyle="medium">
        App update required
      </Text>
      <Text color="content.secondary" className="mt-xs max-w-[400px] px-xl text-center">
        This app version is no longer supported, please update to the newest version.
      </Text>
    </CenteredWithFooter>
  );
}
