/*
 * Checks the emailed code in the second step of the sign-up. The address comes from the register
 * state, while the typed code lives here and reaches `submit` through the form. Both the button
 * and the keyboard's submit key go through that form, and a finished check opens the password
 * step.
 */
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { Form, type FormHandle } from '@/components/forms/Form';
import { StepPage } from '@/components/pages/StepPage';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite, alertUnlessRefused } from '@/lib/errors/alerts';
import { useInputFocusOnAppear } from '@/navigation/useFocusOnAppear';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { useDispatch, useSelector } from '@/state/hooks';
import { getEmail } from '@/state/register/selectors';
import { createVerification, verifyEmailAction } from '@/state/register/thunks';
import { ONBOARDING_STEP_COUNT } from '@common/constants/onboarding';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import { ONBOARDING } from '@common/copy/onboarding';
import { LinkButton } from '@/components/pages/LinkButton';
import { MailboxLink } from '@/components/pages/MailboxLink';
import { SignupFormButton } from '../components/SignupFormButton';
import { EmailRegisterScreenRoute, PasswordScreenRoute } from '../routes';
import { OTPInput, type OTPInputHandle } from './OTPInput';

const COPY = ONBOARDING.VERIFY_EMAIL;

export function CodeScreen() {
  const dispatch = useDispatch();
  const email = useSelector(getEmail);
  const { push } = useNavigation();
  const form = useRef<FormHandle>(null);
  const input = useInputFocusOnAppear<OTPInputHandle>();
  const [code, setCode] = useState('');

  // The screen can't work without an address, since both verifying and resending use it. An empty
  // one sends the user to the email step.
  useEffect(() => {
    if (!email) push(EmailRegisterScreenRoute);
  }, [email, push]);

  async function submit() {
    // The button is disabled while empty, but the keyboard can still submit, so the guard is
    // repeated here. Only emptiness counts: "12" is sent.
    if (!code) return input.current?.focus();
    // The next step opens once this settles, unless the handler itself throws.
    await dispatch(verifyEmailAction({ email, code })).catch(alertUnlessRefused);
    push(PasswordScreenRoute);
  }

  // Two handlers in one `then` keep an error from the success alert out of the failure branch.
  const resend = () =>
    dispatch(createVerification(email)).then(
      () => showAlert(COPY.RESENT_EMAIL_TITLE, COPY.RESENT_EMAIL),
      (error: unknown) => alertFailedWrite(error, { title: GENERAL_ERROR_MESSAGE }),
    );

  return (
    <StepPage
      currentStep={2}
      stepCount={ONBOARDING_STEP_COUNT}
      title={COPY.TITLE}
      subtitle={`We sent a 6-digit code to ${email}. Please enter the code below.`}
    >
      <Form ref={form} onSubmit={submit} className="gap-xl">
        <OTPInput ref={input} length={6} onChange={setCode} onSubmit={() => form.current?.submit()} />
        <View className="flex-row flex-wrap justify-center gap-x-2xs">
          <QelText color="secondary">{"Don't see a code?"}</QelText>
          <LinkButton onPress={() => void resend()}>Resend to email</LinkButton>
        </View>
        <MailboxLink />
        <SignupFormButton title="Verify email" disabled={!code} />
      </Form>
    </StepPage>
  );
}
