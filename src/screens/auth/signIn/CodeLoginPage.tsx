/*
 * One form for the three kinds of code that can finish a sign-in. The caller picks the kind
 * through the field's name, which serves as the form's key and as the key of the code in the
 * request. The account comes in as props and is added on submit, so the person types nothing but
 * the code.
 */
import type { ComponentProps } from 'react';
import { Field } from '@/components/forms/Field';
import { Form } from '@/components/forms/Form';
import type { TooltipModalProps } from '@/components/kit/overlays/TooltipModal';
import { StepPage } from '@/components/pages/StepPage';
import { TooltipModalRoute } from '@/components/routes';
import { NavBar } from '@/navigation/bars/NavBar';
import { useFormFieldFocusOnAppear } from '@/navigation/useFocusOnAppear';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { ONBOARDING } from '@common/copy/onboarding';
import { FieldGroup, STACKED_FIELD } from '../components/FieldGroup';
import { MailboxLink } from '@/components/pages/MailboxLink';
import { SignupFormButton } from '../components/SignupFormButton';
import { useLogIn, type Account } from './useLogIn';

/**
 * Shared by the authenticator and the emailed code. The last two entries let the system offer a
 * code it has received. Recovery codes don't use this, as they aren't limited to six digits.
 */
export const SIX_DIGIT_FIELD = {
  placeholder: '6-digit code',
  maxLength: 6,
  keyboardType: 'number-pad',
  textContentType: 'oneTimeCode',
  autoComplete: 'one-time-code',
} as const;

interface Props {
  account: Account;
  title: string;
  subtitle: string;
  /**
   * With the name 'totp' and the input 123456, logIn gets { totp: '123456', username, password }.
   */
  field: ComponentProps<typeof Field.Text> & { name: 'totp' | 'recovery_code' | 'email_otp' };
  /** Behind the top bar's help button. */
  help?: Pick<TooltipModalProps, 'text' | 'button'>;
}

/** Finishes a sign-in by sending the address and the password again, with one code. */
export function CodeLoginPage({ account, title, subtitle, field, help }: Props) {
  const { showModal } = useNavigation();
  const form = useFormFieldFocusOnAppear(field.name);

  const [isPending, logIn] = useLogIn((result) => {
    // As an answer to a code, this result means that another email is on its way, so the old input
    // is cleared and the person is told. Other results need nothing from this page.
    if (result !== 'EMAIL_OTP_REQUIRED') return;
    form.current?.resetForm();
    showAlert(ONBOARDING.VERIFY_EMAIL.RESENT_EMAIL_TITLE, ONBOARDING.VERIFY_EMAIL.RESENT_EMAIL);
  });
  // help is spread over the title and brings the text and the button. The help button is drawn
  // only if help is given.
  const showHelp = () => showModal(TooltipModalRoute, { title: 'Having Problems?', ...help });

  return (
    <StepPage title={title} subtitle={subtitle}>
      {help && <NavBar title="Log in" right={{ icon: 'help-circle', accessibilityLabel: 'Help', onPress: showHelp }} />}
      <Form
        ref={form}
        initialValues={{ [field.name]: '' }}
        shouldRefocusOnError={false}
        onSubmit={(code) => logIn({ ...code, ...account })}
        className="gap-default"
      >
        <FieldGroup>
          <Field.Text {...STACKED_FIELD} required autoCapitalize="none" autoCorrect={false} {...field} />
        </FieldGroup>
        {field.name === 'email_otp' && <MailboxLink />}
        <SignupFormButton title="Verify" isLoading={isPending} />
      </Form>
    </StepPage>
  );
}
