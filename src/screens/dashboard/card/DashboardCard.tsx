import { useEffect, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { OUT_OF_REACH } from '@/components/kit/layout/outOfReach';
import { QelPressable } from '@/components/qel/QelPressable';
import { DASHBOARD_REFRESH } from '@/lib/events/eventNames';
import { useEventListener } from '@/lib/events/useEventListener';
import { DashboardCardHeader, type DashboardCardHeaderProps } from './DashboardCardHeader';

export interface WidgetError {
  title?: string;
  message?: string;
}

interface RefreshProps {
  /** Reloads the card's data when the dashboard is refreshed. */
  getData?: () => Promise<unknown>;
  onRefreshStarted?: () => void;
  onRefreshCompleted?: () => void;
}

interface DashboardCardProps extends RefreshProps, DashboardCardHeaderProps {
  isLoading?: boolean;
  /** In place of the spinner. One as tall as the content keeps the cards below from moving. */
  loadingView?: ReactNode;
  widgetError?: WidgetError | null;
  /** The card holds sample figures: it is dimmed and out of reach. */
  showEmptyState?: boolean;
  hideHeader?: boolean;
  headerStyle?: StyleProp<ViewStyle>;
  headerChildren?: ReactNode;
  testID?: string;
}

const SURFACE = 'grow overflow-hidden rounded-lg bg-background-primary shadow-sm';

function useRefresh({ getData, onRefreshStarted, onRefreshCompleted }: RefreshProps) {
  const [isReloading, setIsReloading] = useState(false);
  const isMounted = useRef(true);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);

  async function refresh({ showLoading = false }) {
    if (!getData) return;
    onRefreshStarted?.();
    if (showLoading) setIsReloading(true);
    // The card's own query tells of a failure.
    await getData().catch(() => undefined);
    // A card that has gone would enter the coordinator again, and hold back every later refresh.
    if (!isMounted.current) return;
    setIsReloading(false);
    onRefreshCompleted?.();
  }
  useEventListener(DASHBOARD_REFRESH, refresh);

  return [isReloading, refresh] as const;
}

/** The frame of a widget: its header, its loading and failing looks, and its part in the dashboard's refresh. */
export function DashboardCard(props: DashboardCardProps) {
  const { isLoading, loadingView, widgetError, showEmptyState = false, onPress } = props;
  const [isReloading, refresh] = useRefresh(props);

  function drawBody() {
    if (isLoading || isReloading) return loadingView ?? <LoadingArea />;
    if (!widgetError) return props.children;
    return (
      <InlineError
        {...widgetError}
        className="grow"
        onRetry={props.getData && (() => refresh({ showLoading: true }))}
      />
    );
  }

  const content = (
    <>
      {!props.hideHeader && (
        <DashboardCardHeader {...props} style={props.headerStyle}>
          {props.headerChildren}
        </DashboardCardHeader>
      )}
      {drawBody()}
    </>
  );

  return (
    <View
      testID={props.testID}
      className="mb-sm grow"
      style={[showEmptyState && styles.sample, props.style]}
      {...(showEmptyState && OUT_OF_REACH)}
    >
      {onPress ? (
        // Keyboards and screen readers get the header's button, so that the card may hold others.
        <QelPressable
          role="none"
          accessible={false}
          tabIndex={-1}
          disabled={showEmptyState}
          onPress={onPress}
          className={SURFACE}
        >
          {content}
        </QelPressable>
      ) : (
        <View className={SURFACE}>{content}</View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ sample: { opacity: 0.5, pointerEvents: 'none' } });
