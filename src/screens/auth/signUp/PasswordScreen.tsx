/*
 * Sets the password in the third step of the sign-up and creates the account with it. The address
 * and the code come from the register state, and only the password is held by the form. The field,
 * the list of rules and the submit button share that form's context, and a successful request
 * leads on to the survey.
 */
import { useState } from 'react';
import { object } from 'yup';
import { Form } from '@/components/forms/hook/Form';
import { useFormContext } from '@/components/forms/hook/FormContext';
import { useFieldBinding } from '@/components/forms/hook/useFieldBinding';
import { TextInput } from '@/components/forms/TextInput';
import { StepPage } from '@/components/pages/StepPage';
import { QelField } from '@/components/qel/QelField';
import { useInputFocusOnAppear } from '@/navigation/useFocusOnAppear';
import { getDeviceTimeZone } from '@/platform/localization';
import { useDispatch, useSelector } from '@/state/hooks';
import { getCode, getEmail } from '@/state/register/selectors';
import { fetchVerifyUser } from '@/state/register/thunks';
import { ONBOARDING_STEP_COUNT } from '@common/constants/onboarding';
import { DEFAULT_REQUIRED_MESSAGE } from '@common/rules/texts';
import { PASSWORD_LENGTH } from '@common/rules/passwords';
import { PasswordToggle } from '../components/PasswordToggle';
import { SignupSubmitButton } from '../components/SignupSubmitButton';
import { MergedPasswordSchema, PasswordValidationGroup } from './PasswordValidationGroup';
import { useOpenSurvey } from './useOpenSurvey';

/** What the phone's own proposal has to keep to. */
const KEYBOARD_RULES = `minlength: ${PASSWORD_LENGTH.min}; maxlength: ${PASSWORD_LENGTH.max}; required: digit; required: special; allowed: lower, upper;`;
/**
 * The same merged schema module also supplies the visible list of rules; here an empty password
 * gets the required message as well.
 */
const SCHEMA = object({ password: MergedPasswordSchema.required(DEFAULT_REQUIRED_MESSAGE) });

/**
 * Has to be rendered inside `Form`, because its value, its error and its submit all come from the
 * form's context.
 */
function NewPasswordField() {
  const { handleSubmit } = useFormContext();
  // The empty default keeps the input controlled when the form has no value yet.
  const { value = '', error, onChange, onBlur } = useFieldBinding('password');
  const input = useInputFocusOnAppear();
  // Kept outside the form: showing or hiding the text changes neither the value nor its
  // validation.
  const [isShown, setIsShown] = useState(false);

  return (
    <QelField
      label="Password"
      error={error}
      trailing={<PasswordToggle isShown={isShown} onPress={() => setIsShown(!isShown)} />}
    >
      <TextInput
        ref={input}
        value={value}
        secureTextEntry={!isShown}
        autoCapitalize="none"
        autoCorrect={false}
        textContentType="newPassword"
        autoComplete="new-password"
        passwordRules={KEYBOARD_RULES}
        returnKeyType="go"
        onChangeText={onChange}
        onBlur={onBlur}
        onSubmitEditing={handleSubmit}
      />
    </QelField>
  );
}

/**
 * Takes no props, so the earlier steps must have left the address and the code in the store.
 */
export function PasswordScreen() {
  const dispatch = useDispatch();
  const email = useSelector(getEmail);
  const code = useSelector(getCode);
  const openSurvey = useOpenSurvey();

  async function submit({ password }: { password: string }) {
    // The `undefined` holds the place of the fourth argument, so that the time zone lands in the
    // fifth. If the request rejects, the survey stays closed and the user can try again.
    await dispatch(fetchVerifyUser(email, code, password, undefined, getDeviceTimeZone()));
    openSurvey();
  }

  return (
    <StepPage
      currentStep={3}
      stepCount={ONBOARDING_STEP_COUNT}
      title="Choose a password"
      subtitle="Pick one that you use nowhere else."
    >
      <Form
        initialValues={{ password: '' }}
        overrideValidationSchema={SCHEMA}
        onSubmit={submit}
        className="gap-default"
      >
        {/* A field rather than a text, so that a password manager saves the address with the password. */}
        <QelField label="Email" disabled>
          <TextInput value={email} textContentType="username" autoComplete="username" />
        </QelField>
        <NewPasswordField />
        <PasswordValidationGroup />
        <SignupSubmitButton className="mt-xs">Create account</SignupSubmitButton>
      </Form>
    </StepPage>
  );
}
