import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useRef } from 'react';
import { AppStateStatus, onAppStateChange } from '@/platform/appState';
import { triggerHaptic } from '@/platform/haptics';
import { followMessages } from './followMessages';
import { isOptimisticId } from './optimisticIds';

/** So long a reply is still heard after its screen has closed. */
const KEEP_ALIVE_MS = 120_000;
/** While a reply is awaited, a longer silence means that news was lost. */
const LONGEST_SILENCE_MS = 5000;
const MAX_FETCHES_IN_A_ROW = 5;
/** News of the thread and of its messages come apart, in either order. */
const LONGEST_GAP_MS = 1000;

interface Options {
  /** The member has consented, so there may be news. */
  isOn: boolean;
  threadId: string | undefined;
  isAwaitingReply: boolean;
  /** The thread has its reply, but the app hasn't: news was lost, or overtook other news. */
  isBehind: boolean;
  refetch: () => Promise<unknown>;
}

/** Keeps the open thread current, and fetches it again where news may have been lost. */
export function useLiveThread({ isOn, threadId, isAwaitingReply, isBehind, refetch }: Options) {
  const client = useApolloClient();
  const createdCount = useRef(0);
  const silence = useRef<ReturnType<typeof setTimeout>>(undefined);
  const getState = useEffectEvent(() => ({
    realThreadId: isOptimisticId(threadId) ? undefined : threadId,
    isAwaitingReply,
  }));

  const fetchAgain = useEffectEvent(async () => {
    if (!getState().realThreadId) return;
    for (let round = 0, before = -1; before !== createdCount.current && round < MAX_FETCHES_IN_A_ROW; round += 1) {
      // An answer that was read before a message came takes that message away again.
      before = createdCount.current;
      // After a failure, the next silence brings another try.
      await refetch().catch(() => undefined);
    }
  });

  const waitForNews = useEffectEvent(() => {
    clearTimeout(silence.current);
    if (getState().isAwaitingReply) silence.current = setTimeout(catchUp, LONGEST_SILENCE_MS);
  });

  const catchUp = useEffectEvent(() => {
    if (!getState().isAwaitingReply) return;
    waitForNews();
    void fetchAgain();
  });

  useEffect(() => {
    waitForNews();
    return () => clearTimeout(silence.current);
  }, [isAwaitingReply, threadId]);

  useEffect(() => {
    if (!isBehind) return;
    const gap = setTimeout(() => void fetchAgain(), LONGEST_GAP_MS);
    return () => clearTimeout(gap);
  }, [isBehind, threadId]);

  useEffect(() => onAppStateChange((status) => status === AppStateStatus.Active && catchUp()), []);

  useEffect(() => {
    if (!isOn) return;
    let isShowing = true;
    let lastThreadId: string | undefined;
    const stop = followMessages(client, {
      getThreadId: () => (isShowing ? getState().realThreadId : lastThreadId),
      onMessage(message, isNew) {
        if (!isShowing) return;
        if (isNew) createdCount.current += 1;
        if (isNew && message.__typename !== 'UserMessage') triggerHaptic('impactHeavy');
        waitForNews();
      },
      onConnected: () => isShowing && catchUp(),
    });
    return () => {
      const { realThreadId, isAwaitingReply: isReplyDue } = getState();
      isShowing = false;
      lastThreadId = realThreadId;
      if (isReplyDue && realThreadId) setTimeout(stop, KEEP_ALIVE_MS);
      else stop();
    };
  }, [client, isOn]);
}
