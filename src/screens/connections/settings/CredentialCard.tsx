/*
 * Draws one login to an institution as a card: a header with an options menu, connection details,
 * banners for what is wrong, then the accounts as children. A few flags derived from the
 * credential, the status and the institution's notices decide which actions and banners appear.
 * Updating, disabling and deleting all report through `onReconnected`, so the parent has one place
 * to react to a change.
 */
import { compact } from 'es-toolkit';
import type { PropsWithChildren } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Card } from '@/components/kit/layout/Card';
import { Icon } from '@/components/kit/media/Icon';
import { ContextMenu, type ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { useNavigation } from '@/navigation/useNavigation';
import { isSyncDisabled, SyncDisabledReason } from '@/screens/institutions/credentials';
import { NoticeSeverity } from '@/screens/institutions/notices';
import { useInstitutionNotices } from '@/screens/institutions/useInstitutionNotices';
import { useUpdateCredential } from '@/screens/linking/useUpdateCredential';
import { CredentialCardFieldsFragmentDoc, type CredentialCardFieldsFragment } from '@common/generated/graphql';
import { AccountDisconnectedBanner } from '../repair/AccountDisconnectedBanner';
import { getCopyTitle, getInAppSmallCopy, getSyncDisabledReasonCopy, type ConnectionStatus } from '../repair/copy';
import { NewConnectionsDisabledBanner } from '../repair/NewConnectionsDisabledBanner';
import { DeleteOrDisableCredentialConfirmationRoute } from '../routes';
import { useConnectionSupport } from '../useConnectionSupport';
import { InstitutionConnectionDetails } from './InstitutionConnectionDetails';
import { InstitutionInfo } from './InstitutionInfo';

type Props = PropsWithChildren<{
  credential: CredentialCardFieldsFragment;
  /** What is wrong with it, as its accounts say. */
  status?: ConnectionStatus;
  /** Also called once the connection was disabled or deleted. */
  onReconnected: () => void;
  /**
   * At zero, an idle connection that still syncs gets a line saying that another login updates its
   * accounts.
   */
  accountCount: number;
  /** Whether its accounts all come by other logins, or were deleted. Then nobody has to sign in. */
  isIdle?: boolean;
  isSingleMemberHousehold: boolean;
  style?: StyleProp<ViewStyle>;
}>;

/** One connection, with its accounts as children. */
export function CredentialCard(props: Props) {
  const { credential, status, onReconnected, accountCount, isIdle, isSingleMemberHousehold, style, children } = props;
  const { id: credentialId, institution, dataProvider } = credential;
  const name = institution?.name ?? 'This institution';
  const { showModal } = useNavigation();
  const contactSupport = useConnectionSupport(credential);
  // Serves the menu entry; the banner calls the same hook itself with the same ids and callback.
  const { openDataProvider } = useUpdateCredential({ credentialId, dataProvider, onReconnected });
  const { getNoticeForInstitution } = useInstitutionNotices();

  const newConnectionsDisabled = !!institution?.newConnectionsDisabled;
  // An institution closed to new connections can't be updated either, so the menu entry goes and
  // no login is asked for.
  const canBeUpdated = !isSyncDisabled(credential) && !newConnectionsDisabled;
  // `NOT_SHARED` asks for a login even when `updateRequired` is false. An idle connection never
  // asks, though its menu still offers the update.
  const isLoginWanted =
    canBeUpdated && !isIdle && (credential.updateRequired || status?.connectionStatusCode === 'NOT_SHARED');
  const { syncDisabledReason: reason } = credential;
  // Whoever has ended it themselves knows.
  const hasEnded = isSyncDisabled(credential) && reason && reason !== SyncDisabledReason.UserDisabled;
  const notice = getNoticeForInstitution(institution?.id, dataProvider);
  // A critical notice is enough to show the closed banner, but doesn't stop updates, since
  // `canBeUpdated` doesn't look at notices. The banner also needs a `publicMessage`, so a closed
  // institution without one shows nothing there.
  const isClosed = newConnectionsDisabled || notice?.severity === NoticeSeverity.Critical;

  // `compact` drops the `false` left by an unavailable update: a disabled connection has two
  // entries, support and deletion, and others have three.
  const actions = compact<ContextMenuAction | false>([
    canBeUpdated && { title: 'Update login settings', icon: 'refresh-cw', onPress: () => void openDataProvider() },
    { title: 'Contact support', icon: 'help-circle', onPress: contactSupport },
    {
      title: 'Delete this connection',
      icon: 'trash',
      style: 'destructive',
      // Completion runs the same callback as a reconnection, as the card's data is out of date in
      // both cases.
      onPress: () => showModal(DeleteOrDisableCredentialConfirmationRoute, { credential, onCompleted: onReconnected }),
    },
  ]);

  // An ended connection is explained by its reason, others by the server's title and short copy
  // joined with a full stop. If `updateRequired` is set and there is no status, that text is empty
  // and the banner uses its own sentence about outdated credentials. Its update button appears
  // just when `isLoginWanted` holds, so a status alone brings an explanation without a button.
  return (
    <Card style={style}>
      <View className="flex-row items-center gap-sm border-b border-divider-primary p-default">
        <InstitutionInfo credential={credential} accountCount={accountCount} />
        <ContextMenu actions={actions} title={institution?.name}>
          <QelPressable aria-label={`Options for ${institution?.name}`} hitSlop={12} className="rounded-xs p-3xs">
            <Icon name="more-horizontal" size={20} color="content.secondary" />
          </QelPressable>
        </ContextMenu>
      </View>
      <InstitutionConnectionDetails
        credential={credential}
        status={status}
        isIdle={isIdle}
        isSingleMemberHousehold={isSingleMemberHousehold}
      />
      {isIdle && accountCount === 0 && !isSyncDisabled(credential) && (
        <QelText size="sm" className="px-default pb-default">
          Another login updates its accounts.
        </QelText>
      )}
      {(isLoginWanted || hasEnded || status) && (
        <View className="px-default pb-default">
          <AccountDisconnectedBanner
            institutionName={name}
            credentialId={credentialId}
            dataProvider={dataProvider}
            explanation={
              hasEnded
                ? getSyncDisabledReasonCopy(reason, name)
                : compact([getCopyTitle(status, credential), getInAppSmallCopy(status, credential)]).join('. ')
            }
            isCredentialDisconnected={!isLoginWanted}
            onReconnected={onReconnected}
          />
        </View>
      )}
      {isClosed && !!notice?.publicMessage && (
        <View className="px-default pb-default">
          <NewConnectionsDisabledBanner message={notice.publicMessage} />
        </View>
      )}
      {children}
    </Card>
  );
}

// The fragment that `credential` is typed by, reachable from the component. A field newly read by
// the card has to be in it.
CredentialCard.fragments = { CredentialCardFields: CredentialCardFieldsFragmentDoc };
