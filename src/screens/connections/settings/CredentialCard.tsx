import { compact } from 'es-toolkit';
import type { PropsWithChildren } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Card } from '@/components/kit/layout/Card';
import { Icon } from '@/components/kit/media/Icon';
import { ContextMenu, type ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { QelPressable } from '@/components/qel/QelPressable';
import { useNavigation } from '@/navigation/useNavigation';
import { isSyncDisabled, isSyncDisabledWithReason, SyncDisabledReason } from '@/screens/institutions/credentials';
import { NoticeSeverity } from '@/screens/institutions/notices';
import { useInstitutionNotices } from '@/screens/institutions/useInstitutionNotices';
import { useUpdateCredential } from '@/screens/linking/useUpdateCredential';
import { CredentialCardFieldsFragmentDoc, type CredentialCardFieldsFragment } from '@common/generated/graphql';
import { AccountDisconnectedBanner } from '../repair/AccountDisconnectedBanner';
import { getCopyTitle, getInAppSmallCopy, type ConnectionStatus } from '../repair/copy';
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
  accountCount: number;
  isSingleMemberHousehold: boolean;
  style?: StyleProp<ViewStyle>;
}>;

/** One connection, with its accounts as children. */
export function CredentialCard(props: Props) {
  const { credential, status, onReconnected, accountCount, isSingleMemberHousehold, style, children } = props;
  const { id: credentialId, institution, dataProvider } = credential;
  const { showModal } = useNavigation();
  const contactSupport = useConnectionSupport(credential);
  const { openDataProvider } = useUpdateCredential({ credentialId, dataProvider, onReconnected });
  const { getNoticeForInstitution } = useInstitutionNotices();

  const newConnectionsDisabled = !!institution?.newConnectionsDisabled;
  const canBeUpdated = !isSyncDisabled(credential) && !newConnectionsDisabled;
  const isLoginWanted = credential.updateRequired && canBeUpdated;
  const hasLapsed = isSyncDisabledWithReason(credential, SyncDisabledReason.InactiveUser);
  const notice = getNoticeForInstitution(institution?.id, dataProvider);
  const isClosed = newConnectionsDisabled || notice?.severity === NoticeSeverity.Critical;

  const actions = compact<ContextMenuAction | false>([
    canBeUpdated && { title: 'Update login settings', icon: 'refresh-cw', onPress: () => void openDataProvider() },
    { title: 'Contact support', icon: 'help-circle', onPress: contactSupport },
    {
      title: 'Delete this connection',
      icon: 'trash',
      style: 'destructive',
      onPress: () => showModal(DeleteOrDisableCredentialConfirmationRoute, { credential, onCompleted: onReconnected }),
    },
  ]);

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
        isSingleMemberHousehold={isSingleMemberHousehold}
      />
      {(isLoginWanted || hasLapsed || status) && (
        <View className="px-default pb-default">
          <AccountDisconnectedBanner
            institutionName={institution?.name ?? 'This institution'}
            credentialId={credentialId}
            dataProvider={dataProvider}
            explanation={compact([getCopyTitle(status, credential), getInAppSmallCopy(status, credential)]).join('. ')}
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

CredentialCard.fragments = { CredentialCardFields: CredentialCardFieldsFragmentDoc };
