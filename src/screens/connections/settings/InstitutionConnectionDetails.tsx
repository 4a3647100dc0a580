/*
 * Sums up a connection in two lines: when it last synced next to its status, then how, when and by
 * whom it was connected. The status is picked by a chain of early returns that weighs the
 * credential, a status handed in by the card and the institution's notices. Whether a refresh is
 * running is read from the cache, so this view sends no request of its own for that.
 */
import { View } from 'react-native';
import { InstitutionNoticeBadge } from '@/screens/institutions/components/InstitutionNoticeBadge';
import { getStatusLabel, isSyncDisabled, type SyncState } from '@/screens/institutions/credentials';
import {
  evaluateInstitutionStatusColor,
  evaluateInstitutionStatusTitle,
  getConnectionStatuses,
  getDisplayName,
  InstitutionStatus,
  type InstitutionHealth,
} from '@/screens/institutions/institutionStatus';
import { InstitutionStatusIndicator } from '@/screens/institutions/InstitutionStatusIndicator';
import { NoticeSeverity } from '@/screens/institutions/notices';
import { StatusIndicator } from '@/screens/institutions/StatusIndicator';
import { useInstitutionNotices } from '@/screens/institutions/useInstitutionNotices';
import { RelativeDateLabel } from '@/components/kit/text/RelativeDateLabel';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import {
  Common_ForceRefreshAccountsQueryDocument,
  type InstitutionConnectionDetailsFieldsFragment,
} from '@common/generated/graphql';
import { isoDateToAbbreviatedMonthDayAndYear } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { useTheme } from '@/theme/useTheme';
import type { ConnectionStatus } from '../repair/copy';

interface Props {
  /** With the states that decide how it does, which the card has already asked for. */
  credential: InstitutionConnectionDetailsFieldsFragment & SyncState & { institution?: Maybe<InstitutionHealth> };
  /**
   * Takes precedence over notices and over the credential's own health, but not over disabled
   * syncing.
   */
  status?: ConnectionStatus;
  /** Whether nobody has to sign in, even if it has run out. */
  isIdle?: boolean;
  isSingleMemberHousehold: boolean;
}

/**
 * The order of the returns is the order of precedence: loading, sync disabled, idle, given status,
 * notice, and last the credential's own health. Both hooks stand above the first return because
 * React needs them called in the same order on every render.
 */
function Status({ credential, status, isIdle }: Pick<Props, 'credential' | 'status' | 'isIdle'>) {
  const { dataProvider, institution, updateRequired } = credential;
  const theme = useTheme();
  const { getNoticeForInstitution, isLoading } = useInstitutionNotices();
  if (isLoading) return <QelSkeleton className="h-5 w-24 rounded-sm" />;
  if (isSyncDisabled(credential)) return <InstitutionStatusIndicator status={InstitutionStatus.SyncDisabled} />;

  // An idle connection that has run out shows no status, as nobody has to sign in to it. This must
  // come before `status`, which would otherwise show in red.
  if (isIdle && updateRequired) return null;
  if (status) return <StatusIndicator title={getStatusLabel(status)} color={theme.variables.color.content.danger} />;

  const notice = getNoticeForInstitution(institution?.id, dataProvider);
  // Notices of `Info` severity don't count as issues and fall through to the computed status.
  const hasIssues = notice && notice.severity !== NoticeSeverity.Info;
  if (hasIssues && !updateRequired) return <InstitutionNoticeBadge severity={notice.severity} />;
  // `updateRequired` is spread in last, so the credential's own value decides. A needed sign-in
  // also gets here past a serious notice, since the check above lets a notice through only without
  // it.
  const look = { ...getConnectionStatuses(credential), updateRequired };
  return (
    <StatusIndicator
      title={evaluateInstitutionStatusTitle(look)}
      color={evaluateInstitutionStatusColor({ ...look, theme })}
    />
  );
}

/** Through whom a connection runs, since when, and how it does. */
export function InstitutionConnectionDetails({ credential, status, isIdle, isSingleMemberHousehold }: Props) {
  const { createdAt, displayLastUpdatedAt, user, dataProvider, institution } = credential;
  // A made-up institution has no provider worth naming, so its text replaces the "through"
  // wording.
  const connected = institution?.isMadeUp ? 'to a made-up bank' : `through ${getDisplayName(dataProvider)}`;
  const added = createdAt && isoDateToAbbreviatedMonthDayAndYear(createdAt);
  // In a household of one the name would say nothing new, so it is left out, as it is when the
  // user is missing. With two members and the user Alex, the last line ends in "by Alex".
  const adder = !isSingleMemberHousehold && user?.displayName;
  // "Refresh all" keeps the answer up to date.
  const { data: refresh } = useQuery(Common_ForceRefreshAccountsQueryDocument, { fetchPolicy: 'cache-only' });
  // Until something has put an answer in the cache, `refresh` is undefined and nothing counts as
  // updating. The flag covers all accounts, so a connection with syncing disabled is excepted here
  // and keeps its last date.
  const isUpdating = refresh?.hasAccountsSyncing && !isSyncDisabled(credential);

  return (
    <View className="gap-3xs px-default py-sm">
      <View className="min-h-6 flex-row flex-wrap content-center items-center justify-between gap-x-sm gap-y-2xs">
        {displayLastUpdatedAt && !isUpdating ? (
          <RelativeDateLabel date={displayLastUpdatedAt} prefix="Updated" size="small" />
        ) : (
          <QelText size="sm">{isUpdating ? 'Updating…' : 'Not synced yet'}</QelText>
        )}
        <View className="shrink-0">
          <Status credential={credential} status={status} isIdle={isIdle} />
        </View>
      </View>
      <QelText size="xs" color="secondary">
        {`Connected ${connected}${added ? ` on ${added}` : ''}${adder ? ` by ${adder}` : ''}`}
      </QelText>
    </View>
  );
}
