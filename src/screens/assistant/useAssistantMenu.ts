/*
 * Builds the actions of the assistant's context menu from the open thread, the list of threads and
 * whether the member may chat. Starting a new chat and a successful deletion end the same way, by
 * clearing the open thread through the screen's context. Deletion first passes through a
 * confirmation alert, then a write to the server.
 */
import type { ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { PreferencesAISettingsScreenRoute } from '@/screens/aiFeatures/routes';
import { useAiFeaturesEnabled } from '@/screens/aiFeatures/useAiFeaturesEnabled';
import { useIsAssistantRateLimited } from '@/screens/aiFeatures/useIsAssistantRateLimited';
import { AssistantEventNames } from '@common/constants/analytics';
import { ASSISTANT } from '@common/copy/assistant';
import { Common_DeleteMessageThreadDocument, Common_GetMessageThreadsDocument } from '@common/generated/graphql';
import { useAssistantScreenContext } from './AssistantScreenContext';
import { SelectThreadScreenRoute } from './routes';
import { isOptimisticId } from './thread/optimisticIds';

const { TITLE, DESCRIPTION } = ASSISTANT.DELETE_THREAD_CONFIRMATION;

/** Deletes the open chat once the member has confirmed it. It stays if the server doesn't say that it's gone. */
function useDeleteThread(threadId: string | undefined, onDeleted: () => void) {
  // The list of threads is fetched again as part of the write, so onDeleted is meant to run when
  // the history no longer offers the deleted chat.
  const deleteThread = useWrite(Common_DeleteMessageThreadDocument, {
    refetchQueries: [Common_GetMessageThreadsDocument],
    awaitRefetchQueries: true,
  });

  async function run(id: string) {
    // Tracked before the write, so a confirmed deletion counts even if the server then refuses it.
    track(AssistantEventNames.AssistantChatDeletedClicked, { thread_id: id });
    try {
      await deleteThread({ id });
      onDeleted();
    } catch (error) {
      alertFailedWrite(error);
    }
  }

  // Without a thread this does nothing. Otherwise it only opens the alert, and the write starts
  // from the Delete button.
  return () =>
    threadId &&
    showAlert(TITLE, DESCRIPTION, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Delete', style: 'destructive', onPress: () => void run(threadId) },
    ]);
}

export function useAssistantMenu(): ContextMenuAction[] {
  const { threadId, setThreadId, messageThreads, shouldShowOptInModal } = useAssistantScreenContext();
  const { navigate, showModal } = useNavigation();
  const { isAiFeaturesEnabled } = useAiFeaturesEnabled();
  const { isRateLimited } = useIsAssistantRateLimited();
  const startNewChat = () => setThreadId(undefined);
  const deleteThread = useDeleteThread(threadId, startNewChat);

  const canChat = isAiFeaturesEnabled && !shouldShowOptInModal;
  // A thread with an optimistic id has no id from the server yet, so there is nothing that a
  // deletion could name.
  const hasThread = canChat && threadId !== undefined && !isOptimisticId(threadId);

  // A rate limit greys this entry out, whereas a missing thread removes it.
  const newChat = { title: 'New chat', icon: 'create-new', disabled: isRateLimited, onPress: startNewChat } as const;
  const history = {
    title: 'View full chat history',
    icon: 'clock',
    onPress: () =>
      showModal(SelectThreadScreenRoute, {
        messageThreads,
        onSelectThread: setThreadId,
        onNewThread: startNewChat,
        threadId,
      }),
  } as const;
  const settings = {
    title: 'Settings',
    icon: 'settings',
    onPress() {
      track(AssistantEventNames.AssistantSettingsOpened, { thread_id: threadId });
      navigate(PreferencesAISettingsScreenRoute);
    },
  } as const;
  const deletion = { title: 'Delete this chat', icon: 'trash', style: 'destructive', onPress: deleteThread } as const;

  // With AI off or the opt-in still showing, only Settings is left. With no open thread but some
  // past ones, it is history and Settings; with a real thread open and past ones listed, all four
  // appear.
  return [
    ...(hasThread ? [newChat] : []),
    ...(canChat && messageThreads.length > 0 ? [history] : []),
    settings,
    ...(hasThread ? [deletion] : []),
  ];
}
