/*
 * Wraps the dashboard's children in a scroll view with pull to refresh, and passes what it learns
 * from scrolling two ways: to the review request when the end is near, and to the scroll store
 * that the widget list subscribes to. The store comes from context, so this must be drawn inside a
 * DashboardScrollProvider, or the hook throws.
 */
import type { PropsWithChildren } from 'react';
import { RefreshControl, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { isCloseToBottom } from '@/lib/hooks/isCloseToBottom';
import { useBottomInset } from '@/navigation/useBottomInset';
import { RequestReviewTrigger, useRequestReviewIfAppropriate } from '@/screens/appReview/useRequestReviewIfAppropriate';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import { useDashboardScrollContext } from './DashboardScrollContext';

type Props = PropsWithChildren<{ isRefreshing: boolean; onRefresh: () => void }>;

export function DashboardContent({ isRefreshing, onRefresh, children }: Props) {
  const theme = useTheme();
  const bottom = useBottomInset();
  const { setScrollInfo } = useDashboardScrollContext();
  const requestReview = useRequestReviewIfAppropriate(RequestReviewTrigger.Dashboard);

  function handleScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
    // Near the end this runs for each scroll event, not once per visit. The promise is let go with
    // `void`, so the position below is stored without waiting for it.
    if (isCloseToBottom(nativeEvent)) void requestReview();
    setScrollInfo({
      scrollY: nativeEvent.contentOffset.y,
      viewportHeight: nativeEvent.layoutMeasurement.height,
      contentHeight: nativeEvent.contentSize.height,
    });
  }

  return (
    <ScrollView
      testID="dashboard"
      onScroll={handleScroll}
      scrollEventThrottle={16}
      refreshControl={
        <RefreshControl
          refreshing={isRefreshing}
          onRefresh={onRefresh}
          tintColor={theme.variables.color.content.secondary}
        />
      }
      contentContainerClassName="px-gutter pt-default"
      contentContainerStyle={[PAGE_COLUMN, { paddingBottom: bottom + spacePx.sm }]}
    >
      {children}
    </ScrollView>
  );
}
