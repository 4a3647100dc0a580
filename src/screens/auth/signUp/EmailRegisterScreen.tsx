/*
 * Starts the sign-up by email: it validates the address, asks the server for an unverified user
 * and opens the code step. The form holds the typed text, which both the submit handler and the
 * sign-in link read.
 */
import { object, string } from 'yup';
import { View } from 'react-native';
import { Form } from '@/components/forms/hook/Form';
import { useFormContext } from '@/components/forms/hook/FormContext';
import { StepPage } from '@/components/pages/StepPage';
import { track } from '@/lib/analytics/analytics';
import { useInputFocusOnAppear } from '@/navigation/useFocusOnAppear';
import { useNavigation } from '@/navigation/useNavigation';
import { useDispatch } from '@/state/hooks';
import { fetchCreateUnverifiedUser } from '@/state/register/thunks';
import { AnalyticsEventNames } from '@common/constants/analytics';
import { ONBOARDING_STEP_COUNT } from '@common/constants/onboarding';
import { ONBOARDING } from '@common/copy/onboarding';
import { INVALID_EMAIL_MESSAGE } from '@common/rules/texts';
import { EmailField } from '../components/EmailField';
import { LinkButton } from '@/components/pages/LinkButton';
import { SignupSubmitButton } from '../components/SignupSubmitButton';
import { CodeScreenRoute, LoginScreenRoute } from '../routes';

const COPY = ONBOARDING.REGISTER_EMAIL;

const SCHEMA = object({
  email: string().trim().lowercase().email(INVALID_EMAIL_MESSAGE).required('Email is required'),
});

/** Takes along the address typed into the enclosing form. */
function SignInLink() {
  // Reads the form context, so it has to be rendered inside `Form`.
  const { values } = useFormContext<{ email: string }>();
  const { push } = useNavigation();
  // Only the blanks at the ends are dropped: the address needn't be valid yet and keeps its case.
  return (
    <LinkButton onPress={() => push(LoginScreenRoute, { username: values.email.trim() })}>
      Already a member? Sign in
    </LinkButton>
  );
}

export function EmailRegisterScreen() {
  const dispatch = useDispatch();
  const { push } = useNavigation();
  const input = useInputFocusOnAppear();

  async function submit(values: { email: string }) {
    // Both events go out before the request, so a failed attempt counts, and so does each repeated
    // one.
    track(AnalyticsEventNames.SignupStarted, { login_provider: 'email' });
    track(AnalyticsEventNames.EmailVerificationStarted);
    // Casting applies the trim and the lower case to the value that is sent. A rejection skips the
    // push, which matters because the code step returns here when the store has no address.
    await dispatch(fetchCreateUnverifiedUser(SCHEMA.cast(values).email));
    push(CodeScreenRoute);
  }

  return (
    <StepPage currentStep={1} stepCount={ONBOARDING_STEP_COUNT} title={COPY.TITLE} subtitle={COPY.SUBTITLE}>
      <Form initialValues={{ email: '' }} overrideValidationSchema={SCHEMA} onSubmit={submit} className="gap-xl">
        <View className="gap-default">
          <EmailField
            ref={input}
            placeholder="you@example.com"
            textContentType="emailAddress"
            autoComplete="email"
            returnKeyType="go"
          />
          <SignupSubmitButton>{COPY.BUTTON}</SignupSubmitButton>
        </View>
        <SignInLink />
      </Form>
    </StepPage>
  );
}
