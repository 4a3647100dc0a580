/*
 * Collects the member's profile as the survey's 'profile' step, stores it and finishes signup. Two
 * inputs shape the form: skipVerification leaves out the name field, and an experiment adds the
 * side income question. The schema is built from the same two inputs. On submit the server write
 * comes first, then the store updates, then the completion of signup.
 */
import { useMemo } from 'react';
import { Form } from '@/components/forms/hook/Form';
import { FormField, useFieldBinding } from '@/components/forms/hook/FormField';
import { StepPage } from '@/components/pages/StepPage';
import { useExperimentControl } from '@/lib/flags/useExperimentControl';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useInputFocusOnAppear } from '@/navigation/useFocusOnAppear';
import { SignupSubmitButton } from '@/screens/auth/components/SignupSubmitButton';
import { COUNTRY_OPTIONS, DEFAULT_COUNTRY } from '@/screens/household/shared/countries';
import { useDispatch } from '@/state/hooks';
import { setManageFinancesWithPartner } from '@/state/register/slice';
import { updateUser } from '@/state/user/slice';
import { ONBOARDING } from '@common/copy/onboarding';
import { Common_UpdateUserProfileDocument } from '@common/generated/graphql';
import { getCollaboratesOnFinancesValueFromAnswers } from '../collaboration';
import { getDemographicsValidationSchemaMobile, type Demographics } from './demographics';
import { getSurveyStep, type SurveyProps } from './steps';
import { useSignupCompletion } from './useSignupCompletion';
import { YesNoQuestion } from './YesNoQuestion';

const { TITLE, SUBTITLE, BUTTON, FIELDS } = ONBOARDING.DEMOGRAPHICS;

/**
 * Ties a yes or no question to a form field. The keyof type makes a misspelled field name a
 * compile error.
 */
function Question({ name, title }: { name: keyof Demographics; title: string }) {
  const { value, onChange } = useFieldBinding<boolean>(name);
  return <YesNoQuestion title={title} value={value} onChange={onChange} />;
}

export function ProfileRegisterScreen({ name, skipVerification = false }: SurveyProps & { name?: string }) {
  const dispatch = useDispatch();
  const saveProfile = useWrite(Common_UpdateUserProfileDocument);
  const { finishSignup } = useSignupCompletion();
  // Attached to the name field only when no name was passed in, so a field that is already filled
  // isn't the one to get the focus.
  const nameInput = useInputFocusOnAppear();
  const { isVariant: asksSideIncome } = useExperimentControl('exp-onboarding-survey-options-mobile', 'ca', {
    isAnonymous: true,
  });
  // Has to use the same flags as the fields below. If the schema required an answer whose question
  // isn't shown, the form could not be submitted.
  const schema = useMemo(
    () => getDemographicsValidationSchemaMobile(skipVerification, asksSideIncome),
    [skipVerification, asksSideIncome],
  );

  async function submit(values: Demographics) {
    const { manageWithPartner = false, manageWithProfessional, hasSideIncomeOrBusiness } = values;
    // If this write rejects, nothing after it runs, so neither the store nor the signup's
    // completion gets ahead of the server. Spreading a false asksSideIncome adds no key, so
    // hasSideIncomeOrBusiness is left out of the input when its question wasn't asked.
    const { user, userProfile } = await saveProfile({
      updateProfileInput: {
        collaboratesOnFinancesDetailed: getCollaboratesOnFinancesValueFromAnswers(
          manageWithPartner,
          manageWithProfessional,
        ),
        ...(asksSideIncome && { hasSideIncomeOrBusiness }),
      },
      updateMeInput: { name: values.name },
      updateMyHouseholdInput: { country: values.country },
    });

    // The store takes the name from the server's reply, not from the form, and stays as it was if
    // no user came back.
    if (user) dispatch(updateUser({ name: user.name, birthday: userProfile?.birthday }));
    // Set before signup finishes, because the prompts that follow depend on it. In arm 'ca' with
    // push on, the tests expect PartnerInviteScreen for true and InitialPermissionRequestModal for
    // false.
    dispatch(setManageFinancesWithPartner(manageWithPartner));
    await finishSignup();
  }

  return (
    <StepPage {...getSurveyStep('profile', skipVerification)} title={TITLE} subtitle={SUBTITLE}>
      <Form<Demographics>
        initialValues={{ name, country: DEFAULT_COUNTRY }}
        overrideValidationSchema={schema}
        onSubmit={submit}
        className="gap-lg"
      >
        {!skipVerification && (
          <FormField.Text
            ref={name ? undefined : nameInput}
            name="name"
            label={FIELDS.NAME.LABEL}
            placeholder={FIELDS.NAME.PLACEHOLDER}
            autoCapitalize="words"
            autoComplete="name"
            textContentType="name"
          />
        )}
        <FormField.Picker name="country" label={FIELDS.COUNTRY.LABEL} options={COUNTRY_OPTIONS} />
        <Question name="manageWithPartner" title={FIELDS.MANAGE_WITH_PARTNER.LABEL} />
        <Question name="manageWithProfessional" title={FIELDS.MANAGE_WITH_PROFESSIONAL.LABEL} />
        {asksSideIncome && <Question name="hasSideIncomeOrBusiness" title={FIELDS.HAS_SIDE_INCOME_OR_BUSINESS.LABEL} />}
        <SignupSubmitButton className="mt-2xs">{BUTTON}</SignupSubmitButton>
      </Form>
    </StepPage>
  );
}
