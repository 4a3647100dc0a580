/*
 * Wraps each action on members, invitations and advisors in the check it needs before anything is
 * opened or sent. An action first passes the ownership check, then either opens a screen or asks
 * for confirmation, and only after that writes. Anybody who fails the check gets a modal naming
 * the owner, and no request goes out. Leaving the household oneself is the one action that skips
 * the check.
 */
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useDemoHousehold } from '@/lib/privacy/useDemoHousehold';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { isOwner } from '../shared/members';
import type { MemberSettings } from '../shared/memberSettings';
import {
  DeleteHouseholdMemberConfirmation,
  InviteHouseholdAdvisorScreenRoute,
  InviteHouseholdMemberScreenRoute,
  OwnerRestrictedActionScreenRoute,
} from '../routes';
import { RESEND_INVITE, REVOKE_ACCESS_GRANT, REVOKE_INVITE } from './documents';
import { OwnerRestrictedAccessMessageVariant, type OwnerRestrictedVariant } from './ownerRestriction';

type Invitation = MemberSettings['householdInvites'][number];
/**
 * The list of grants may be null, which has to be taken off before its element type can be read.
 */
type Grant = NonNullable<MemberSettings['householdAccessGrants']>[number];
type Person = { id: string; name: string };

/** What only the household's owner may do. Anybody else is told whom to ask. */
export function useOwnerActions(settings: MemberSettings | undefined, refetch: () => unknown) {
  const { showModal } = useNavigation();
  const { isDemoHousehold, showDemoHouseholdAlert } = useDemoHousehold();
  const resend = useWrite(RESEND_INVITE);
  const revokeInvite = useWrite(REVOKE_INVITE);
  const revokeGrant = useWrite(REVOKE_ACCESS_GRANT);
  const me = settings?.me;
  const users = settings?.myHousehold.users ?? [];
  const { AddMember, RemoveMember, RemoveInvite, AddAccessGrant, RevokeAccessGrant } =
    OwnerRestrictedAccessMessageVariant;

  // Runs `act` and returns its result for the owner, and returns undefined for others. Until the
  // settings have loaded, `me` is undefined, so the call is refused as well, with an empty owner
  // name.
  function asOwner<Result>(title: string, variant: OwnerRestrictedVariant, act: () => Result) {
    if (me && isOwner(me)) return act();
    showModal(OwnerRestrictedActionScreenRoute, { title, variant, ownerName: users.find(isOwner)?.name ?? '' });
    return undefined;
  }

  // Turns a rejected write into an alert and the result false, so callers get a plain yes or no
  // and need no error handling of their own.
  async function write(send: () => Promise<unknown>) {
    try {
      await send();
      return true;
    } catch (error) {
      alertFailedWrite(error);
      return false;
    }
  }

  // Nothing is sent until the destructive button is pressed. The promise can be dropped there
  // because `write` reports a failure itself.
  const confirm = (title: string, message: string, action: string, send: () => Promise<unknown>) =>
    showAlert(title, message, [
      { text: 'Cancel', style: 'cancel' },
      { text: action, style: 'destructive', onPress: () => void write(send) },
    ]);

  // The demo household is stopped here, so the check covers both leaving and removing somebody
  // else.
  function openRemoval({ id, name }: Person, onRemoved?: () => void) {
    if (isDemoHousehold) return showDemoHouseholdAlert();
    // The flag is true or left undefined, never false.
    showModal(DeleteHouseholdMemberConfirmation, {
      memberInfo: { id, name, isTryingToRemoveSelf: id === me?.id || undefined },
      // Runs once the removal screen reports it as done: first the caller's own follow-up, then
      // the reload of the settings.
      onCompleted() {
        onRemoved?.();
        refetch();
      },
    });
  }

  return {
    addMember: () =>
      asOwner('Add member', AddMember, () =>
        isDemoHousehold ? showDemoHouseholdAlert() : showModal(InviteHouseholdMemberScreenRoute),
      ),

    inviteAdvisor: () =>
      asOwner('Invite financial professional', AddAccessGrant, () => showModal(InviteHouseholdAdvisorScreenRoute)),

    /** Everybody may leave. */
    removeMember: (person: Person, onRemoved?: () => void) =>
      person.id === me?.id
        ? openRemoval(person, onRemoved)
        : asOwner('Remove member', RemoveMember, () => openRemoval(person, onRemoved)),

    /** Tells whether a new mail went out. */
    resendInvite: async ({ id }: Invitation) =>
      (await asOwner('Add member', AddMember, () => write(() => resend({ input: { inviteId: id } })))) ?? false,

    // Takes two steps after the ownership check: the confirmation opens, and its Delete button
    // sends the invitation's id.
    removeInvite: ({ id }: Invitation) =>
      asOwner('Remove invite', RemoveInvite, () =>
        confirm('Are you sure you want to delete this invitation to your household?', '', 'Delete', () =>
          revokeInvite({ input: { inviteId: id } }),
        ),
      ),

    revokeAccess: ({ id, toName, toEmail }: Grant) =>
      asOwner('Revoke access for financial professional', RevokeAccessGrant, () =>
        confirm(
          `Are you sure you want to revoke ${toName ?? toEmail}'s access?`,
          'They will be no longer able to access your household data.',
          'Revoke',
          () => revokeGrant({ input: { id } }),
        ),
      ),
  };
}
