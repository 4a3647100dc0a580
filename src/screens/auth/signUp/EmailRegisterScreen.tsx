import { object, string } from 'yup';
import { Form } from '@/components/forms/hook/Form';
import { track } from '@/lib/analytics/analytics';
import { useInputFocusOnAppear } from '@/navigation/useFocusOnAppear';
import { useNavigation } from '@/navigation/useNavigation';
import { useDispatch } from '@/state/hooks';
import { fetchCreateUnverifiedUser } from '@/state/register/thunks';
import { AnalyticsEventNames } from '@common/constants/analytics';
import { ONBOARDING } from '@common/copy/onboarding';
import { AuthPage } from '../components/AuthPage';
import { EmailField } from '../components/EmailField';
import { LinkButton } from '../components/LinkButton';
import { OnboardingHeader } from '../components/OnboardingHeader';
import { SignupSubmitButton } from '../components/SignupSubmitButton';
import { StepBar } from '../components/StepBar';
import { CodeScreenRoute, LoginScreenRoute } from '../routes';

const COPY = ONBOARDING.REGISTER_EMAIL;

const SCHEMA = object({
  email: string().trim().lowercase().email('Please enter a valid email').required('Email is required'),
});

export function EmailRegisterScreen() {
  const dispatch = useDispatch();
  const { push } = useNavigation();
  const input = useInputFocusOnAppear();

  async function submit(values: { email: string }) {
    track(AnalyticsEventNames.SignupStarted, { login_provider: 'email' });
    track(AnalyticsEventNames.EmailVerificationStarted);
    await dispatch(fetchCreateUnverifiedUser(SCHEMA.cast(values).email));
    push(CodeScreenRoute);
  }

  return (
    <AuthPage bar={<StepBar step={1} />}>
      <OnboardingHeader centered title={COPY.TITLE} subtitle={COPY.SUBTITLE} />
      <Form initialValues={{ email: '' }} overrideValidationSchema={SCHEMA} onSubmit={submit} className="gap-default">
        <EmailField
          ref={input}
          placeholder="you@example.com"
          textContentType="emailAddress"
          autoComplete="email"
          returnKeyType="go"
        />
        <SignupSubmitButton>{COPY.BUTTON}</SignupSubmitButton>
      </Form>
      <LinkButton onPress={() => push(LoginScreenRoute)}>Already a member? Sign in</LinkButton>
    </AuthPage>
  );
}
