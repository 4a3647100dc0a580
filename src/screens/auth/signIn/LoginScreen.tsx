/*
 * Signs a person in through a provider or with an email address and password. The form passes its
 * values to logIn, and when these alone aren't enough, the callback turns the result into the next
 * step: a code screen, the password reset or an alert. The code screens receive the whole account,
 * because they send the address and password again together with the code.
 */
import { View } from 'react-native';
import { Form } from '@/components/forms/Form';
import { TextField } from '@/components/forms/TextField';
import { Mark } from '@/components/kit/feedback/Mark';
import { LinkButton } from '@/components/pages/LinkButton';
import { StepPage } from '@/components/pages/StepPage';
import { QelText } from '@/components/qel/QelText';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { getEnvironment } from '@/state/appSettings/selectors';
import { useSelector } from '@/state/hooks';
import { TEST_IDS } from '@common/constants/testIds';
import { BLOCKED_HOUSEHOLD_MESSAGE } from '@common/rules/texts';
import { ReCaptchaDisclaimer } from '../botCheck/ReCaptchaDisclaimer';
import { usesRecaptcha } from '../botCheck/usesRecaptcha';
import { FieldGroup, STACKED_FIELD } from '../components/FieldGroup';
import { PasswordField } from '../components/PasswordField';
import { SignupFormButton } from '../components/SignupFormButton';
import { AuthProviderButtons } from '../providers/AuthProviderButtons';
import { ForgotPasswordScreenRoute, LoginEmailOTPScreenRoute, TotpLoginScreenRoute } from '../routes';
import { ForgotPasswordButton } from './ForgotPasswordButton';
import { useLogIn } from './useLogIn';

/**
 * ForgotPasswordScreen passes the address it has just used, so only the password is left to type.
 * Without one, both fields start empty.
 */
export function LoginScreen({ username = '' }: { username?: string }) {
  const { push, showModalByName } = useNavigation();
  // An unknown environment counts as production, so the developer link below stays hidden in a
  // release build until another one is set.
  const environment = useSelector(getEnvironment) ?? 'production';

  // The results exclude each other, so at most one of these branches runs. A result that isn't
  // listed leads nowhere from here.
  const [isPending, logIn] = useLogIn((result, account) => {
    if (result === 'MFA_REQUIRED') push(TotpLoginScreenRoute, account);
    if (result === 'EMAIL_OTP_REQUIRED') push(LoginEmailOTPScreenRoute, account);
    // Only the address goes along, to prefill the reset form; the old password is of no use there.
    if (result === 'PASSWORD_NEEDS_RESET') push(ForgotPasswordScreenRoute, { username: account.username });
    // The one case here that opens no further screen: the person stays and reads the message.
    if (result === 'SUSPICIOUS_HOUSEHOLD_BLOCKED') {
      showAlert(BLOCKED_HOUSEHOLD_MESSAGE);
    }
  });

  // ForgotPasswordButton has to stay inside the Form, since it reads the typed address from the
  // form's context. The provider buttons stand outside it, as they don't use its values.
  return (
    <StepPage>
      <View className="items-center gap-sm">
        <Mark size={44} />
        <QelText role="heading" size="2xl" className="font-secondary-medium">
          Welcome back
        </QelText>
      </View>
      <View>
        <AuthProviderButtons />
        <Form initialValues={{ username, password: '' }} onSubmit={logIn} className="gap-default">
          <FieldGroup>
            <TextField
              {...STACKED_FIELD}
              name="username"
              label="Email"
              placeholder="you@example.com"
              required
              email
              autoComplete="username"
              testID={TEST_IDS.LOGIN.USERNAME_FIELD}
            />
            <PasswordField
              {...STACKED_FIELD}
              name="password"
              placeholder="Your password"
              required
              testID={TEST_IDS.LOGIN.PASSWORD_FIELD}
            />
          </FieldGroup>
          {/* Never disabled: a browser keeps what it has filled in from the page until the first press. */}
          <SignupFormButton
            title="Sign in"
            disabled={false}
            isLoading={isPending}
            testID={TEST_IDS.LOGIN.SIGN_IN_BUTTON}
          />
          <ForgotPasswordButton />
        </Form>
      </View>
      {usesRecaptcha && <ReCaptchaDisclaimer />}
      {/* Also the way back from another environment, which a sign-out keeps. */}
      {(__DEV__ || environment !== 'production') && (
        <LinkButton onPress={() => showModalByName('DebugSettings')}>Developer settings</LinkButton>
      )}
    </StepPage>
  );
}
