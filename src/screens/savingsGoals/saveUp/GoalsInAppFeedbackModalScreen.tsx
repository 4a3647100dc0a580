/*
 * Shows the feedback form in a web view, with a loading cover on top until the page reports that
 * it has loaded. The page has to be mounted beneath the cover from the start, since its own onLoad
 * is what removes it.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { track } from '@/lib/analytics/analytics';
import { resolveUrl } from '@/lib/rest/http';
import { getSession } from '@/lib/rest/session';
import { settings } from '@/lib/settings';
import { WebPage } from '@/platform/WebPage';
import { SavingsGoalsEventNames } from '@common/constants/analytics';

/** The feedback form, which is a page of the web. */
export function GoalsInAppFeedbackModalScreen() {
  // Only ever goes from false to true, so a later load inside the page doesn't bring the cover
  // back.
  const [isLoaded, setIsLoaded] = useState(false);
  // Records the view on mount, not on each render. The void discards track's result, because React
  // would take a returned value for a cleanup function.
  useEffect(() => void track(SavingsGoalsEventNames.GoalsV3FeedbackModalViewed), []);

  return (
    <Screen>
      <View className="flex-1 pb-sm">
        <WebPage
          title="Goals feedback"
          url={resolveUrl(getSession().apiUrl, settings.goalsFeedbackUrl)}
          onLoad={() => setIsLoaded(true)}
        />
      </View>
      {!isLoaded && (
        <View className="bg-background-primary" style={StyleSheet.absoluteFill}>
          <LoadingArea />
        </View>
      )}
    </Screen>
  );
}
