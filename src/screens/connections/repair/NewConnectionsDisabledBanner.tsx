/*
 * Draws an error banner with a given message and a button to the help page on connection status.
 * It makes no decision of its own about when to appear; `CredentialCard` does that.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Banner } from '@/components/kit/feedback/Banner';
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { openURL } from '@/lib/links/openURL';
import { HELP_CENTER_CONNECTION_STATUS_US } from '@common/constants/urls';

/**
 * The message is shown as it comes, so the caller has to make sure that there is one.
 */
export function NewConnectionsDisabledBanner({ message, style }: { message: string; style?: StyleProp<ViewStyle> }) {
  return (
    <Banner type="error" style={style}>
      <Icon name="alert-triangle" size={20} color="content.danger" />
      <View className="flex-1 items-start gap-xs">
        <QelText size="sm" weight="medium" color="danger">
          {message}
        </QelText>
        <QelButton size="sm" onPress={() => void openURL(HELP_CENTER_CONNECTION_STATUS_US)}>
          Learn more
        </QelButton>
      </View>
    </Banner>
  );
}
