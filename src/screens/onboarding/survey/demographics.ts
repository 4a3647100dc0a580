import { boolean, object, string } from 'yup';
import { DEFAULT_REQUIRED_MESSAGE } from '@common/rules/texts';

export interface Demographics {
  name?: string;
  /** Empty for a country that isn't listed. */
  country: string;
  manageWithPartner?: boolean;
  manageWithProfessional?: boolean;
  hasSideIncomeOrBusiness?: boolean;
}

const ANSWER = boolean().required(DEFAULT_REQUIRED_MESSAGE);

/** Apple and Google bring the name along, so their members aren't asked for it. */
export const getDemographicsValidationSchemaMobile = (skipVerification: boolean, asksSideIncome: boolean) =>
  object({
    name: skipVerification ? string() : string().required(DEFAULT_REQUIRED_MESSAGE),
    manageWithPartner: ANSWER,
    manageWithProfessional: ANSWER,
    ...(asksSideIncome && { hasSideIncomeOrBusiness: ANSWER }),
  });

const CHECK_MARKS = object({ yes: boolean(), no: boolean() }).test(
  'one-option-selected',
  DEFAULT_REQUIRED_MESSAGE,
  ({ yes, no }) => yes === true || no === true,
);

/** The same questions for a form that answers each with a pair of check marks. */
export const demographicsValidationSchema = object({
  name: string().required(DEFAULT_REQUIRED_MESSAGE),
  country: string(),
  manageWithPartner: CHECK_MARKS,
  manageWithProfessional: CHECK_MARKS,
  hasSideIncomeOrBusiness: CHECK_MARKS,
});

/** For a form that doesn't send an empty address, but says nothing of it. Yup would put its own words for a plain "". */
export const invitePartnerValidationSchema = object({ email: string().required(() => '') });
