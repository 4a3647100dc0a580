import { startCase } from 'es-toolkit';
import type { BaseTheme } from '@/theme/Theme';
import { DataProviderLegacy, type Credential, type Institution } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

/** The three states that the server reports, and two that the app derives. */
export const InstitutionStatus = {
  Healthy: 'HEALTHY',
  Degraded: 'DEGRADED',
  Down: 'DOWN',
  SyncDisabled: 'SYNC_DISABLED',
  NewConnectionsDisabled: 'NEW_CONNECTIONS_DISABLED',
} as const;
export type InstitutionStatus = (typeof InstitutionStatus)[keyof typeof InstitutionStatus];

export const TITLE_FOR_STATUS: Record<InstitutionStatus, string> = {
  HEALTHY: 'Healthy',
  DEGRADED: 'Issues reported',
  DOWN: 'Offline',
  SYNC_DISABLED: 'Inactive',
  NEW_CONNECTIONS_DISABLED: 'Disabled',
};

const COLOR_FOR_STATUS = {
  HEALTHY: 'success',
  DEGRADED: 'warning',
  DOWN: 'danger',
  SYNC_DISABLED: 'secondary',
  NEW_CONNECTIONS_DISABLED: 'secondary',
} as const;

export const getColorForStatus = (status: InstitutionStatus, theme: BaseTheme) =>
  theme.variables.color.content[COLOR_FOR_STATUS[status]];

type StatusField = 'balanceStatus' | 'transactionsStatus';
export type InstitutionHealth = Partial<Pick<Institution, 'status' | StatusField>>;

/** One side of an institution's health; its overall status stands in for one that isn't known. */
const getInstitutionPlaidStatus = (institution: Maybe<InstitutionHealth>, field: StatusField): InstitutionStatus =>
  institution?.[field] || institution?.status || InstitutionStatus.Healthy;

/** What an institution's status means for a connection through one provider. Finicity's doesn't follow it. */
const getStatusForDataProvider = (status: InstitutionStatus, dataProvider: Maybe<string>) =>
  isDataProvider(dataProvider, DataProviderLegacy.FINICITY) ? InstitutionStatus.Healthy : status;

interface StatusPair {
  transactionsStatus: InstitutionStatus;
  balanceStatus: InstitutionStatus;
  /** False for a connection that brings no transactions. */
  showTransactionSyncingStatus: boolean;
}

/** The worse of the two. */
export function evaluateInstitutionStatus({
  transactionsStatus,
  balanceStatus,
  showTransactionSyncingStatus,
}: StatusPair): InstitutionStatus {
  const either = [balanceStatus, transactionsStatus];
  if (either.includes(InstitutionStatus.Down)) return InstitutionStatus.Down;
  if (either.includes(InstitutionStatus.Degraded)) return InstitutionStatus.Degraded;
  return showTransactionSyncingStatus ? transactionsStatus : balanceStatus;
}

export const evaluateInstitutionStatusTitle = ({
  updateRequired,
  ...statuses
}: StatusPair & { updateRequired?: boolean }) =>
  updateRequired ? 'Disconnected' : TITLE_FOR_STATUS[evaluateInstitutionStatus(statuses)];

interface ConnectionLook extends StatusPair {
  updateRequired?: boolean;
  disconnected?: boolean;
  newConnectionsDisabled?: boolean;
  theme: BaseTheme;
}

export function evaluateInstitutionStatusColor({
  newConnectionsDisabled,
  updateRequired,
  disconnected,
  theme,
  ...statuses
}: ConnectionLook) {
  if (newConnectionsDisabled) return getColorForStatus(InstitutionStatus.NewConnectionsDisabled, theme);
  if (updateRequired) return getColorForStatus(InstitutionStatus.Down, theme);
  if (disconnected) return getColorForStatus(InstitutionStatus.SyncDisabled, theme);
  return getColorForStatus(evaluateInstitutionStatus(statuses), theme);
}

/** Both sides of an institution's health, as they concern one connection. */
export function getConnectionStatuses(
  credential: Pick<Credential, 'dataProvider'> & { institution?: Maybe<InstitutionHealth> },
): StatusPair {
  const { institution, dataProvider } = credential;
  const statusOf = (field: StatusField) =>
    getStatusForDataProvider(getInstitutionPlaidStatus(institution, field), dataProvider);
  return {
    balanceStatus: statusOf('balanceStatus'),
    transactionsStatus: statusOf('transactionsStatus'),
    showTransactionSyncingStatus: !isDataProvider(dataProvider, DataProviderLegacy.ZILLOW),
  };
}

/** Providers come in upper case from a credential, and in lower case from an account and the status service. */
export const isDataProvider = (left: Maybe<string>, right: Maybe<string>) =>
  !!left && left.toLowerCase() === right?.toLowerCase();

/** A data provider's name for people: "Apple Finance Kit" of `APPLE_FINANCE_KIT`. */
export const getDisplayName = (dataProvider: string) =>
  isDataProvider(dataProvider, DataProviderLegacy.MX) ? 'MX' : startCase(dataProvider.toLowerCase());
