/*
 * A notes row that saves its trimmed text when the field is left, and shows an error after an
 * unsuccessful save for as long as the draft differs from the stored note.
 */
import { useState } from 'react';
import { InputRow } from '@/components/forms/InputRow';
import { useDraft } from '@/components/forms/useDraft';
import { NOTES_INPUT_PROPS } from '../fields/formFields';

type Props = {
  notes: string;
  /** Answers whether the note was saved, and has told of a failure itself. */
  onSave: (notes: string, previousNotes: string) => Promise<boolean | undefined>;
};

export function NotesRow({ notes, onSave }: Props) {
  const [hasFailed, setHasFailed] = useState(false);
  const draft = useDraft(notes, async (text, opened) => {
    setHasFailed(false);
    // Text that differs only by outer spaces counts as saved without a request: " Lunch " over
    // "Lunch" sends nothing. An `undefined` answer counts as not saved.
    const isSaved = text.trim() === opened || Boolean(await onSave(text.trim(), opened));
    setHasFailed(!isSaved);
    return isSaved;
  });

  return (
    <InputRow.Text
      {...NOTES_INPUT_PROPS}
      title="Notes"
      value={draft.value}
      error={hasFailed && draft.value.trim() !== notes ? 'This note may not be saved yet.' : undefined}
      showDivider
      onChange={draft.change}
      onBlur={draft.finish}
    />
  );
}
