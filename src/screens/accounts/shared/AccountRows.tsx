import type { PropsWithChildren } from 'react';
import { Field } from '@/components/forms/Field';
import { RowGroup } from '@/components/forms/RowGroup';
import { getTodayISODate } from '@common/lib/dates';

/** What a form asks about an account first, and last of it since when the household has it. */
export const AccountRows = ({ children }: PropsWithChildren) => (
  <RowGroup>
    {children}
    <Field.Date
      name="heldSince"
      label="Yours since"
      placeholder="Always"
      description="Sets when your net worth begins to count it."
      maxDate={getTodayISODate()}
    />
  </RowGroup>
);
