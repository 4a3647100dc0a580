import { useState } from 'react';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { isOutcomeUnknown } from '@/lib/errors/errors';
import { useSubmission } from '@/lib/graphQl/useSubmission';
import { useSingleSubmission } from './form/useSingleSubmission';

interface Draft<Value> {
  value: Value;
  /** What was stored when the person began to write over it. */
  opened: { value: Value };
}

/**
 * For a field that saves by itself: when it is left, when its screen closes while the person is still typing, or when the app
 * is put away. `save` gets a changed value with the one that it was written over. A rejection is told. What may not have been
 * saved, because the answer was lost or `save` has answered false, stays in the field, and is sent again when that is left
 * the next time; otherwise the field shows `stored` again.
 */
export function useDraft<Value>(stored: Value, save: (value: Value, opened: Value) => Promise<unknown>) {
  const [draft, setDraft] = useState<Draft<Value>>();
  const submission = useSubmission(draft?.opened);

  async function saveDraft() {
    if (!draft) return;
    const { value } = draft;
    let hasEnded;
    try {
      hasEnded = await submission.run({ value }, async ({ value: before }) => value === before || save(value, before));
    } catch (failure) {
      alertFailedWrite(failure);
      hasEnded = !isOutcomeUnknown(failure);
    }
    // What was typed since then stays.
    if (hasEnded !== false) setDraft((current) => (current?.value === value ? undefined : current));
  }
  const { submitSoon } = useSingleSubmission(saveDraft, draft, () => draft !== undefined);

  return {
    value: draft ? draft.value : stored,
    change: (value: Value) => setDraft((current) => ({ value, opened: current?.opened ?? { value: stored } })),
    finish: submitSoon,
    cancel: () => setDraft(undefined),
  };
}
