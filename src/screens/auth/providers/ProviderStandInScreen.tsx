import { Field } from '@/components/forms/Field';
import { Form } from '@/components/forms/Form';
import { StepPage } from '@/components/pages/StepPage';
import { AUTH_PROVIDER_TO_LABEL } from '@/lib/auth/providers';
import { makeStandInToken } from '@/lib/auth/standIns';
import type { AuthProvider } from '@/lib/rest/userApi';
import { useFormFieldFocusOnAppear } from '@/navigation/useFocusOnAppear';
import { useNavigation } from '@/navigation/useNavigation';
import { FieldGroup, STACKED_FIELD } from '../components/FieldGroup';
import { SignupFormButton } from '../components/SignupFormButton';

type Values = { email: string };
type Props = { provider: AuthProvider; onToken: (idToken: string) => void };

/** Takes the place of a provider's prompt where the server has the stand-ins on. */
export function ProviderStandInScreen({ provider, onToken }: Props) {
  const { goBack } = useNavigation();
  const form = useFormFieldFocusOnAppear<Values>('email');

  function submit({ email }: Values) {
    // Has to come before onToken: the token may lead to the confirmation screen being pushed, and
    // going back after that could close the wrong screen.
    goBack();
    onToken(makeStandInToken(email));
  }

  return (
    <StepPage
      title={`Stand-in for ${AUTH_PROVIDER_TO_LABEL[provider]}`}
      subtitle="This server is set up for trying the app. It takes your word for any address."
    >
      <Form ref={form} initialValues={{ email: '' }} onSubmit={submit} className="gap-default">
        <FieldGroup>
          <Field.Text {...STACKED_FIELD} name="email" placeholder="you@example.com" required email />
        </FieldGroup>
        <SignupFormButton title="Continue" />
      </Form>
    </StepPage>
  );
}
