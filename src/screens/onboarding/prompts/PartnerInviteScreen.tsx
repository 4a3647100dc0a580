/*
 * Lets a new member invite a partner by email, or skip it. The form checks the address, `submit`
 * sends the invitation, and both success and skipping end in `finish`, which leaves the screen and
 * raises the flag of the notification prompt. A refused invitation shows an alert and keeps the
 * screen open, so the member can change the address, try again or skip.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { object, string } from 'yup';
import { Form } from '@/components/forms/hook/Form';
import { Screen } from '@/components/kit/layout/Screen';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { useOpenMailbox } from '@/components/pages/MailboxLink';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { track } from '@/lib/analytics/analytics';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { EmailField } from '@/screens/auth/components/EmailField';
import { SignupButton } from '@/screens/auth/components/SignupButton';
import { SignupSubmitButton } from '@/screens/auth/components/SignupSubmitButton';
import { InviteMemberBenefits } from '@/screens/household/shared/InviteMemberBenefits';
import { useDispatch } from '@/state/hooks';
import { setShouldShowInitialNotificationPermissionsRequest } from '@/state/register/slice';
import { AnalyticsEventNames } from '@common/constants/analytics';
import { MEMBERS } from '@common/copy/members';
import { ONBOARDING } from '@common/copy/onboarding';
import { ErrorCode, Mobile_InvitePartnerDocument, RelationshipToOwner } from '@common/generated/graphql';
import { DEFAULT_ERROR_MESSAGE, DEFAULT_REQUIRED_MESSAGE, INVALID_EMAIL_MESSAGE } from '@common/rules/texts';
import { PartnerPicture } from '../pictures';

const COPY = ONBOARDING.INVITE_PARTNER;
/**
 * The trim comes first, so an entry of spaces alone becomes empty and fails as missing.
 */
const SCHEMA = object({
  email: string().trim().email(INVALID_EMAIL_MESSAGE).required(DEFAULT_REQUIRED_MESSAGE),
});

export function PartnerInviteScreen() {
  const dispatch = useDispatch();
  const { pop } = useNavigation();
  const { top } = useSafeAreaInsets();
  const openMailbox = useOpenMailbox();
  // With this option `submit` reads a refusal from the result's `errors` and picks the alert by
  // its code.
  const invitePartner = useWrite(Mobile_InvitePartnerDocument, { resolvesRefusals: true });

  // The event's name is the one difference between sending and skipping. The flag is raised after
  // the pop, so the notification prompt doesn't open over a screen that is about to go.
  function finish(eventName: string) {
    track(eventName, { action_source: 'onboarding_flow' });
    pop();
    dispatch(setShouldShowInitialNotificationPermissionsRequest(true));
  }

  async function submit({ email }: { email: string }) {
    // Trimmed here as well, so what is sent doesn't depend on whether the form hands over the
    // typed text or the schema's trimmed value.
    const input = { email: email.trim(), relationshipToOwner: RelationshipToOwner.PARTNER };
    // Three outcomes follow: no errors ends the screen, a refusal with no code or with
    // `TOO_MANY_REQUESTS` gets the general message, and any other code is told as an account that
    // already exists.
    const { errors } = await invitePartner({ input });
    if (!errors) {
      finish(AnalyticsEventNames.InvitePartnerSent);
      // Nobody would look for it there.
      if (openMailbox) {
        // By now the screen has been popped, so "Continue" needs no handler and merely closes the
        // alert.
        showAlert('Invite sent', MEMBERS.MAIL_WAITS, [
          { text: 'Continue', style: 'cancel' },
          { text: 'Open the mailbox', onPress: openMailbox },
        ]);
      }
    } else if (!errors.code || errors.code === ErrorCode.TOO_MANY_REQUESTS) showAlert(DEFAULT_ERROR_MESSAGE);
    else showAlert('Account Already Exists', COPY.ERRORS.DUPLICATE);
  }

  return (
    <Screen>
      <Form
        initialValues={{ email: '' }}
        overrideValidationSchema={SCHEMA}
        onSubmit={submit}
        className="flex-1"
        style={{ paddingTop: top }}
      >
        <ScrollView contentContainerClassName="px-xl pb-xl pt-2xl">
          <View className="w-full max-w-prompt gap-xl self-center">
            <OnboardingHeader centered title={COPY.TITLE} subtitle={COPY.SUBTITLE} />
            <EmailField
              label={COPY.FIELDS.EMAIL.LABEL}
              placeholder="Enter email..."
              autoComplete="off"
              returnKeyType="send"
            />
            <PartnerPicture />
            <InviteMemberBenefits />
          </View>
        </ScrollView>
        <ScreenFooter innerClassName="w-full max-w-prompt-padded flex-row gap-sm self-center py-default">
          <SignupButton
            variant="default"
            className="flex-1"
            onPress={() => finish(AnalyticsEventNames.InvitePartnerSkipped)}
          >
            Skip for now
          </SignupButton>
          <SignupSubmitButton className="flex-1">Continue</SignupSubmitButton>
        </ScreenFooter>
      </Form>
    </Screen>
  );
}
