import { useRef, useState } from 'react';

/** A review's decisions, which are taken back latest first. The functions keep their identity. */
export function useUndoRapidReviewManager<Action extends { undo: () => void }>() {
  const history = useRef<Action[]>([]);
  const [historySize, setHistorySize] = useState(0);

  const [operations] = useState(() => {
    function replace(actions: Action[]) {
      history.current = actions;
      setHistorySize(actions.length);
    }
    const removeFromHistory = (action: Action) => replace(history.current.filter((other) => other !== action));

    return {
      appendToHistory: (action: Action) => replace([...history.current, action]),
      /** For a decision that turned out not to hold, so there is nothing to undo. */
      removeFromHistory,
      clearHistory: () => replace([]),
      getLastAction: () => history.current.at(-1),
      undoAction() {
        const last = history.current.at(-1);
        if (!last) return;
        last.undo();
        removeFromHistory(last);
      },
    };
  });

  return { ...operations, historySize };
}
