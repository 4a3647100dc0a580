/*
 * Shows the support chat in a confined web page and hands it the member's details once both sides
 * are ready. The page reports through onMessage that it has loaded, while useDecagon fetches the
 * token and the institutions; an effect waits for all of these and then posts them with
 * initializeWidget. A loading area covers the page until its message arrives, and a timeout turns
 * a page that stays silent into an error with a retry. Addresses that the page wants to leave for
 * go to the system.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { track } from '@/lib/analytics/analytics';
import { captureMessage } from '@/lib/errors/errorService';
import { stripQuery } from '@/lib/errors/redact';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useTimeoutWhen } from '@/lib/hooks/useTimeoutWhen';
import { resolveUrl } from '@/lib/rest/http';
import { getSession } from '@/lib/rest/session';
import { settings } from '@/lib/settings';
import { getSystemAppearance } from '@/platform/appearance';
import { ConfinedPage, type ConfinedPageHandle } from '@/platform/ConfinedPage';
import { openWithSystem } from '@/platform/urlOpener';
import { useTheme } from '@/theme/useTheme';
import { AnalyticsEventNames } from '@common/constants/analytics';
import { initializeWidget, isLoadedMessage, type PrefilledInstitutionData } from './chatMessages';
import { useDecagon } from './useDecagon';

/** The household server's own chat. */
const CHAT_PAGE = '/support/chat';
/**
 * In milliseconds, so the page has 20 seconds to say that it has loaded.
 */
const LONGEST_LOAD_MS = 20_000;
const OPENABLE = /^(https?|mailto|tel):/i;

function leave(url: string) {
  const reportFailure = () =>
    captureMessage(`Error opening URL from Decagon Chat: ${stripQuery(url)}`, { level: 'warning' });
  // An address with another scheme is reported and not opened, and so is one that the system fails
  // to open. The query is stripped first, so that what it carries stays out of the report.
  if (OPENABLE.test(url)) openWithSystem(url).catch(reportFailure);
  else reportFailure();
}

/** The chat with support, which is a page of the web. */
export function DecagonChatScreen({
  prefilledInstitutionData,
}: {
  prefilledInstitutionData?: PrefilledInstitutionData;
}) {
  const page = useRef<ConfinedPageHandle>(null);
  const { uiTheme } = useTheme();
  // Chosen once: with another address the page would begin anew. By itself it follows the system's appearance.
  const [url] = useState(() => {
    const theme = uiTheme === getSystemAppearance() ? '' : `?theme=${uiTheme}`;
    // An address from the settings wins and is used as it stands, without the theme. Otherwise the
    // path is resolved against the session's API address, and a dark theme on a light system gives
    // "/support/chat?theme=dark".
    return settings.supportChatUrl || resolveUrl(getSession().apiUrl, CHAT_PAGE + theme);
  });
  const [isLoaded, setIsLoaded] = useState(false);
  const [hasFailed, setHasFailed] = useState(false);
  const isIssIntegrationEnabled = useIsFeatureFlagOn('feat-support-decagon_iss_integration-web_mobile', 'on');
  const { decagonToken, userEmail, userFullName, institutions, institutionsLoading } = useDecagon({
    isChatOpen: true,
    isIssIntegrationEnabled,
  });
  // The void makes the effect return nothing, since React would take a returned value for a
  // cleanup function.
  useEffect(() => void track(AnalyticsEventNames.SupportChatModalViewed, { chatType: 'decagon' }), []);

  useEffect(() => {
    // Messages posted before the page has loaded could be lost, and a half-filled introduction
    // would leave out the institutions. When one of the dependencies changes later, the whole
    // introduction is posted again.
    if (!isLoaded || !decagonToken || institutionsLoading || !page.current) return;
    initializeWidget(page.current, { decagonToken, userEmail, userFullName, institutions, prefilledInstitutionData });
  }, [isLoaded, decagonToken, userEmail, userFullName, institutions, institutionsLoading, prefilledInstitutionData]);
  // Runs only while the page is neither loaded nor failed. A retry sets hasFailed back to false,
  // which makes the condition true again and starts a new wait.
  useTimeoutWhen(!isLoaded && !hasFailed, LONGEST_LOAD_MS, () => setHasFailed(true));

  return (
    <Screen screenError={hasFailed && { onRetry: () => setHasFailed(false) }}>
      <View className="flex-1 pb-sm">
        <ConfinedPage
          ref={page}
          title="Support chat"
          url={url}
          keepsStorage={Boolean(settings.supportChatUrl)}
          onMessage={(text) => isLoadedMessage(text) && setIsLoaded(true)}
          onLeave={leave}
        />
      </View>
      {!isLoaded && (
        <View className="bg-background-page" style={StyleSheet.absoluteFill}>
          <LoadingArea />
        </View>
      )}
    </Screen>
  );
}
