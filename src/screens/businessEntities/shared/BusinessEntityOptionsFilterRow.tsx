/*
 * Offers the businesses and the household as choices in a filter form, with the chosen ones shown
 * as pills. Options come from a hook, which also says whether loading failed and how to retry.
 */
import { FormFilterPill } from '@/components/forms/filters/FormFilterPill';
import { FormOptionsFilterRow, type FormOptionsFilterRowProps } from '@/components/forms/filters/FormOptionsFilterRow';
import { BUSINESS_ENTITY_HOUSEHOLD_LABEL } from '@common/lib/businessEntitySet';
import { BusinessEntityIcon } from './BusinessEntityIcon';
import type { BusinessEntityOption } from './businessEntityOptions';
import { useBusinessEntityOptions } from './useBusinessEntityOptions';

/**
 * Shared by the list and the pills. The list's icon size of 14 gives an outlined folder, the
 * pill's 10 a solid one.
 */
const renderIcon = ({ value, logoUrl, color }: BusinessEntityOption, size: number, iconSize: number) => (
  <BusinessEntityIcon value={value} logoUrl={logoUrl} color={color} size={size} iconSize={iconSize} borderRadius={4} />
);

/** Drawn only for a household that has a business. */
export function BusinessEntityOptionsFilterRow(props: Omit<FormOptionsFilterRowProps, 'title'>) {
  const { options, hasFailed, refetch } = useBusinessEntityOptions({
    noneOptionLabel: BUSINESS_ENTITY_HOUSEHOLD_LABEL,
  });
  // The household alone is no choice worth filtering by. After a failure the row stays, so that
  // the retry can be reached.
  if (options.length <= 1 && !hasFailed) return null;

  return (
    <FormOptionsFilterRow
      options={options.map((entity) => ({
        title: entity.label,
        value: entity.value,
        fields: entity,
        icon: renderIcon(entity, 24, 14),
      }))}
      onRetryOptions={hasFailed ? refetch : undefined}
      subtitle={
        <FormFilterPill<BusinessEntityOption>
          fieldName={props.name}
          renderLeft={({ fields }) => fields && renderIcon(fields, 16, 10)}
        />
      }
      {...props}
      title="Business"
    />
  );
}
