/**
 * Texts for inviting and removing members and advisors, and the length of an advisor's access in
 * days. Several sentences are stored in pieces, because a name or link goes between them.
 */
export const HOUSEHOLD_ACCESS_GRANTS = {
  ACCESS_GRANT_DURATION_DAYS: 30,
};

/**
 * OWNER_RESTRICTED is keyed by the refused action. Its second line is LINE_2_A, then whom to ask,
 * then LINE_2_B: "Please ask … to send the invitation." The double asterisks in the lists mark
 * bold text and would show as they are without a renderer for them.
 */
export const MEMBERS = {
  MAIL_WAITS: 'This server sends no email itself. The invitation waits in its mailbox.',
  OWNER_RESTRICTED: {
    LINE_2_A: 'Please ask',
    addMember: { LINE_1: 'Only the household’s admin can invite members.', LINE_2_B: 'to send the invitation.' },
    removeMember: { LINE_1: 'Only the household’s admin can remove members.', LINE_2_B: 'to remove this member.' },
    removeInvite: { LINE_1: 'Only the household’s admin can cancel invitations.', LINE_2_B: 'to cancel this one.' },
    addAccessGrant: {
      LINE_1: 'Only the household’s admin can invite an advisor.',
      LINE_2_B: 'to send the invitation.',
    },
    revokeAccessGrant: {
      LINE_1: 'Only the household’s admin can remove an advisor.',
      LINE_2_B: 'to end their access.',
    },
  },
  PROFILE_BANNER: {
    // True addresses the reader, "your profile"; false speaks of "this member’s profile".
    MESSAGE: (isCurrentUser: boolean) =>
      `Complete ${isCurrentUser ? 'your' : 'this member’s'} profile to get guidance that fits your household.`,
  },
  REMOVE_MEMBER: {
    TITLE: 'Remove member',
    // The first of the LIST_ITEMS below is also a function of the name while the others are
    // strings, so a caller has to tell them apart.
    DESCRIPTION: (member: string) => `Here’s what happens when you remove ${member} from your household:`,
    ERROR_MESSAGE: "We couldn't remove this member. Please try again.",
    LIST_ITEMS: [
      (member: string) => `**${member}** loses access to this household right away.`,
      'Accounts and transactions that they added **stay in the household**.',
      'Accounts that only they linked **are no longer updated**, until somebody who stays links them.',
    ],
  },
  REMOVE_SELF: {
    TITLE: 'Leave household',
    DESCRIPTION: 'Here’s what happens when you leave this household:',
    LIST_ITEMS: [
      'You are signed out and **lose access right away**.',
      'Accounts and transactions that you added **stay in the household**.',
      'Accounts that only you linked **are no longer updated**, until somebody who stays links them.',
    ],
  },
  ADVISOR_INVITED: {
    TITLE: 'Invite sent',
    SUBTITLE: (email: string) => `The link in the email to ${email} lets your advisor read your household’s figures.`,
  },
  SPONSOR_NOT_FOUND: {
    TITLE: "We couldn't find that advisor",
    // Stops at "needs a" on purpose: QUORVAN_ADVISOR_ACCOUNT completes the sentence and can be
    // made a link.
    SUBTITLE: (email: string) => `Before you can invite them, ${email} needs a`,
    QUORVAN_ADVISOR_ACCOUNT: 'Quorvan advisor account',
    NOTE: 'Once they have signed up, come back here to invite them.',
    SEND_EMAIL_TITLE: 'Send your advisor a note',
    BUTTON: 'Write email',
  },
};
