/*
 * Lets the household's owner invite somebody by email and say how they are related. The
 * household's users are loaded first, since they decide between the form and a message naming the
 * owner to ask. The form is checked against SCHEMA, then invite sends the trimmed address with the
 * relationship and pushes the success screen, which gets the address as a parameter.
 */
import { object, string } from 'yup';
import { Field } from '@/components/forms/Field';
import { RowGroup } from '@/components/forms/RowGroup';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Card } from '@/components/kit/layout/Card';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { EditorForm } from '@/components/pages/EditorForm';
import { PageBody } from '@/components/pages/PageBody';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useNavigation } from '@/navigation/useNavigation';
import { Mobile_InviteEmailDocument, RelationshipToOwner } from '@common/generated/graphql';
import { DEFAULT_REQUIRED_MESSAGE, INVALID_EMAIL_MESSAGE } from '@common/rules/texts';
import { View } from 'react-native';
import { RELATIONSHIP_OPTIONS } from '../shared/financialProfile';
import { InviteMemberBenefits } from '../shared/InviteMemberBenefits';
import { isOwner } from '../shared/members';
import { InviteHouseholdMemberSuccessScreenRoute } from '../routes';
import { useHouseholdUsers } from '../shared/useHouseholdUsers';
import { OwnerRestrictedAccessMessageVariant } from './ownerRestriction';
import { OwnerRestrictedAccessMessage } from './OwnerRestrictedActionScreen';
import { PartnerRadioGroupField } from './RelationshipField';

/**
 * The relationship is optional here because the form can open with none chosen. SCHEMA requires it
 * before a submission goes through.
 */
type Values = { email: string; relationshipToOwner?: RelationshipToOwner };

const SCHEMA = object({
  email: string().trim().email(INVALID_EMAIL_MESSAGE).required(DEFAULT_REQUIRED_MESSAGE),
  relationshipToOwner: string().required(DEFAULT_REQUIRED_MESSAGE),
});

export function InviteHouseholdMemberScreen({ isInvitingPartner = false }: { isInvitingPartner?: boolean }) {
  const { push } = useNavigation();
  const [{ users, isLoadingInitialData, isCurrentUserOwner }] = useHouseholdUsers();
  const inviteMember = useWrite(Mobile_InviteEmailDocument);

  async function invite({ email, relationshipToOwner }: Values) {
    const invitedEmail = email.trim();
    // The success screen is pushed only if this chain resolves, so an error thrown from the catch
    // handler keeps the form open.
    await inviteMember({ input: { email: invitedEmail, relationshipToOwner } }).catch(alertUnlessRefused);
    push(InviteHouseholdMemberSuccessScreenRoute, { invitedEmail });
  }

  const owner = users.find(isOwner);
  // While users are loading, the role isn't settled, so neither the form nor the restriction is
  // shown yet. Afterwards a household with a known owner turns away everyone else, while one whose
  // list holds no owner still gets the form, as there would be nobody to refer to. Once loading is
  // over, this branch implies an owner, so the fallback to '' for the name just satisfies the
  // optional type.
  if (isLoadingInitialData || (owner && !isCurrentUserOwner)) {
    return (
      <Screen>
        <CloseBar title="Invite member" />
        {isLoadingInitialData ? (
          <LoadingArea />
        ) : (
          <PageBody>
            <OwnerRestrictedAccessMessage
              ownerName={owner?.name ?? ''}
              variant={OwnerRestrictedAccessMessageVariant.AddMember}
            />
          </PageBody>
        )}
      </Screen>
    );
  }

  // Inviting a partner changes the title and preselects PARTNER, but the relationship can still be
  // changed in the form. Otherwise it starts undefined, which makes the user choose instead of
  // accepting a default unnoticed.
  return (
    <Screen>
      <EditorForm<Values>
        title={isInvitingPartner ? 'Invite your partner' : 'Invite member'}
        submitTitle="Send invite"
        initialValues={{ email: '', relationshipToOwner: isInvitingPartner ? RelationshipToOwner.PARTNER : undefined }}
        overrideValidationSchema={SCHEMA}
        onSubmit={invite}
      >
        <RowGroup>
          <Field.Text name="email" label="Email" placeholder="name@example.com" email autoFocus autoComplete="off" />
        </RowGroup>
        <PartnerRadioGroupField name="relationshipToOwner" title="Relationship to you" options={RELATIONSHIP_OPTIONS} />
        <Card>
          <View className="p-default">
            <InviteMemberBenefits />
          </View>
        </Card>
      </EditorForm>
    </Screen>
  );
}
