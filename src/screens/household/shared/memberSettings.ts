import {
  Common_GetHouseHoldMemberSettingsDocument,
  type Common_GetHouseHoldMemberSettingsQuery,
} from '@common/generated/graphql';

/** The household's people: its members with their profiles, open invitations and advisors. */
export const MEMBER_SETTINGS_QUERY = Common_GetHouseHoldMemberSettingsDocument;

export type MemberSettings = Common_GetHouseHoldMemberSettingsQuery;
export type MemberWithProfile = MemberSettings['myHousehold']['users'][number];
