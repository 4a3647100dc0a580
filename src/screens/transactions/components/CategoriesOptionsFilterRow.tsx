/*
 * Feeds the category options, with their loading and failure states, into the general options
 * filter row. The chosen categories appear below as pills, each led by its icon when it has one.
 */
import { FormFilterPill } from '@/components/forms/filters/FormFilterPill';
import { FormOptionsFilterRow, type FormOptionsFilterRowProps } from '@/components/forms/filters/FormOptionsFilterRow';
import { QelText } from '@/components/qel/QelText';
import type { Category } from '@/screens/categories/shared/useCategories';
import { useCategorySelectOptions } from '@/screens/categories/shared/useCategorySelectOptions';

export function CategoriesOptionsFilterRow(props: FormOptionsFilterRowProps) {
  // A retry is handed over only after a failure. The caller's props are spread last, so a prop
  // given there replaces the one set here.
  const { options, isLoadingInitialData, hasFailed, refetch } = useCategorySelectOptions();
  return (
    <FormOptionsFilterRow
      options={options}
      isLoadingOptions={isLoadingInitialData}
      onRetryOptions={hasFailed ? refetch : undefined}
      subtitle={
        <FormFilterPill<Category>
          fieldName={props.name}
          renderLeft={({ fields }) => !!fields?.icon && <QelText size="xs">{fields.icon}</QelText>}
        />
      }
      {...props}
    />
  );
}
