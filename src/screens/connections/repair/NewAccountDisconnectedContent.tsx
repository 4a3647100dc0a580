/*
 * Tells what is wrong with an account's connection: a status label, a title and a short
 * explanation, with server copy preferred and fixed sentences behind it. Where repair is possible,
 * one button starts the update directly and another opens the details screen, which is handed the
 * same account and the same `openDataProvider`. Both ways therefore end in the `onReconnected`
 * given here.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { gql } from '@/lib/graphQl/gql';
import { useNavigation } from '@/navigation/useNavigation';
import { getStatusLabel, isSyncDisabled } from '@/screens/institutions/credentials';
import { useUpdateCredential } from '@/screens/linking/useUpdateCredential';
import type { DisconnectedAccountFieldsFragment } from '@common/generated/graphql';
import { AccountConnectionStatusDetailsScreenRoute } from '../routes';
import { getCopyTitle, getInAppCopy, getInAppSmallCopy, getSyncDisabledReasonCopy } from './copy';

// Names the fields for the details screen too, since it receives this same account.
// `helpCenterUrl` is read there and not here, so dropping it would quietly send everybody to the
// general help page.
gql(`
  fragment DisconnectedAccountFields on Account {
    id
    institution {
      id
      name
    }
    connectionStatus {
      connectionStatusCode
      copyTitle
      inAppCopy
      inAppSmallCopy
      helpCenterUrl
    }
    credential {
      id
      dataProvider
      updateRequired
      syncDisabledAt
      syncDisabledReason
      disconnectedFromDataProviderAt
    }
  }
`);

/**
 * Last resort, for when there is neither a disabling reason nor short copy from the server.
 */
const OUTDATED_LOGIN =
  'This account is no longer syncing due to outdated credentials. Update the login settings to resume account syncing.';

interface Props {
  account: DisconnectedAccountFieldsFragment;
  onReconnected?: () => void;
}

/** Says what has become of an account's connection, and leads the way back where there is one. */
export function NewAccountDisconnectedContent({ account, onReconnected }: Props) {
  const { push } = useNavigation();
  const { credential, connectionStatus } = account;
  const { openDataProvider, isLoading } = useUpdateCredential({
    credentialId: credential?.id ?? '',
    dataProvider: credential?.dataProvider ?? '',
    onReconnected,
  });
  // A reason outranks the server's short copy, because it leads to the advice to add a new account
  // instead of updating this one.
  const reason = credential?.syncDisabledReason;
  // An account without a credential still counts as repairable, unless its status is `NOT_READ`.
  // That status hides the buttons even where syncing isn't disabled.
  const canBeRepaired =
    connectionStatus?.connectionStatusCode !== 'NOT_READ' && (!credential || !isSyncDisabled(credential));

  // "Learn more" also needs long copy from the server, as the details screen would otherwise have
  // a title and no body.
  return (
    <View className="gap-xs">
      <View className="flex-row items-center gap-xs">
        <Icon name="alert-triangle" size={14} color="content.danger" />
        <QelText size="sm" weight="bold" color="danger">
          {getStatusLabel(connectionStatus)}
        </QelText>
      </View>
      <QelText size="lg" weight="bold">
        {getCopyTitle(connectionStatus, account) || 'Connection issues reported'}
      </QelText>
      <QelText size="sm">
        {reason ? getSyncDisabledReasonCopy(reason) : getInAppSmallCopy(connectionStatus, account) || OUTDATED_LOGIN}
      </QelText>
      {canBeRepaired && (
        <View className="flex-row gap-sm pt-xs">
          {!!getInAppCopy(connectionStatus, account) && (
            <QelButton
              size="md"
              className="flex-1"
              onPress={() => push(AccountConnectionStatusDetailsScreenRoute, { account, openDataProvider, isLoading })}
            >
              Learn more
            </QelButton>
          )}
          <QelButton
            size="md"
            variant="primary"
            className="flex-1"
            isLoading={isLoading}
            disabled={isLoading}
            onPress={() => void openDataProvider()}
          >
            Update now
          </QelButton>
        </View>
      )}
    </View>
  );
}
