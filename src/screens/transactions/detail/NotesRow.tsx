import { useState } from 'react';
import { InputRow } from '@/components/forms/InputRow';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { NOTES_INPUT_PROPS } from '../fields/formFields';

/** Saves when the field is left, or when its screen closes while the person is still typing. */
export function NotesRow({ notes, onSave }: { notes: string; onSave: (notes: string) => void }) {
  const [draft, setDraft] = useState<string>();

  function save() {
    if (draft !== undefined && draft.trim() !== notes) onSave(draft.trim());
    setDraft(undefined);
  }
  useUnmount(save);

  return (
    <InputRow.Text
      {...NOTES_INPUT_PROPS}
      title="Notes"
      value={draft ?? notes}
      showDivider
      onChange={setDraft}
      onBlur={save}
    />
  );
}
