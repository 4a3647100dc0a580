/*
 * Turns the state of one account into a title for display. evaluateConnectionStatus picks the
 * status, and the label table gives its words; the table's Record type makes a status without a
 * label a compile error.
 */
import type { Maybe } from '@common/lib/guards';

export const ConnectionStatus = { Healthy: 'healthy', Disconnected: 'disconnected', Disabled: 'disabled' } as const;
export type ConnectionStatus = (typeof ConnectionStatus)[keyof typeof ConnectionStatus];

export const CONNECTION_STATUS_LABELS: Record<ConnectionStatus, string> = {
  healthy: 'Healthy',
  disconnected: 'Disconnected',
  disabled: 'Disabled',
};

interface State {
  updateRequired?: Maybe<boolean>;
  /** When the data provider gave up this one account, while its login went on working. */
  dataProviderDeactivatedAt?: Maybe<string>;
}

function evaluateConnectionStatus({ updateRequired, dataProviderDeactivatedAt }: State) {
  // Comes first, so a deactivated account reads "Disabled" even when updateRequired is true as
  // well.
  if (dataProviderDeactivatedAt) return ConnectionStatus.Disabled;
  return updateRequired ? ConnectionStatus.Disconnected : ConnectionStatus.Healthy;
}

export const evaluateConnectionStatusTitle = (state: State) =>
  CONNECTION_STATUS_LABELS[evaluateConnectionStatus(state)];
