import { DateTime } from 'luxon';
import { useState } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useDispatch, useSelector } from '@/state/hooks';
import { getAssistantState } from '@/state/persistentUi/selectors';
import { closeThread, openThread } from '@/state/persistentUi/slice';

/** Which thread is open: the one remembered from earlier today, until another is opened or a new chat begun. */
export function useOpenThreadId() {
  const dispatch = useDispatch();
  const { threadId, openedAt } = useSelector(getAssistantState);
  const [outdated] = useState(() =>
    openedAt !== null && DateTime.fromMillis(openedAt).hasSame(DateTime.now(), 'day') ? undefined : openedAt,
  );

  const setThreadId = useStableCallback((id?: string) => {
    // The place that was kept in the other thread goes with it.
    dispatch(closeThread());
    if (id) dispatch(openThread(id));
  });

  return [threadId === null || openedAt === outdated ? undefined : threadId, setThreadId] as const;
}
