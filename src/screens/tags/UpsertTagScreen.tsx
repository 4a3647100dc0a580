import { useMemo } from 'react';
import { Form } from '@/components/forms/hook/Form';
import { useFormContext } from '@/components/forms/hook/FormContext';
import { TextField } from '@/components/forms/hook/TextField';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { showErrorAlert } from '@/lib/errors/alerts';
import { useLoading } from '@/lib/hooks/useLoading';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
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

function TagFields({ isNew, isDeleting }: { isNew: boolean; isDeleting: boolean }) {
  const { goBack } = useNavigation();
  const { values, isSubmitting, setFieldValue, handleSubmit } = useFormContext<TagValues>();

  return (
    <>
      <NavBar
        title={isNew ? 'Add tag' : 'Edit tag'}
        left={{ icon: 'x', onPress: goBack }}
        right={{ text: 'Save', enabled: !isDeleting, pending: isSubmitting, onPress: handleSubmit }}
      />
      <QelView aria-hidden className="items-center py-default">
        <TransactionTagLabel name={values.name.trim() || 'New tag'} color={values.color} />
      </QelView>
      <QelView className="gap-default rounded-lg bg-background-primary p-default shadow-sm">
        <TextField name="name" label="Name" autoFocus={isNew} returnKeyType="done" onSubmitEditing={handleSubmit} />
        <QelText size="sm" weight="medium" color="secondary">
          Color
        </QelText>
        <TagColorPicker value={values.color} onChange={(color) => setFieldValue('color', color)} />
      </QelView>
    </>
  );
}

/** Adds a tag, or edits one. */
export function UpsertTagScreen({ item, afterSave, onPressDelete }: UpsertTagScreenProps) {
  const { id, name, color, transactionCount = 0 } = item;
  const { goBack } = useNavigation();
  const { tags } = useTransactionTags();
  const schema = useMemo(() => getFormValidationSchema(tags, { id }), [tags, id]);
  const saveTag = useSaveTag(id);

  async function save(values: TagValues) {
    await saveTag(values);
    afterSave?.();
    goBack();
  }

  const [isDeleting, remove] = useLoading(async () => {
    try {
      if (id && (await onPressDelete?.(id, transactionCount))) goBack();
    } catch (error) {
      showErrorAlert(error);
    }
  });

  return (
    <Screen>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerClassName="p-gutter">
        <Form<TagValues>
          initialValues={{ name, color }}
          overrideValidationSchema={schema}
          onSubmit={save}
          className="w-full max-w-form gap-default self-center"
        >
          <TagFields isNew={!id} isDeleting={isDeleting} />
          {!!id && onPressDelete && (
            <QelButton variant="danger" size="lg" isLoading={isDeleting} disabled={isDeleting} onPress={() => remove()}>
              Delete tag
            </QelButton>
          )}
        </Form>
      </ScrollView>
    </Screen>
  );
}
