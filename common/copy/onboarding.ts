/*
 * Texts for the steps of signing up, from the email address to inviting a partner. They are
 * grouped by step, so a screen reads one group and needs nothing from the others.
 */
import { INVITED_HAS_ACCOUNT_MESSAGE } from '@common/rules/texts';

/**
 * FIELDS holds the form labels, and only NAME has a placeholder, so code that handles all fields
 * alike must allow for its absence. The attribution follow-up separates members who asked the
 * assistant about the app from those to whom it was recommended. DUPLICATE reuses the message from
 * the shared rules, so the wording for an invited person who already has an account stays the same
 * in both places.
 */
export const ONBOARDING = {
  REGISTER_EMAIL: {
    TITLE: 'Let’s create your account',
    SUBTITLE: 'Enter your email address and we’ll send you a code to confirm it.',
    BUTTON: 'Continue',
  },
  VERIFY_EMAIL: {
    TITLE: 'Check your email',
    RESENT_EMAIL_TITLE: 'Code sent',
    RESENT_EMAIL: 'We sent you a new code. If it doesn’t arrive soon, check your spam folder.',
  },
  PRIORITIES: {
    TITLE: 'What matters most to you?',
    CHOOSE: 'Choose as many as you like.',
    SUBTITLE: 'Tell us what you’d like help with, and we’ll start there.',
  },
  ATTRIBUTION: {
    TITLE: 'How did you hear about us?',
    OTHER_INPUT_PLACEHOLDER: 'Tell us where...',
    AI_FOLLOW_UP_TITLE: 'Did you ask the assistant about Quorvan by name?',
    AI_FOLLOW_UP_YES: 'Yes, I asked about it',
    AI_FOLLOW_UP_NO: 'No, it recommended Quorvan',
  },
  DEMOGRAPHICS: {
    TITLE: 'Tell us about yourself',
    SUBTITLE: 'A few details help us set Quorvan up for your household.',
    BUTTON: 'Continue',
    FIELDS: {
      NAME: { LABEL: 'Full name', PLACEHOLDER: 'Your name' },
      COUNTRY: { LABEL: 'Country' },
      MANAGE_WITH_PARTNER: { LABEL: 'Do you manage money with a partner?' },
      MANAGE_WITH_PROFESSIONAL: { LABEL: 'Do you work with a financial professional?' },
      HAS_SIDE_INCOME_OR_BUSINESS: { LABEL: 'Do you have a business or side income?' },
    },
  },
  INVITE_PARTNER: {
    TITLE: 'Invite your partner',
    SUBTITLE: 'They get their own sign-in, and you both see the same accounts, budget and goals.',
    FIELDS: {
      EMAIL: { LABEL: 'Partner’s email' },
    },
    ERRORS: { DUPLICATE: INVITED_HAS_ACCOUNT_MESSAGE },
  },
};
