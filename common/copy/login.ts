/**
 * Explains why a sign-in from a new device asks for an emailed code.
 */
export const LOGIN = {
  EMAIL_OTP: {
    TITLE: "We've emailed you a verification code",
    SUBTITLE:
      'It looks like you may be on a new device or browser. For your security, please enter the code below to continue signing in.',
  },
};
