import type { Maybe } from '@common/lib/guards';

/** Whom a member manages money with: the survey's two answers, stored as one. */
const CollaboratesOnFinancesValue = {
  YesWithProfessional: 'yes_with_professional',
  YesWithPartner: 'yes_with_partner',
  YesWithPartnerAndProfessional: 'yes_with_partner_and_professional',
  NoJustMe: 'no',
} as const;

const { YesWithProfessional, YesWithPartner, YesWithPartnerAndProfessional, NoJustMe } = CollaboratesOnFinancesValue;

export function getCollaboratesOnFinancesValueFromAnswers(withPartner?: boolean, withProfessional?: boolean) {
  if (withPartner) return withProfessional ? YesWithPartnerAndProfessional : YesWithPartner;
  return withProfessional ? YesWithProfessional : NoJustMe;
}

/** `undefined` for a member who was never asked. */
export const getCollaboratesWithPartnerFromFinancesDetailedValue = (value: Maybe<string>) =>
  value ? value === YesWithPartner || value === YesWithPartnerAndProfessional : undefined;

/** `undefined` for a member who was never asked. */
export const getCollaboratesWithFinancialAdvisorFromFinancesDetailedValue = (value: Maybe<string>) =>
  value ? value === YesWithProfessional || value === YesWithPartnerAndProfessional : undefined;
