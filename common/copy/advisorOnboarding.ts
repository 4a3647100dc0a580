/*
 * Holds the texts of an advisor's sign-up, in the order of its steps: the work email, the code
 * that verifies it, then the name and perhaps a password, with the errors last.
 */
import { SUPPORT_EMAIL } from '@common/constants/urls';

/**
 * The two subtitles of `SETUP_ACCOUNT` differ because single sign-on needs no password.
 * `GENERAL_ERROR` takes in the support address once, as the module loads, and as plain text rather
 * than a link.
 */
export const ADVISOR_ONBOARDING = {
  WELCOME: {
    TITLE: 'Create your advisor account',
    LABEL_EMAIL: 'Work email',
    PLACEHOLDER_EMAIL: 'you@example.com',
    SUBMIT_BUTTON: 'Continue',
  },
  VERIFY_EMAIL: {
    RESEND_CODE_BUTTON: 'Resend code',
    TOAST_RESEND_CODE_LOADING_TITLE: 'Sending a new code...',
    TOAST_RESEND_CODE_LOADING_SUBTITLE: 'This will only take a moment.',
    TOAST_RESEND_CODE_SUCCESS_TITLE: 'Code sent',
    TOAST_RESEND_CODE_SUCCESS_SUBTITLE: 'Check your inbox for the new code.',
    TOAST_RESEND_CODE_ERROR_TITLE: "We couldn't send a new code",
    TOAST_RESEND_CODE_ERROR_SUBTITLE: 'Please try again in a moment.',
  },
  SETUP_ACCOUNT: {
    TITLE: 'Set up your account',
    SUBTITLE_WITH_SSO: 'Enter your name as your clients should see it.',
    SUBTITLE_WITHOUT_SSO: 'Enter your name as your clients should see it, and choose a password.',
    SUBMIT_BUTTON: 'Create account',
    PLACEHOLDER_NAME: 'Full name',
    PLACEHOLDER_PASSWORD: 'Password',
  },
  ERRORS: {
    ALREADY_SIGNED_UP_TITLE: 'You already have an account',
    ALREADY_SIGNED_UP_SUBTITLE: 'Sign in with this email address to continue.',
    GENERAL_ERROR: `We couldn't create your account. Please try again or write to ${SUPPORT_EMAIL}.`,
  },
};
