/*
 * Requests a password reset for an email address. The username prop prefills the field, so an
 * address typed on the sign-in screen needn't be typed again. The answer to the request decides
 * the next step: if it names external providers, the flow goes on to the screen that offers those,
 * otherwise a message appears and the sign-in screen opens with the same address.
 */
import { Field } from '@/components/forms/Field';
import { Form } from '@/components/forms/Form';
import { useOpenMailbox } from '@/components/pages/MailboxLink';
import { StepPage } from '@/components/pages/StepPage';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useFormFieldFocusOnAppear } from '@/navigation/useFocusOnAppear';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { useDispatch } from '@/state/hooks';
import { sendForgotPasswordEmailAction } from '@/state/user/thunks';
import { FieldGroup, STACKED_FIELD } from '../components/FieldGroup';
import { SignupFormButton } from '../components/SignupFormButton';
import { AuthContinueScreenRoute, LoginScreenRoute } from '../routes';

type Values = { email: string };

export function ForgotPasswordScreen({ username = '' }: { username?: string }) {
  const dispatch = useDispatch();
  const { push } = useNavigation();
  const openMailbox = useOpenMailbox();
  const form = useFormFieldFocusOnAppear<Values>('email');

  async function submit({ email }: Values) {
    // The lines below read the answer and announce success, so the handler has to reject again
    // once it has dealt with an error.
    const answer = await dispatch(sendForgotPasswordEmailAction({ email })).catch(alertUnlessRefused);
    // A missing list counts as empty. With ['google'] the person goes straight to the provider
    // screen and sees no message about an email; with [] the alert and the sign-in screen follow.
    const providers = answer.available_external_providers ?? [];
    if (providers.length > 0) return push(AuthContinueScreenRoute, { providers });
    // The text leaves open whether the account exists. If openMailbox is undefined, no custom
    // buttons are passed.
    showAlert(
      'Thank you',
      'If an account exists with this email address, you should receive an email to reset your password. Otherwise, please contact support.',
      openMailbox && [{ text: 'Open the mailbox', onPress: openMailbox }, { text: 'OK' }],
    );
    push(LoginScreenRoute, { username: email });
  }

  return (
    <StepPage
      title="Reset your password"
      subtitle="Enter the email address for your account so we can send you reset instructions."
    >
      <Form ref={form} initialValues={{ email: username }} isInitialValid onSubmit={submit} className="gap-default">
        <FieldGroup>
          <Field.Text
            {...STACKED_FIELD}
            name="email"
            placeholder="Enter email"
            required
            email
            autoComplete="username"
          />
        </FieldGroup>
        <SignupFormButton title="Send reset password instructions" />
      </Form>
    </StepPage>
  );
}
