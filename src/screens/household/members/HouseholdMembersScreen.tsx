/*
 * Loads the member settings and lists the household's members, its open invitations and the
 * professionals who were given access. The outer screen owns the query and its loading and error
 * states, and mounts Members once there is something to show. Members takes its actions from
 * useOwnerActions, built on the same settings and refetch. Editing opens a modal that gets the
 * tapped member as a parameter and refetch as its onClose, so the list is read again after the
 * modal is gone.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { RowGroup } from '@/components/forms/RowGroup';
import { Card } from '@/components/kit/layout/Card';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody } from '@/components/pages/PageBody';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { DemoHouseholdOverlay } from '@/components/privacy/DemoHouseholdOverlay';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { makeLayoutComponent } from '@/navigation/layouts';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { isoDateToMonthDayAndYear } from '@common/lib/dates';
import { InviteMemberBenefits } from '../shared/InviteMemberBenefits';
import { getSortedHouseholdUsersOwnerFirst, isOwner } from '../shared/members';
import { MEMBER_SETTINGS_QUERY, type MemberSettings, type MemberWithProfile } from '../shared/memberSettings';
import { EditMemberScreenRoute } from '../routes';
import { useProfileFlag } from '../shared/useProfileFlag';
import { HouseholdMember } from './HouseholdMember';
import { InvitationRow } from './InvitationRow';
import { PersonRow } from './PersonRow';
import { useOwnerActions } from './useOwnerActions';

type Props = { settings: MemberSettings; refetch: () => unknown };

/**
 * Mounted only with loaded settings, so nothing in here has to deal with a missing household.
 */
function Members({ settings, refetch }: Props) {
  const { showModal } = useNavigation();
  const actions = useOwnerActions(settings, refetch);
  const { me, myHousehold, householdInvites, householdAccessGrants } = settings;
  const users = getSortedHouseholdUsersOwnerFirst(myHousehold.users);
  // The entry from the household's list is what removeMember works with, so the current user is
  // looked up there by id. If no entry matches, leaving does nothing.
  const myself = users.find(({ id }) => id === me.id);
  // Counts members, not invitations: one member with two open invitations is still alone. It hides
  // the menu for leaving and brings up the card with the benefits of inviting somebody.
  const isAlone = users.length === 1;

  const leave = useStableCallback(() => myself && actions.removeMember(myself));
  // The menu is a component made on the spot, and React remounts a component whose type changes
  // between renders. The memo keeps one type, which works only because leave keeps its identity
  // while still reaching the current member and actions.
  const menu = useMemo(
    () =>
      makeLayoutComponent(ContextMenuNavButton, {
        actions: [{ title: 'Leave household', icon: 'log-out', style: 'destructive', onPress: leave }],
      }),
    [leave],
  );

  // Leaving out onDeleteMember for the owner is what hides the removal row in the editor. For the
  // others, the editor's onDeleted is passed on to removeMember, so the editor can close itself
  // after the removal.
  const edit = (member: MemberWithProfile) =>
    showModal(EditMemberScreenRoute, {
      member,
      currentUserId: me.id,
      currentUserIsOwner: isOwner(me),
      onDeleteMember: isOwner(member) ? undefined : (onDeleted) => actions.removeMember(member, onDeleted),
      onClose: refetch,
    });

  // The conditions on list lengths are made boolean with > 0 and !! because a bare 0 would be
  // rendered as text, which React Native rejects outside a text component. Access grants may be
  // missing altogether, hence the optional chaining. A grant is titled by its name, else by its
  // email, and has an empty caption if it carries no expiry date.
  return (
    <>
      <NavBar title="Members" right={!isAlone && { component: menu }} />
      <PageBody>
        <RowGroup>
          {users.map((member) => (
            <HouseholdMember key={member.id} member={member} currentUserId={me.id} onClickEdit={() => edit(member)} />
          ))}
        </RowGroup>
        {householdInvites.length > 0 && (
          <RowGroup isList title="Invited">
            {householdInvites.map((invitation) => (
              <InvitationRow
                key={invitation.invitedEmail}
                invitation={invitation}
                onResend={() => actions.resendInvite(invitation)}
                onRemove={() => actions.removeInvite(invitation)}
              />
            ))}
          </RowGroup>
        )}
        {!!householdAccessGrants?.length && (
          <RowGroup isList title="Financial professionals">
            {householdAccessGrants.map((grant) => (
              <PersonRow
                key={grant.id}
                email={grant.toName ?? grant.toEmail ?? ''}
                caption={grant.expiresAt ? `Has access until ${isoDateToMonthDayAndYear(grant.expiresAt)}` : ''}
                removeLabel={`Revoke the access of ${grant.toName ?? grant.toEmail}`}
                onRemove={() => actions.revokeAccess(grant)}
              />
            ))}
          </RowGroup>
        )}
        {isAlone && (
          <Card>
            <View className="gap-lg p-default">
              <QelText role="heading" aria-level={2} weight="medium">
                Better together
              </QelText>
              <InviteMemberBenefits />
            </View>
          </Card>
        )}
        <View className="gap-sm">
          <QelButton variant="primary" size="lg" onPress={actions.addMember}>
            Invite member
          </QelButton>
          <QelButton size="lg" onPress={actions.inviteAdvisor}>
            Invite financial professional
          </QelButton>
        </View>
      </PageBody>
    </>
  );
}

export function HouseholdMembersScreen() {
  // Cached settings are shown at once while the server is asked as well, so a return to this
  // screen needs no skeleton but still picks up changes.
  const { data, error, refetch } = useQuery(MEMBER_SETTINGS_QUERY, { fetchPolicy: 'cache-and-network' });
  // An error counts only while there is no data. If a refresh fails with a list already on
  // display, the list stays instead of giving way to the error screen.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // The members' banners wait for it, and would push down what stands below them.
  const [, , isLoadingFlag] = useProfileFlag('dismissedFinancialProfileBannerForMemberIds');
  // Covers changes made elsewhere, which the editor's onClose can't report.
  useReloadOn(['household'], refetch);

  return (
    <Screen screenError={screenError}>
      <DemoHouseholdOverlay>
        {data && !isLoadingFlag ? <Members settings={data} refetch={refetch} /> : <PageSkeleton shape="groups" />}
      </DemoHouseholdOverlay>
    </Screen>
  );
}
