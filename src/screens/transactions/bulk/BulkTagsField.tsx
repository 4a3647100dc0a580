import { useFormContext } from '@/components/forms/FormContext';
import { InputRow } from '@/components/forms/InputRow';
import { TransactionTagInput } from '@/screens/tags/TransactionTagInput';
import type { BulkFormValues } from './bulkForm';

type Props = { initialTagIds: string[] | undefined; isLoading: boolean; onRetry: () => void };

/** Starts from the tags that all of the selection carry, and can't be edited until they are known. */
export function BulkTagsField({ initialTagIds, isLoading, onRetry }: Props) {
  const { values, setFieldValue } = useFormContext<BulkFormValues>();

  if (!initialTagIds) {
    return (
      <InputRow.Button
        showDivider
        title="Tags"
        loading={isLoading}
        disabled={isLoading}
        placeholder={isLoading ? '' : "Couldn't load. Try again"}
        onPress={onRetry}
      />
    );
  }
  return (
    <TransactionTagInput selectedIds={values.tags ?? initialTagIds} onChange={(ids) => setFieldValue('tags', ids)} />
  );
}
