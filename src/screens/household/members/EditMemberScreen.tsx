/*
 * Shows one member's financial profile as a form, editable for the household's owner and for the
 * member in question, disabled for other viewers. The profile is first turned into form values, in
 * which the number of dependents is text. On saving, the opened and the current values both go
 * through toInput and are compared, and the changes are sent under the member's id. Removal is the
 * caller's work: this screen offers the row and hands over goBack to be called afterwards. The
 * caller's onClose is tied to unmounting rather than to a button.
 */
import { View } from 'react-native';
import { Field } from '@/components/forms/Field';
import { Form } from '@/components/forms/Form';
import { getChanges } from '@/components/forms/getChanges';
import { NumericField } from '@/components/forms/NumericField';
import { RowGroup } from '@/components/forms/RowGroup';
import { Badge } from '@/components/kit/feedback/Badge';
import { Screen } from '@/components/kit/layout/Screen';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { EditorForm } from '@/components/pages/EditorForm';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { useNavigation } from '@/navigation/useNavigation';
import type { FinancialProfileFieldsFragment } from '@common/generated/graphql';
import {
  BIRTHDAY_DATE_FORMAT,
  EMPLOYMENT_STATUS_OPTIONS,
  getMaxBirthdayDate,
  MIN_BIRTHDAY_DATE,
  RELATIONSHIP_OPTIONS,
  TAX_FILING_STATUS_OPTIONS,
} from '../shared/financialProfile';
import { getDisplayHouseholdRole, isOwner } from '../shared/members';
import type { MemberWithProfile } from '../shared/memberSettings';
import { OwnershipAvatar } from '../shared/OwnershipAvatar';
import { UPDATE_FINANCIAL_PROFILE } from './documents';

/**
 * The generated numberOfDependents is omitted before being declared again as a string, because an
 * intersection of both types would leave a field that no text could be assigned to.
 */
type Values = Omit<FinancialProfileFieldsFragment, '__typename' | 'id' | 'numberOfDependents'> & {
  /** As typed. */
  numberOfDependents: string;
};

const NOT_SET = { placeholder: 'Not set' };

/**
 * Turns form values into what the mutation takes. Income is rounded, so 85000.4 becomes 85000, and
 * a missing income becomes null. Dependents are tested as text: '2' becomes 2 and '' becomes null,
 * while '0' is a non-empty string and stays 0.
 */
const toInput = ({ grossAnnualIncome: income, numberOfDependents: dependents, ...values }: Values) => ({
  ...values,
  grossAnnualIncome: income == null ? null : Math.round(income),
  numberOfDependents: dependents ? Math.round(Number(dependents)) : null,
});

function MemberHeader({ id, name, email, displayName, profilePictureUrl, householdRole }: MemberWithProfile) {
  return (
    <View className="items-center gap-xs border-b border-divider-secondary pb-lg pt-xs">
      <OwnershipAvatar
        userId={id}
        userName={displayName}
        userProfilePictureUrl={profilePictureUrl}
        avatarSize={64}
        showLabel={false}
      />
      <View className="flex-row items-center gap-xs">
        <QelText size="lg" weight="medium">
          {name}
        </QelText>
        <Badge color="grayLight">{getDisplayHouseholdRole(householdRole)}</Badge>
      </View>
      <QelText size="sm" color="secondary">
        {email}
      </QelText>
    </View>
  );
}

/**
 * Needs a form around it, since the fields find their values by name. The last field depends on
 * whose profile is shown, not on who is looking: the owner has dependents, other members have a
 * relationship to the owner.
 */
function ProfileFields({ member, disabled }: { member: MemberWithProfile; disabled: boolean }) {
  const common = { ...NOT_SET, disabled };
  return (
    <RowGroup title="Financial profile">
      <Field.Date
        {...common}
        name="birthday"
        label="Birthday"
        dateFormat={BIRTHDAY_DATE_FORMAT}
        minDate={MIN_BIRTHDAY_DATE}
        maxDate={getMaxBirthdayDate()}
      />
      <Field.Currency {...common} name="grossAnnualIncome" label="Gross annual income" allowNullableValues />
      <Field.Picker {...common} name="employmentStatus" label="Employment" options={EMPLOYMENT_STATUS_OPTIONS} />
      <Field.Picker {...common} name="taxFilingStatus" label="Tax filing status" options={TAX_FILING_STATUS_OPTIONS} />
      {isOwner(member) ? (
        <NumericField {...common} name="numberOfDependents" label="Dependents" maxValue={99} />
      ) : (
        <Field.Picker {...common} name="relationshipToOwner" label="Relationship" options={RELATIONSHIP_OPTIONS} />
      )}
    </RowGroup>
  );
}

type Props = {
  member: MemberWithProfile;
  currentUserId: string;
  currentUserIsOwner: boolean;
  /** Absent for the owner, who can't be removed from here. */
  onDeleteMember?: (onDeleted: () => void) => void;
  onClose: () => void;
};

export function EditMemberScreen({ member, currentUserId, currentUserIsOwner, onDeleteMember, onClose }: Props) {
  const { goBack } = useNavigation();
  const updateProfile = useWrite(UPDATE_FINANCIAL_PROFILE);
  // Tied to unmounting, so the caller hears of it whether the screen was left by saving, by a
  // removal or by going back. The members list passes its refetch here.
  useUnmount(onClose);

  const profile = member.financialProfile;
  // A member without a financial profile opens with unset fields. The fallback to '' matters for
  // dependents: String(undefined) would put the word "undefined" into the field, while a stored 0
  // passes through ?? and is shown as '0'.
  const initialValues: Values = {
    birthday: profile?.birthday,
    grossAnnualIncome: profile?.grossAnnualIncome,
    employmentStatus: profile?.employmentStatus,
    taxFilingStatus: profile?.taxFilingStatus,
    relationshipToOwner: profile?.relationshipToOwner,
    numberOfDependents: String(profile?.numberOfDependents ?? ''),
  };

  // Both sides are converted before they are compared, so an income that rounds to the opened
  // number counts as the same. The userId stands outside the comparison because the update needs
  // it whatever has changed.
  async function save(values: Values, opened: Values) {
    await updateProfile({ input: { ...getChanges(toInput(values), toInput(opened)), userId: member.id } }).catch(
      alertUnlessRefused,
    );
    // Reached only when the awaited chain resolves. Should the catch handler throw, the screen
    // stays open with what was typed.
    goBack();
  }

  // Passing goBack as the callback leaves the closing to whoever carries out the removal, so
  // merely pressing the row doesn't close the screen. Without onDeleteMember this is undefined and
  // React renders nothing in its place.
  const removal = onDeleteMember && (
    <DeleteRow title="Remove from household" icon="log-out" onPress={() => onDeleteMember(goBack)} />
  );

  // With owner A and members B and C: A may edit all three, B may edit B, and B looking at C ends
  // up here. The plain Form is still needed to supply the disabled fields with values, and its
  // empty onSubmit has nothing to save. The removal row depends on onDeleteMember alone, so it can
  // appear in this branch too.
  if (!currentUserIsOwner && member.id !== currentUserId) {
    return (
      <Screen>
        <Form<Values> initialValues={initialValues} onSubmit={() => {}} className="flex-1">
          <PageBody>
            <MemberHeader {...member} />
            <ProfileFields member={member} disabled />
            {removal}
          </PageBody>
        </Form>
      </Screen>
    );
  }

  return (
    <Screen>
      <EditorForm<Values> submitTitle="Save" initialValues={initialValues} onSubmit={save}>
        <MemberHeader {...member} />
        <ProfileFields member={member} disabled={false} />
        {removal}
      </EditorForm>
    </Screen>
  );
}
