import { useState } from 'react';
import { View } from 'react-native';
import { Form } from '@/components/forms/Form';
import { TextField } from '@/components/forms/TextField';
import { Banner } from '@/components/kit/feedback/Banner';
import { LinkButton } from '@/components/pages/LinkButton';
import { StepPage } from '@/components/pages/StepPage';
import { describeFailure } from '@/lib/errors/alerts';
import { APIError, getRefusalText } from '@/lib/errors/errors';
import { announceUnheard } from '@/lib/graphQl/changes';
import { apiGroups } from '@/lib/rest/apiGroups';
import { signOut } from '@/lib/rest/session';
import { useDispatch, useSelector } from '@/state/hooks';
import { setIsSessionOver } from '@/state/register/slice';
import { getUserEmail } from '@/state/user/selectors';
import { startSession } from '@/state/user/thunks';
import { FieldGroup, STACKED_FIELD } from '../components/FieldGroup';
import { PasswordField } from '../components/PasswordField';
import { SignupFormButton } from '../components/SignupFormButton';

/** What else the server may ask for, by the code of its refusal. */
const PROOFS = { MFA_REQUIRED: 'totp', EMAIL_OTP_REQUIRED: 'email_otp' } as const;
type Proof = (typeof PROOFS)[keyof typeof PROOFS];

const findProof = (failure: unknown): Proof | undefined =>
  failure instanceof APIError ? PROOFS[failure.data.error_code as keyof typeof PROOFS] : undefined;

/** Lies over the whole app until the same member has signed in again. Then the form beneath is as they left it. */
export function SessionEndedScreen() {
  const dispatch = useDispatch();
  const username = useSelector(getUserEmail) ?? '';
  const [proof, setProof] = useState<Proof>();
  const [problem, setProblem] = useState<string>();

  async function signIn({ password, code }: { password: string; code: string }) {
    setProblem(undefined);
    try {
      dispatch(startSession(await apiGroups.user.login({ username, password, ...(proof && { [proof]: code }) })));
      dispatch(setIsSessionOver(false));
      announceUnheard();
    } catch (failure) {
      const wanted = findProof(failure);
      if (wanted) setProof(wanted);
      // An alert would wait until nothing covers the app.
      if (!wanted || wanted === proof) setProblem(getRefusalText(failure) ?? describeFailure(failure));
    }
  }

  return (
    <StepPage title="Your session has ended" subtitle={`Sign in again as ${username} to go on where you were.`}>
      {problem && (
        <View role="alert">
          <Banner type="error">{problem}</Banner>
        </View>
      )}
      <Form initialValues={{ password: '', code: '' }} onSubmit={signIn} className="gap-default">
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
      <LinkButton onPress={signOut}>Sign in another way</LinkButton>
    </StepPage>
  );
}
