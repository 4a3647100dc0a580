import type { BaseTheme } from '@/theme/Theme';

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
