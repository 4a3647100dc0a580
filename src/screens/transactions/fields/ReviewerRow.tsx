/*
 * Lets the user pick a household member, or anyone, as reviewer.
 */
import { InputRow } from '@/components/forms/InputRow';
import { useHouseholdUsers } from '@/screens/household/shared/useHouseholdUsers';
import { NEEDS_REVIEW_BY } from '@common/copy/needsReviewBy';
import type { Maybe } from '@common/lib/guards';
import { ANYONE_VALUE } from '@common/lib/transactionFilters/reviewStatus';

/** Who is asked to review a transaction; null is anyone. */
export function ReviewerRow({ value, onChange }: { value: Maybe<string>; onChange: (userId: string | null) => void }) {
  // The picker needs a plain value for "anyone", so null goes in as ANYONE_VALUE and is turned
  // back into null on the way out. Callers therefore don't meet the placeholder value.
  const [{ users }] = useHouseholdUsers();
  return (
    <InputRow.Picker
      title="Needs review by"
      value={value ?? ANYONE_VALUE}
      options={[
        { value: ANYONE_VALUE, label: NEEDS_REVIEW_BY.ANYONE_OPTION },
        ...users.map(({ id, displayName }) => ({ value: id, label: displayName })),
      ]}
      showDivider
      onChange={(chosen: string) => onChange(chosen === ANYONE_VALUE ? null : chosen)}
    />
  );
}
