/*
 * Shows a web page in place of a provider's own and passes that page's messages to the caller. A
 * cover with a spinner lies over the page until its first fitting message arrives. If that takes
 * more than ten seconds, a text replaces the spinner, but the page keeps its chance to answer.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { useTimeoutWhen } from '@/lib/hooks/useTimeoutWhen';
import { WebPage } from '@/platform/WebPage';
import { useTheme } from '@/theme/useTheme';

const PATIENCE_MS = 10_000;

/** What the page says: the provider that it stands in for, and one of that provider's own events. */
export type StandInMessage = { provider: string; type: string } & Record<string, unknown>;

export interface StandInPageProps {
  url: string;
  provider: 'plaid' | 'finicity' | 'mx' | 'coinbase';
  onMessage: (message: StandInMessage) => void;
  /** Gives the wait for the page a way out. */
  onCancel?: () => void;
}

/**
 * `typeof null` is "object" too, and `in` would throw on null, hence the check between them.
 */
const isMessage = (message: unknown): message is StandInMessage =>
  typeof message === 'object' && message !== null && 'provider' in message && 'type' in message;

/** The household server's page that takes the place of a provider's own. */
export function StandInPage({ url, provider, onMessage, onCancel }: StandInPageProps) {
  const { uiTheme } = useTheme();
  // Worked out once, on the first render, so a later change of theme or url doesn't reload the
  // page in the middle of a flow. A url with "?a=1" gets "&theme=" added, one without a query
  // "?theme=".
  const [address] = useState(() => `${url}${url.includes('?') ? '&' : '?'}theme=${uiTheme}`);
  const [isReady, setIsReady] = useState(false);
  const [isLate, setIsLate] = useState(false);
  // Being late changes only what the cover shows. A message that comes afterwards still lifts it.
  useTimeoutWhen(!isReady, PATIENCE_MS, () => setIsLate(true));

  function receive(message: unknown) {
    // Messages of another shape or for another provider are dropped, and they don't count as a
    // sign that the page is ready.
    if (!isMessage(message) || message.provider !== provider) return;
    setIsReady(true);
    onMessage(message);
  }

  // The cover lies over the page and doesn't replace it, because the page has to be mounted to
  // load and send its first message.
  return (
    <View className="flex-1">
      <WebPage url={address} title="Connect an institution" onMessage={receive} />
      {!isReady && (
        <View
          className="items-center justify-center gap-xl bg-background-page p-xl"
          style={StyleSheet.absoluteFill}
          aria-live="polite"
        >
          {isLate ? <QelText className="text-center">The connection page doesn’t answer.</QelText> : <QelSpinner />}
          {onCancel && <QelButton onPress={onCancel}>Cancel</QelButton>}
        </View>
      )}
    </View>
  );
}
