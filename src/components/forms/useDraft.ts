import { useState } from 'react';
import { useUnmount } from '@/lib/hooks/useUnmount';

type Draft<Value> = { value: Value; isSent?: boolean };

/**
 * For a field that saves by itself: when it is left, or when its screen closes while the person is still typing.
 * `save` gets a changed value, and tells of a failure by itself. What it answers false for stays in the field, and is
 * sent again when that is left the next time; for any other answer the field shows `stored` again.
 */
export function useDraft<Value>(stored: Value, save: (value: Value) => Promise<unknown>) {
  const [draft, setDraft] = useState<Draft<Value>>();

  async function finish() {
    if (!draft || draft.isSent) return;
    const { value } = draft;
    const sent = { value, isSent: true };
    setDraft(sent);
    const isSaved = value === stored || (await save(value)) !== false;
    // What was typed since then stays.
    setDraft((current) => (current === sent ? (isSaved ? undefined : { value }) : current));
  }
  useUnmount(() => void finish());

  return {
    value: draft ? draft.value : stored,
    change: (value: Value) => setDraft({ value }),
    finish: () => void finish(),
  };
}
