import { useState } from 'react';
import { InputRow } from '@/components/forms/InputRow';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { NOTES_INPUT_PROPS } from '../fields/formFields';

type Props = {
  notes: string;
  /** Answers whether the note was saved, and has told of a failure itself. */
  onSave: (notes: string) => Promise<boolean>;
};

/**
 * Saves when the field is left, or when its screen closes while the person is still typing. A note that couldn't be
 * saved stays in the field, and is sent again when that is left the next time.
 */
export function NotesRow({ notes, onSave }: Props) {
  const [draft, setDraft] = useState<string>();
  const [hasFailed, setHasFailed] = useState(false);

  async function save() {
    const text = draft?.trim();
    setDraft(undefined);
    setHasFailed(false);
    if (text === undefined || text === notes || (await onSave(text))) return;
    setDraft((newerDraft) => newerDraft ?? text);
    setHasFailed(true);
  }
  useUnmount(() => void save());

  return (
    <InputRow.Text
      {...NOTES_INPUT_PROPS}
      title="Notes"
      value={draft ?? notes}
      error={hasFailed ? 'This note isn’t saved yet.' : undefined}
      showDivider
      onChange={setDraft}
      onBlur={() => void save()}
    />
  );
}
