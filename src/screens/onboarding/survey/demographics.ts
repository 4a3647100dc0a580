import { boolean, object, string } from 'yup';
import { DEFAULT_REQUIRED_MESSAGE } from '@common/copy/general';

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
