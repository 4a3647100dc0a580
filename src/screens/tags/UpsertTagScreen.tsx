/*
 * Edits the name and colour of a new or existing tag in a form, with a live preview above the
 * fields. The form context holds the values being edited: the preview reads them and the colour
 * picker writes to them. On submit they go through `useSaveTag`, then `afterSave` runs and the
 * screen closes. Whether `item` has an id decides the title, the write and the delete row.
 */
import { useMemo } from 'react';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { EditorForm } from '@/components/pages/EditorForm';
import { QelView } from '@/components/qel/QelView';
import { alertFailedWrite, alertUnlessRefused } from '@/lib/errors/alerts';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { ERROR_TITLE } from '@common/copy/general';
import { TagColorPicker } from './TagColorPicker';
import { getFormValidationSchema } from './tagFormSchema';
import { TransactionTagLabel } from './TransactionTagLabel';
import type { AfterSaveTag } from './useAddTag';
import type { DeleteTag } from './useDeleteTag';
import { useSaveTag, type TagValues } from './useSaveTag';
import { useTransactionTags } from './useTransactionTags';

type UpsertTagScreenProps = {
  /** Without an id, the values that a new tag starts with. */
  item: TagValues & { id?: string; transactionCount?: number };
  afterSave?: AfterSaveTag;
  onPressDelete?: DeleteTag;
};

/**
 * Reads the form's current values, so it follows typing before anything is saved. A name of spaces
 * alone trims to nothing and shows 'New tag'.
 */
function TagPreview() {
  const { values } = useFormContext<TagValues>();
  return (
    <QelView aria-hidden className="items-center py-xs">
      <TransactionTagLabel name={values.name.trim() || 'New tag'} color={values.color} />
    </QelView>
  );
}

function ColorChoice() {
  const { values, handleChangeField } = useFormContext<TagValues>();
  return (
    <QelView className="p-default">
      <TagColorPicker value={values.color} onChange={handleChangeField('color')} />
    </QelView>
  );
}

/** Adds a tag, or edits one. */
export function UpsertTagScreen({ item, afterSave, onPressDelete }: UpsertTagScreenProps) {
  const { id, name, color, transactionCount = 0 } = item;
  const { goBack } = useNavigation();
  const { tags } = useTransactionTags();
  // Gets the id so that an edited tag does not clash with its own name, and is rebuilt when the
  // tags arrive or change.
  const schema = useMemo(() => getFormValidationSchema(tags, { id }), [tags, id]);
  const saveTag = useSaveTag(id);

  async function save(values: TagValues, opened: TagValues) {
    // `afterSave` and `goBack` wait for this. An error that the handler throws again skips both
    // and leaves the editor open.
    await saveTag(values, opened).catch(alertUnlessRefused);
    afterSave?.();
    goBack();
  }

  const [isDeleting, remove] = useLoading(async () => {
    try {
      // A false answer means that the person declined, so the screen stays open. Without an id or
      // a handler nothing happens.
      if (id && (await onPressDelete?.(id, transactionCount))) goBack();
    } catch (error) {
      alertFailedWrite(error, { title: ERROR_TITLE, text: 'Please try again or report this issue.' });
    }
  });

  return (
    <Screen>
      <EditorForm<TagValues>
        title={id ? 'Edit tag' : 'Add tag'}
        submitTitle="Save"
        initialValues={{ name, color }}
        overrideValidationSchema={schema}
        onSubmit={save}
      >
        <TagPreview />
        <RowGroup>
          <Field.Text name="name" label="Name" autoFocus={!id} />
        </RowGroup>
        <RowGroup isList title="Color">
          <ColorChoice />
        </RowGroup>
        {!!id && onPressDelete && <DeleteRow title="Delete tag" isPending={isDeleting} onPress={() => void remove()} />}
      </EditorForm>
    </Screen>
  );
}
