/*
 * Provides two people and a set of mocked answers for showing the members of a household. The
 * answers share one household, so the settings query and the members query agree on who is in it.
 * The person passed in changes only `me`, the viewer, while the users, the invitation and the
 * advisor's grant stay the same. Without an argument the owner is looking.
 */
import { EmploymentStatus, RelationshipToOwner, TaxFilingStatus, UserHouseholdRole } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { MEMBER_SETTINGS_QUERY, type MemberWithProfile } from '../shared/memberSettings';
import { HOUSEHOLD_MEMBERS_QUERY } from '../shared/useHouseholdUsers';
import { USER_PROFILE_FLAGS_QUERY } from '../shared/useProfileFlag';

/**
 * Has a number of dependents but no relationship, since the owner can't be related to themselves.
 * For a member it is the other way round.
 */
export const OWNER: MemberWithProfile = {
  __typename: 'User',
  id: 'user-owner',
  name: 'Ada Marsh',
  displayName: 'Ada',
  email: 'ada@example.com',
  householdRole: UserHouseholdRole.OWNER,
  hasMfaOn: true,
  profilePictureUrl: null,
  financialProfile: {
    __typename: 'UserFinancialProfile',
    id: 'user-owner',
    birthday: '1985-03-22',
    grossAnnualIncome: 120_000,
    employmentStatus: EmploymentStatus.SELF_EMPLOYED,
    taxFilingStatus: TaxFilingStatus.MARRIED_FILING_JOINTLY,
    relationshipToOwner: null,
    numberOfDependents: 2,
  },
};

/**
 * Fields not named here, such as the empty profile picture, come from the owner. The spread is
 * shallow, so the financial profile is replaced as a whole and has to list each of its fields.
 */
export const MEMBER: MemberWithProfile = {
  ...OWNER,
  id: 'user-member',
  name: 'Dev Okafor',
  displayName: 'Dev',
  email: 'dev@example.com',
  householdRole: UserHouseholdRole.MEMBER,
  hasMfaOn: false,
  financialProfile: {
    __typename: 'UserFinancialProfile',
    id: 'user-member',
    birthday: '1992-11-04',
    grossAnnualIncome: 85_000,
    employmentStatus: EmploymentStatus.EMPLOYED_FULL_TIME,
    taxFilingStatus: null,
    relationshipToOwner: RelationshipToOwner.PARTNER,
    numberOfDependents: null,
  },
};

/** A household of two with an invitation and an advisor, as one of them sees it. */
export const membersAnswers = ({ id, householdRole }: MemberWithProfile = OWNER) => [
  mockAnswer(MEMBER_SETTINGS_QUERY, {
    me: { id, householdRole },
    myHousehold: { id: 'household-1', users: [OWNER, MEMBER] },
    householdInvites: [{ id: 'invite-1', invitedEmail: 'kim@example.com', createdAt: '2025-12-20T10:00:00Z' }],
    householdAccessGrants: [
      { id: 'grant-1', toEmail: 'advisor@example.com', toName: null, expiresAt: '2026-01-20T10:00:00Z' },
    ],
  }),
  mockAnswer(HOUSEHOLD_MEMBERS_QUERY, {
    me: { id },
    myHousehold: { id: 'household-1', users: [OWNER, MEMBER].map((user) => ({ ...user, avatarColor: null })) },
  }),
  mockAnswer(USER_PROFILE_FLAGS_QUERY, { userProfile: { dismissedFinancialProfileBannerForMemberIds: [] } }),
];
