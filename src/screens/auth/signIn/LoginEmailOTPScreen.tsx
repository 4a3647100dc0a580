/*
 * Finishes a sign-in with an emailed code; the field name email_otp also makes CodeLoginPage show
 * its link to the mailbox.
 */
import { LOGIN } from '@common/copy/login';
import { CodeLoginPage, SIX_DIGIT_FIELD } from './CodeLoginPage';
import type { Account } from './useLogIn';

export function LoginEmailOTPScreen({ username, password }: Account) {
  return (
    <CodeLoginPage
      account={{ username, password }}
      title={LOGIN.EMAIL_OTP.TITLE}
      subtitle={LOGIN.EMAIL_OTP.SUBTITLE}
      field={{ name: 'email_otp', label: 'Code', ...SIX_DIGIT_FIELD }}
    />
  );
}
