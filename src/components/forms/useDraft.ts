import { useState } from 'react';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { isOutcomeUnknown } from '@/lib/errors/errors';
import { useUnmount } from '@/lib/hooks/useUnmount';

interface Draft<Value> {
  value: Value;
  /** What was stored when the person began to write over it. */
  opened: Value;
  isSent?: boolean;
}

/**
 * For a field that saves by itself: when it is left, or when its screen closes while the person is still typing.
 * `save` gets a changed value with the one that it was written over. A rejection is told. What may not have been saved,
 * because the answer was lost or `save` has answered false, stays in the field, and is sent again when that is left the next
 * time; otherwise the field shows `stored` again.
 */
export function useDraft<Value>(stored: Value, save: (value: Value, opened: Value) => Promise<unknown>) {
  const [draft, setDraft] = useState<Draft<Value>>();

  async function hasEnded(value: Value, opened: Value) {
    try {
      return (await save(value, opened)) !== false;
    } catch (failure) {
      alertFailedWrite(failure);
      return !isOutcomeUnknown(failure);
    }
  }

  async function finish() {
    if (!draft || draft.isSent) return;
    const { value, opened } = draft;
    const sent = { ...draft, isSent: true };
    setDraft(sent);
    const isSaved = value === stored || value === opened || (await hasEnded(value, opened));
    setDraft((current) => {
      if (current === sent) return isSaved ? undefined : { value, opened };
      // What was typed since then stays.
      return current && isSaved ? { ...current, opened: value } : current;
    });
  }
  useUnmount(() => void finish());

  return {
    value: draft ? draft.value : stored,
    change: (value: Value) => setDraft((current) => ({ value, opened: current ? current.opened : stored })),
    finish: () => void finish(),
  };
}
