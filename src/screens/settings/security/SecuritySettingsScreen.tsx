/*
 * Shows the signed-in user's security settings in groups, with extra rows for an owner of the
 * household. The screen at the end makes the query for the user and hands the result down, so the
 * groups keep no copy of it. The support switch also gets the refetch, because its write changes a
 * field of that same result. Changing the password or support access, starting an email change and
 * deleting the household first pass through blockActionForDemoHousehold, while the app lock, a
 * setting of this device, does not.
 */
import { DateTime } from 'luxon';
import { RowGroup } from '@/components/forms/RowGroup';
import { Badge } from '@/components/kit/feedback/Badge';
import { SettingsToggle } from '@/components/kit/inputs/SettingsToggle';
import { Screen } from '@/components/kit/layout/Screen';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { KeepCopy } from '@/screens/imports/DownloadRows';
import { MailboxLink } from '@/components/pages/MailboxLink';
import { PageBody } from '@/components/pages/PageBody';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useBiometric } from '@/lib/hooks/useBiometric';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useDemoHousehold } from '@/lib/privacy/useDemoHousehold';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { showAlert } from '@/platform/alert';
import { isOwner } from '@/screens/household/shared/members';
import { ContactSupportScreenRoute } from '@/screens/support/routes';
import { useSupportTeam } from '@/screens/support/useSupportTeam';
import { useDispatch } from '@/state/hooks';
import { sendCreatePasswordEmailAction } from '@/state/user/thunks';
import { AnalyticsEventNames } from '@common/constants/analytics';
import { Common_GetMeDocument, type UserFieldsFragment } from '@common/generated/graphql';
import {
  ChangeEmailFormScreenRoute,
  ChangeEmailVerificationScreenRoute,
  ChangePasswordScreenRoute,
  MultiFactorAuthenticationScreenRoute,
} from '../routes';
import { BiometricToggle } from './BiometricToggle';
import { useDeleteHouseholdWithConfirmation } from './useDeleteHousehold';
import { useSupportAccess } from './useSupportAccess';

/**
 * Leads to the form if there is a password to change. Otherwise it asks for an email with a link,
 * because the form requires the current password and this user has none to type.
 */
function PasswordRow({ hasPassword }: { hasPassword: boolean }) {
  const dispatch = useDispatch();
  const { push } = useNavigation();
  const { blockActionForDemoHousehold } = useDemoHousehold();
  // isSending disables the row while the request runs, so a second tap can't ask for a second
  // email.
  const [isSending, sendMail] = useLoading(() => dispatch(sendCreatePasswordEmailAction()));

  async function askForMail() {
    try {
      await sendMail();
    } catch (error) {
      // Returning here keeps the alert below from claiming that an email was sent. The error ends
      // in this catch, which is why the row can start askForMail with void.
      return alertFailedWrite(error);
    }
    showAlert(
      'Click the link in the email to continue.',
      "We've emailed you instructions for creating a password for your Quorvan Account",
    );
  }

  if (hasPassword) {
    return (
      <SegwayLink
        icon="lock"
        title="Change password"
        onPress={() => blockActionForDemoHousehold(() => push(ChangePasswordScreenRoute))}
      />
    );
  }
  return (
    <SegwayLink
      icon="lock"
      title="Create a password"
      subtitle="We'll email you a link"
      disabled={isSending}
      onPress={() => blockActionForDemoHousehold(() => void askForMail())}
    />
  );
}

function SignInGroup({ user }: { user: UserFieldsFragment }) {
  const { push } = useNavigation();
  const { blockActionForDemoHousehold } = useDemoHousehold();
  const { email, hasPassword, hasMfaOn, externalAuthProviderNames, pendingEmailUpdateVerification } = user;
  // Undefined unless a change of address is waiting for its code, and that hides the row for
  // entering it.
  const newEmail = pendingEmailUpdateVerification?.email;

  // The double negation before the code row turns undefined or an empty string into false, since
  // React Native doesn't accept a bare string outside a text element. The email row passes the
  // provider names along, so that the next screen knows about them from its first render.
  return (
    <RowGroup title="Sign-in">
      <SegwayLink
        showDivider={false}
        icon="mail"
        title="Email"
        subtitle={email}
        onPress={() =>
          blockActionForDemoHousehold(() => push(ChangeEmailFormScreenRoute, { externalAuthProviderNames }))
        }
      />
      {!!newEmail && (
        <SegwayLink
          icon="clock"
          title="Enter the code to change your email"
          titleNumberOfLines={2}
          subtitle={`Sent to ${newEmail}`}
          onPress={() => push(ChangeEmailVerificationScreenRoute, { newEmail })}
        />
      )}
      <PasswordRow hasPassword={hasPassword} />
      <SegwayLink
        icon="shield"
        title="Multi-factor authentication"
        titleNumberOfLines={2}
        right={<Badge color={hasMfaOn ? 'green' : 'grayLight'}>{hasMfaOn ? 'On' : 'Off'}</Badge>}
        onPress={() => push(MultiFactorAuthenticationScreenRoute)}
      />
    </RowGroup>
  );
}

function AppLockGroup() {
  const { isEnabled, toggle, deviceHasLocalAuth } = useBiometric();
  // Without such hardware the whole group goes, title included. The check has to stay below the
  // hook, because hooks must run in the same order on each render.
  if (!deviceHasLocalAuth) return null;

  // The event carries the value the switch was moved to. If toggle later takes the setting back by
  // itself, that isn't tracked here.
  function change(enabled: boolean) {
    toggle(enabled);
    track(AnalyticsEventNames.LocalAuthenticationSettingUpdated, { enabled, entry_point: 'settings' });
  }

  return (
    <RowGroup title="App lock">
      <BiometricToggle
        value={isEnabled}
        subtitle="Asks for it whenever you open Quorvan on this device."
        onChange={change}
      />
    </RowGroup>
  );
}

/**
 * Takes its position from useSupportAccess and not from the grant, so the switch and the subtitle
 * can be ahead of the server while a change is being saved.
 */
function SupportAccessToggle({ user, reload }: { user: UserFieldsFragment; reload: () => unknown }) {
  const { blockActionForDemoHousehold } = useDemoHousehold();
  const { activeSupportAccountAccessGrant: grant } = user;
  const { isOn, isSaving, change } = useSupportAccess(grant, reload);
  // Stays empty without a grant or an expiry. Otherwise it is the day in the device's own time
  // zone, written out with the month's name.
  const end = grant?.expiresAt && DateTime.fromISO(grant.expiresAt).toLocaleString(DateTime.DATE_FULL);

  // The date needs both isOn and end. Just after switching on, isOn is true but the grant hasn't
  // been read yet, so the general text stays until the reload brings the expiry. Just after
  // switching off, the old grant is still there, but isOn is false and its date disappears at
  // once.
  return (
    <SettingsToggle
      text="Let support see your account"
      subtitle={
        isOn && end
          ? `Support can look into your account until ${end}.`
          : 'Opens your account to support for seven days, to help you with a problem.'
      }
      value={isOn}
      disabled={isSaving}
      onValueChange={(isEnabled) => blockActionForDemoHousehold(() => void change(isEnabled))}
    />
  );
}

/**
 * The demo check comes before the confirmation, so a demo household never gets as far as the
 * question. isDeleting marks the row as pending while the request runs.
 */
function DeleteHouseholdRow() {
  const { blockActionForDemoHousehold } = useDemoHousehold();
  const { onClickDelete, isDeleting } = useDeleteHouseholdWithConfirmation();
  return (
    <DeleteRow
      title="Delete household"
      isPending={isDeleting}
      onPress={() => blockActionForDemoHousehold(onClickDelete)}
    />
  );
}

export function SecuritySettingsScreen() {
  const { showModal } = useNavigation();
  const support = useSupportTeam();
  const { data, error, refetch } = useQuery(Common_GetMeDocument);
  // An error counts for the screen only while there is no data. If a later refetch fails, the
  // settings already loaded stay visible.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // Reads the user again when a change to the household is announced, for example after another
  // screen has altered what these rows show.
  useReloadOn(['household'], refetch);

  // Waits for the support answer too, so the switch doesn't push its way in above "Contact
  // support" after the page is drawn. On an error the skeleton is left out and the screen shows
  // the error instead.
  if (!data || support.isLoading)
    return <Screen screenError={screenError}>{!screenError && <PageSkeleton shape="groups" />}</Screen>;
  const { me } = data;
  // MailboxLink follows the sign-in group only for a user without a password, who has to open the
  // emailed link. The contact row draws its divider just when the support switch stands above it.
  return (
    <Screen>
      <PageBody>
        <SignInGroup user={me} />
        {!me.hasPassword && <MailboxLink />}
        <AppLockGroup />
        <RowGroup title="Support">
          {support.canSeeAccounts && <SupportAccessToggle user={me} reload={refetch} />}
          <SegwayLink
            icon="help-circle"
            title="Contact support"
            showDivider={support.canSeeAccounts}
            onPress={() => showModal(ContactSupportScreenRoute, {})}
          />
        </RowGroup>
        {isOwner(me) && (
          <>
            <KeepCopy />
            <DeleteHouseholdRow />
          </>
        )}
      </PageBody>
    </Screen>
  );
}
