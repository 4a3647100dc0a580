/*
 * Lets a member whose session has ended sign in again under the same name, by password or through
 * a provider. A refusal may ask for one more proof: a code adds a field to the form, and a captcha
 * replaces the page until it is passed or fails. Both paths end in `logIn`, which starts the
 * session or records the problem shown in the banner.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Form } from '@/components/forms/Form';
import { TextField } from '@/components/forms/TextField';
import { Banner } from '@/components/kit/feedback/Banner';
import { LinkButton } from '@/components/pages/LinkButton';
import { StepPage } from '@/components/pages/StepPage';
import { describeFailure } from '@/lib/errors/alerts';
import { APIError, getRefusalText } from '@/lib/errors/errors';
import { apiGroups } from '@/lib/rest/apiGroups';
import { signOut } from '@/lib/rest/session';
import type { LoginCredentials } from '@/lib/rest/userApi';
import { useDispatch, useSelector } from '@/state/hooks';
import { getUserEmail } from '@/state/user/selectors';
import { startSession } from '@/state/user/thunks';
import { BotCheck } from '../botCheck/BotCheck';
import { FieldGroup, STACKED_FIELD } from '../components/FieldGroup';
import { PasswordField } from '../components/PasswordField';
import { SignupFormButton } from '../components/SignupFormButton';
import { AuthProviderButtons } from '../providers/AuthProviderButtons';

/** What else the server may ask for, by the code of its refusal. */
const PROOFS = { MFA_REQUIRED: 'totp', EMAIL_OTP_REQUIRED: 'email_otp', CAPTCHA_REQUIRED: 'captcha_token' } as const;
type Proof = (typeof PROOFS)[keyof typeof PROOFS];

/**
 * A code outside the table gives undefined, and the failure then counts as an ordinary problem.
 */
const findProof = (failure: unknown): Proof | undefined =>
  failure instanceof APIError ? PROOFS[failure.data.error_code as keyof typeof PROOFS] : undefined;

/** Lies over the whole app until the same member has signed in again. Then the form beneath is as they left it. */
export function SessionEndedScreen() {
  const dispatch = useDispatch();
  const username = useSelector(getUserEmail) ?? '';
  // Kept outside the form, because the bot check unmounts it. The password is needed again for the
  // login after the captcha, and to refill the form.
  const [password, setPassword] = useState('');
  const [proof, setProof] = useState<Proof>();
  // An alert would wait until nothing covers the app.
  const [problem, setProblem] = useState<string>();
  const [notice, setNotice] = useState<string>();

  async function logIn(credentials: Omit<LoginCredentials, 'username'>) {
    setProblem(undefined);
    try {
      dispatch(startSession(await apiGroups.user.login({ username, ...credentials })));
    } catch (failure) {
      const wanted = findProof(failure);
      if (wanted) setProof(wanted);
      // The first request for a proof is no error: MFA_REQUIRED just brings up the code field. If
      // the same proof is wanted again after it was sent, the attempt failed and the refusal is
      // shown.
      if (!wanted || wanted === proof) setProblem(getRefusalText(failure) ?? describeFailure(failure));
    }
  }

  function submit({ password, code }: { password: string; code: string }) {
    setPassword(password);
    // The proof names the key of the code: with 'totp' and 123456 this sends { password, totp:
    // '123456' }. Without a proof the empty code is left out.
    return logIn({ password, ...(proof && { [proof]: code }) });
  }

  async function sendInstructions() {
    setProblem(undefined);
    try {
      // Goes to the address of the ended session, so there is nothing to fill in.
      await apiGroups.user.sendForgotPasswordEmail({ email: username });
      setNotice('We have sent you an email. Choose a new password there, and sign in with it here.');
    } catch (failure) {
      setProblem(getRefusalText(failure) ?? describeFailure(failure));
    }
  }

  if (proof === 'captcha_token') {
    // Also the way out when the check fails: the form comes back with the password still in it.
    const leave = () => setProof(undefined);
    const pass = (captcha_token: string) => {
      // Comes before the login, so that a renewed request for a captcha can set the proof again
      // and is not wiped out by this reset.
      leave();
      void logIn({ password, captcha_token });
    };
    return <BotCheck onPass={pass} onFail={leave} />;
  }

  // A problem hides the notice but does not erase it, so the notice shows again once the problem
  // is cleared.
  const message = problem ?? notice;
  return (
    <StepPage title="Your session has ended" subtitle={`Sign in again as ${username} to go on where you were.`}>
      {message && (
        <View role={problem ? 'alert' : 'status'}>
          <Banner type={problem ? 'error' : 'info'}>{message}</Banner>
        </View>
      )}
      <View>
        <AuthProviderButtons member={{ email: username, onProblem: setProblem }} />
        <Form initialValues={{ password, code: '' }} onSubmit={submit} className="gap-default">
          <FieldGroup>
            <PasswordField {...STACKED_FIELD} name="password" label="Password" required />
            {proof && (
              <TextField
                {...STACKED_FIELD}
                name="code"
                label={proof === 'totp' ? 'Code of your authenticator' : 'Code from your email'}
                autoComplete="one-time-code"
                keyboardType="number-pad"
                required
              />
            )}
          </FieldGroup>
          <SignupFormButton title="Sign in" disabled={false} />
        </Form>
      </View>
      <LinkButton onPress={() => void sendInstructions()}>Forgot password?</LinkButton>
      <LinkButton color="secondary" onPress={signOut}>
        Sign in as somebody else
      </LinkButton>
    </StepPage>
  );
}
