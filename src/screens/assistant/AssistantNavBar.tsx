/*
 * Draws the assistant's top bar, with a menu, a title and a close button, and decides where
 * closing leads. The title and its loading state come as props, while the thread, the consent
 * state and the reasoning state come from the screen's context. Closing puts the keyboard away,
 * reports the event with what the reasoning state holds at that moment, and only then navigates.
 */
import { Keyboard, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ContextMenu } from '@/components/kit/overlays/ContextMenu';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { BarIconButton } from '@/navigation/bars/BarIconButton';
import { CommandName } from '@/navigation/layer/types';
import { useNavigationContext } from '@/navigation/NavigationContext';
import { openDestination } from '@/navigation/roots/openDestination';
import { returnToLeftPlace } from '@/navigation/roots/place';
import { getRouteForName } from '@/navigation/routeRegistry';
import { useNavigation } from '@/navigation/useNavigation';
import { useTheme } from '@/theme/useTheme';
import { AssistantEventNames } from '@common/constants/analytics';
import { AssistantGradientTitleContent } from './AssistantGradientTitle';
import { useAssistantScreenContext } from './AssistantScreenContext';
import { getReasoningCloseProperties } from './reasoning/reasoningState';
import { useAssistantMenu } from './useAssistantMenu';

/**
 * Closes the screen. One that stands at the bottom of a tab can't close, and gives way to the first tab, or beside the
 * sidebar to what was there before.
 */
function useLeave() {
  const theme = useTheme();
  const { commandUsedToShowScreen } = useNavigationContext();
  const { goBack, selectTab, isIpadSplitView } = useNavigation();
  // Just a screen that was pushed or shown as a modal has something below it to go back to.
  const isOpened = commandUsedToShowScreen === CommandName.ShowModal || commandUsedToShowScreen === CommandName.Push;

  return () => {
    if (isOpened) return goBack();
    // A true result means that the earlier place has been opened, and nothing more is to be done.
    // Otherwise the dashboard is next.
    if (isIpadSplitView && returnToLeftPlace(theme)) return;
    // Outside the split view this is false, so a phone goes straight to its first tab. The split
    // view does the same if no Dashboard route is found.
    const dashboard = isIpadSplitView && getRouteForName('Dashboard');
    if (dashboard) openDestination(dashboard, theme);
    else selectTab(0);
  };
}

interface Props {
  title?: string;
  isTitleLoading?: boolean;
}

export function AssistantNavBar({ title, isTitleLoading = false }: Props) {
  const { top } = useSafeAreaInsets();
  const { threadId, source, isFirstWelcomeMessage, shouldShowOptInModal, reasoningStateRef } =
    useAssistantScreenContext();
  const actions = useAssistantMenu();
  const leave = useLeave();

  function close() {
    Keyboard.dismiss();
    // The state is in a ref, which is read on closing, so its changes needn't redraw the bar.
    const reasoning = getReasoningCloseProperties(reasoningStateRef.current);
    track(AssistantEventNames.AssistantModalClosed, { thread_id: threadId, source, ...reasoning });
    leave();
  }

  function drawTitle() {
    // A new chat has no thread id and shows the assistant's own title, even if the caller passes a
    // title. The same goes for a member who has yet to consent.
    if (!threadId || !title || shouldShowOptInModal) {
      return <AssistantGradientTitleContent isFirstWelcomeMessage={isFirstWelcomeMessage} />;
    }
    // The screen passes a placeholder as the title while the subject loads, so this check must
    // come before the text is drawn.
    if (isTitleLoading) return <QelSkeleton className="h-5 w-[150px] self-center" />;
    return (
      <QelText role="heading" aria-level={1} size="lg" weight="medium" numberOfLines={1} className="text-center">
        {title}
      </QelText>
    );
  }

  return (
    <View className="android:pt-xs" style={{ paddingTop: top }}>
      <View className="h-14 flex-row items-center gap-xs px-2xs">
        <ContextMenu actions={actions}>
          <BarIconButton icon="more-horizontal" />
        </ContextMenu>
        <View className="flex-1">{drawTitle()}</View>
        <BarIconButton icon="x" onPress={close} />
      </View>
    </View>
  );
}
