import { View } from 'react-native';
import { Banner } from '@/components/kit/feedback/Banner';
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useUpdateCredential } from '@/screens/linking/useUpdateCredential';

interface Props {
  institutionName: string;
  credentialId: string;
  dataProvider: string;
  /** What the server says of it, where it says something. */
  explanation?: string;
  /** No new login helps, as when it has ended for good. */
  isCredentialDisconnected?: boolean;
  onReconnected?: () => void;
}

/** The same in a few words, for a card that names the institution. */
export function AccountDisconnectedBanner(props: Props) {
  const { institutionName, explanation, isCredentialDisconnected, ...connection } = props;
  const { openDataProvider, isLoading } = useUpdateCredential(connection);
  return (
    <Banner type="error">
      <Icon name="alert-triangle" size={22} color="content.danger" />
      <View className="flex-1 items-start gap-xs">
        <QelText size="sm" weight="medium" color="danger">
          {explanation ||
            (isCredentialDisconnected
              ? `${institutionName} has become disconnected from Quorvan due to inactivity. You will need to add a new account to replace this one.`
              : `${institutionName} is no longer syncing due to outdated credentials. Update the login settings to resume account syncing.`)}
        </QelText>
        {!isCredentialDisconnected && (
          <QelButton
            size="sm"
            variant="primary"
            isLoading={isLoading}
            disabled={isLoading}
            onPress={() => void openDataProvider()}
          >
            Update
          </QelButton>
        )}
      </View>
    </Banner>
  );
}
