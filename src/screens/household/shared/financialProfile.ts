/*
 * Holds the choices and the birthday limits for a member's financial profile, and tells whether a
 * profile still has gaps. The option lists pair generated enum values with labels. What counts as
 * a gap depends on the role, as an owner and another member are each asked for one field that the
 * other isn't.
 */
import { DateTime } from 'luxon';
import {
  EmploymentStatus,
  RelationshipToOwner,
  TaxFilingStatus,
  UserHouseholdRole,
  type FinancialProfileFieldsFragment,
} from '@common/generated/graphql';
import { parseISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { EARLIEST_BIRTHDAY } from '@common/rules/household';

export const EMPLOYMENT_STATUS_OPTIONS = [
  { value: EmploymentStatus.EMPLOYED_FULL_TIME, label: 'Employed Full-Time' },
  { value: EmploymentStatus.EMPLOYED_PART_TIME, label: 'Employed Part-Time' },
  { value: EmploymentStatus.SELF_EMPLOYED, label: 'Self-Employed/Freelancer' },
  { value: EmploymentStatus.BUSINESS_OWNER, label: 'Business Owner' },
  { value: EmploymentStatus.UNEMPLOYED, label: 'Unemployed' },
  { value: EmploymentStatus.STUDENT, label: 'Student' },
  { value: EmploymentStatus.RETIRED, label: 'Retired' },
];

export const TAX_FILING_STATUS_OPTIONS = [
  { value: TaxFilingStatus.SINGLE, label: 'Single' },
  { value: TaxFilingStatus.MARRIED_FILING_JOINTLY, label: 'Married filing jointly' },
  { value: TaxFilingStatus.MARRIED_FILING_SEPARATELY, label: 'Married filing separately' },
  { value: TaxFilingStatus.HEAD_OF_HOUSEHOLD, label: 'Head of household' },
  { value: TaxFilingStatus.QUALIFYING_SURVIVING_SPOUSE, label: 'Qualifying surviving spouse' },
];

/**
 * `as const` keeps the icon names as literal types rather than plain strings.
 */
export const RELATIONSHIP_OPTIONS = [
  { value: RelationshipToOwner.PARTNER, label: 'Partner', icon: 'heart' },
  { value: RelationshipToOwner.FAMILY_MEMBER, label: 'Family member', icon: 'home' },
  { value: RelationshipToOwner.OTHER, label: 'Other', icon: 'user' },
] as const;

/**
 * Fixed, so it is parsed once when the module loads.
 */
export const MIN_BIRTHDAY_DATE = parseISODate(EARLIEST_BIRTHDAY);
/**
 * Worked out on each call, because the limit moves with the day: on 10 May it gives 9 May, at the
 * present time of day.
 */
export const getMaxBirthdayDate = () => DateTime.now().minus({ days: 1 });
/**
 * Luxon tokens: in English, 4 July 1990 reads "July 4, 1990".
 */
export const BIRTHDAY_DATE_FORMAT = 'MMMM d, yyyy';

type Member = {
  householdRole: UserHouseholdRole;
  financialProfile?: Maybe<Omit<FinancialProfileFieldsFragment, '__typename' | 'id'>>;
};

/** Zero counts as filled in. */
export function hasUnfilledFinancialProfileFields({ householdRole, financialProfile: profile }: Member) {
  if (!profile) return true;
  const { birthday, grossAnnualIncome, employmentStatus, taxFilingStatus } = profile;
  // The other role's field is never looked at, so an owner with no `relationshipToOwner` can still
  // be complete.
  const ofRole = householdRole === UserHouseholdRole.OWNER ? profile.numberOfDependents : profile.relationshipToOwner;
  // The loose comparison matches both null and undefined, where a test for falsy values would also
  // flag an income of 0.
  return [birthday, grossAnnualIncome, employmentStatus, taxFilingStatus, ofRole].some((value) => value == null);
}
