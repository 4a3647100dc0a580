/*
 * Loads the accounts that can be chosen and hands them to a form's filter row, with pills that
 * carry the account's logo.
 */
import { FormFilterPill } from '@/components/forms/filters/FormFilterPill';
import { FormOptionsFilterRow, type FormOptionsFilterRowProps } from '@/components/forms/filters/FormOptionsFilterRow';
import type { AccountFilters } from '@common/generated/graphql';
import { AccountLogo } from './AccountLogo';
import { useAccountSelectOptions, type AccountOption } from './useAccountSelectOptions';

export function AccountsOptionsFilterRow({
  filters,
  onlyOpen,
  ...props
}: FormOptionsFilterRowProps & { filters?: AccountFilters; onlyOpen?: boolean }) {
  // `filters` goes to the hook, while `onlyOpen` drops deactivated accounts from its result. A
  // retry is offered only if an error left no options, counted before `onlyOpen` is applied.
  const { options, isLoadingInitialData, error, refetch } = useAccountSelectOptions({ filters });
  return (
    <FormOptionsFilterRow
      options={onlyOpen ? options.filter(({ fields }) => !fields.deactivatedAt) : options}
      isLoadingOptions={isLoadingInitialData}
      onRetryOptions={error && options.length === 0 ? refetch : undefined}
      subtitle={
        <FormFilterPill<AccountOption['fields']>
          fieldName={props.name}
          renderLeft={({ fields }) => fields && <AccountLogo account={fields} size={16} />}
        />
      }
      {...props}
    />
  );
}
