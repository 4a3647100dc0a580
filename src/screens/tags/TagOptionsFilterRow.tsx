/*
 * Feeds the household's tags into the general filter row, each with its color dot. The whole tag
 * travels along as `fields`, from which the pill in the subtitle takes the color for its own dot.
 */
import { FormFilterPill } from '@/components/forms/filters/FormFilterPill';
import { FormOptionsFilterRow, type FormOptionsFilterRowProps } from '@/components/forms/filters/FormOptionsFilterRow';
import { Dot } from '@/components/kit/feedback/Dot';
import { DOT_SIZE_PT, type TransactionTag } from './tags';
import { useTransactionTags } from './useTransactionTags';

export function TagOptionsFilterRow(props: FormOptionsFilterRowProps) {
  const { tags, isLoadingInitialData, hasFailed, refetch } = useTransactionTags();
  // The caller's props are spread last, so they win over the ones set here. A retry is offered
  // only after a failed load.
  return (
    <FormOptionsFilterRow
      options={tags.map((tag) => ({
        title: tag.name,
        value: tag.id,
        icon: <Dot size={DOT_SIZE_PT} color={tag.color} />,
        fields: tag,
      }))}
      isLoadingOptions={isLoadingInitialData}
      onRetryOptions={hasFailed ? refetch : undefined}
      subtitle={
        <FormFilterPill<TransactionTag>
          fieldName={props.name}
          renderLeft={({ fields }) => fields && <Dot size={8} color={fields.color} />}
        />
      }
      {...props}
    />
  );
}
