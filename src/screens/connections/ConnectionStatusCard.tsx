/*
 * Shows one account's connection as a card: its status, its last update, the provider behind it,
 * reported issues and a feedback row. The account's own state and its credential decide the status
 * title, while metrics and notices are looked up by institution and data provider. The same
 * metrics feed the status row, the update row and the details modal. A connection that is over
 * loses its login action and its metrics beside the last update.
 */
import { View } from 'react-native';
import { TextButton } from '@/components/kit/buttons/TextButton';
import { Card } from '@/components/kit/layout/Card';
import { CardRow } from '@/components/kit/layout/CardRow';
import { Icon } from '@/components/kit/media/Icon';
import { ContextMenu, type ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { RelativeDateLabel } from '@/components/kit/text/RelativeDateLabel';
import { QelPressable } from '@/components/qel/QelPressable';
import { gql } from '@/lib/graphQl/gql';
import { openURL } from '@/lib/links/openURL';
import { useNavigation } from '@/navigation/useNavigation';
import { IssuesReportedCard } from '@/screens/institutions/components/IssuesReportedCard';
import { getStatusLabel, isSyncDisabled } from '@/screens/institutions/credentials';
import { institutionsApi } from '@/screens/institutions/institutionsApi';
import {
  evaluateInstitutionStatus,
  getConnectionStatuses,
  getDisplayName,
  InstitutionStatus,
} from '@/screens/institutions/institutionStatus';
import { AccountConnectionStatusDetailModalRoute } from '@/screens/institutions/routes';
import { useCredentialMetrics } from '@/screens/institutions/useCredentialMetrics';
import { useInstitutionNotices } from '@/screens/institutions/useInstitutionNotices';
import { useUpdateCredential } from '@/screens/linking/useUpdateCredential';
import { HELP_CENTER_CONNECTION_STATUS_US } from '@common/constants/urls';
import type { ConnectionStatusCardFieldsFragment } from '@common/generated/graphql';
import { compact } from 'es-toolkit';
import { ConnectionFeedback } from './feedback/ConnectionFeedback';
import { CONNECTION_STATUS_LABELS, evaluateConnectionStatusTitle } from './status/connectionStatus';
import { ConnectionStatusInfo } from './status/ConnectionStatusInfo';
import { ConnectionUpdateInfo } from './status/ConnectionUpdateInfo';
import { useConnectionSupport } from './useConnectionSupport';

/**
 * The connectionStatus that the card reads isn't named here; it comes with the
 * DisconnectedAccountFields spread, so removing that spread takes it away.
 */
const CONNECTION_STATUS_CARD_FIELDS = gql(`
  fragment ConnectionStatusCardFields on Account {
    id
    displayLastUpdatedAt
    syncDisabled
    deactivatedAt
    dataProviderDeactivatedAt
    dataProvider
    credential {
      id
      dataProvider
      updateRequired
      institution {
        id
        name
        isMadeUp
        status
        balanceStatus
        transactionsStatus
      }
    }
    ...DisconnectedAccountFields
  }
`);

type Account = ConnectionStatusCardFieldsFragment;
interface Props {
  /**
   * The fragment allows an account without a credential, but this card doesn't: callers must check
   * for one before they render it.
   */
  account: Account & { credential: NonNullable<Account['credential']> };
  onReconnected?: () => void;
}

/** Whether an account's connection works, how well such connections do, and what the household thinks of it. */
export function ConnectionStatusCard({ account, onReconnected }: Props) {
  const { credential } = account;
  const { institution, dataProvider } = credential;
  // This one name serves as the button's text, its accessibility label and the provider name in
  // the details modal.
  const connection = institution?.isMadeUp ? 'A made-up bank' : getDisplayName(dataProvider);
  const { showModal } = useNavigation();
  const contactSupport = useConnectionSupport(credential);
  // The same onReconnected also goes to ConnectionStatusInfo, so it is passed on from both the
  // menu's way to reconnect and the status row.
  const { openDataProvider } = useUpdateCredential({ credentialId: credential.id, dataProvider, onReconnected });

  const credentialMetrics = useCredentialMetrics({
    institutionId: institution?.id,
    dataProvider,
    getInstitutionStatusMethod: institutionsApi.getInstitutionStatusDataById,
  });
  const { getNoticeForInstitution } = useInstitutionNotices();
  // The notice is looked up for this institution and this provider together, not for the
  // institution alone.
  const activeNotice = getNoticeForInstitution(institution?.id, dataProvider);
  // Judged from the institution's statuses, apart from any notice: the issues card appears for
  // either one, and without a notice its message, severity and date are undefined.
  const hasIssues = evaluateInstitutionStatus(getConnectionStatuses(credential)) !== InstitutionStatus.Healthy;

  // Whoever ended the connection, there is nothing left that could be healthy.
  const isOver = isSyncDisabled(credential);
  const { connectionStatus, dataProviderDeactivatedAt } = account;
  const code = connectionStatus?.connectionStatusCode;
  const endsSoon = code === 'CONSENT_ENDS';
  // Its login works, so it isn't disconnected.
  const isBehind = code === 'NOT_READ' || code === 'NOT_SHARED';
  // Any status object calls for an update except CONSENT_ENDS, which rules it out even when
  // credential.updateRequired is true. Without a status object, the credential's own flag decides.
  const updateRequired = !endsSoon && (!!connectionStatus || credential.updateRequired);
  // The order matters. An ended connection is "disconnected" whatever else is known. NOT_READ and
  // NOT_SHARED come next, since their status object makes updateRequired true and the last branch
  // would call them disconnected. With code NOT_SHARED on a running connection, for instance,
  // updateRequired is true but the title comes from getStatusLabel.
  const statusTitle = isOver
    ? CONNECTION_STATUS_LABELS.disconnected
    : isBehind
      ? getStatusLabel(connectionStatus)
      : evaluateConnectionStatusTitle({ dataProviderDeactivatedAt, updateRequired });

  // Hands over what this render has already looked up, so the modal gets the metrics and the
  // notice as they are when it is opened.
  const showDetails = () =>
    showModal(AccountConnectionStatusDetailModalRoute, {
      dataProviderDisplay: connection,
      healthMetrics: credentialMetrics,
      activeNotice,
    });

  // For an ended connection the first entry is false, and compact drops it, which leaves support
  // and the help center.
  const actions = compact<ContextMenuAction | false>([
    !isOver && { title: 'Update login settings', icon: 'refresh-cw', onPress: () => void openDataProvider() },
    { title: 'Contact support', icon: 'help-circle', onPress: contactSupport },
    { title: 'Help center', icon: 'book-open', onPress: () => void openURL(HELP_CENTER_CONNECTION_STATUS_US) },
  ]);

  return (
    <Card
      title="Connection status"
      controls={
        <ContextMenu actions={actions}>
          <QelPressable aria-label="Connection options" hitSlop={12} className="rounded-xs p-3xs">
            <Icon name="more-horizontal" size={18} color="content.secondary" />
          </QelPressable>
        </ContextMenu>
      }
    >
      <CardRow compact title="Status">
        <ConnectionStatusInfo
          statusTitle={statusTitle}
          credentialMetrics={credentialMetrics}
          account={account}
          onReconnected={onReconnected}
        />
      </CardRow>
      <CardRow compact title="Last update">
        {isOver ? (
          <RelativeDateLabel date={account.displayLastUpdatedAt} size="small" />
        ) : (
          <ConnectionUpdateInfo
            displayLastUpdatedAt={account.displayLastUpdatedAt}
            credentialMetrics={credentialMetrics}
          />
        )}
      </CardRow>
      <CardRow compact title={institution?.isMadeUp ? 'Connected to' : 'Connected through'}>
        <View>
          <TextButton aria-label={`${connection}, show trends`} onPress={showDetails}>
            {connection}
          </TextButton>
        </View>
      </CardRow>
      {(activeNotice ?? hasIssues) && (
        <View className="border-b border-divider-primary p-default">
          <IssuesReportedCard
            issuesMessage={activeNotice?.publicMessage}
            severity={activeNotice?.severity}
            lastUpdatedAt={activeNotice?.startsAt}
          />
        </View>
      )}
      <ConnectionFeedback account={account} />
    </Card>
  );
}

// Lets the fragment be reached through the component that reads its fields, so a change to what
// the card reads belongs in the same file.
ConnectionStatusCard.fragments = { ConnectionStatusCardFields: CONNECTION_STATUS_CARD_FIELDS };
