// Texts with links are Markdown.
import { HELP_CENTER_AI_ASSISTANT, PRIVACY_POLICY_URL, TERMS_OF_USE_URL } from '@common/constants/urls';

/**
 * Settled as the module loads. With a site of our own it leads to the help centre's article;
 * otherwise `helpPage` turns '/articles/ai-assistant' into '/about/help#ai-assistant'. That second
 * form has no domain, so whatever shows the Markdown has to open its links through `openURL`,
 * which completes the path.
 */
const LEARN_MORE_LINK = `[Learn more](${HELP_CENTER_AI_ASSISTANT})`;

/**
 * Used whole as a bullet of `PERSISTENT_OPT_IN`, and for its title alone by
 * `getLocalPrivacyPoint`. A new title therefore changes both, while a new description never
 * reaches the local one.
 */
export const AI_PRIVACY_POINT = {
  title: 'Your privacy and security matter',
  description: `Quorvan uses 3rd-party LLMs for the Assistant’s conversational AI and analysis. Privacy and and the security of your data remain our top priority. You can learn more [here](${PRIVACY_POLICY_URL}).`,
};

/** Where no question leaves the household server. `answerer` says who answers. */
export const getLocalPrivacyPoint = (answerer: string) => ({
  title: AI_PRIVACY_POINT.title,
  description: `${answerer}. You can learn more [here](${PRIVACY_POLICY_URL}).`,
});

/**
 * Goes with `getLocalPrivacyPoint`: it mentions no AI partner, because there no question leaves
 * the household server. Using it where messages do go out would leave that unsaid.
 */
export const LOCAL_PRIVACY_DISCLAIMER = `By clicking Continue, you agree to our [Privacy Policy](${PRIVACY_POLICY_URL}).`;

/**
 * For where messages may go to an outside model. `PERSISTENT_OPT_IN` shows this same text, so an
 * edit here changes that screen too. It quotes the word "Continue", which has to stay the label of
 * the button beside it.
 */
export const AI_PRIVACY_DISCLAIMER = `By clicking Continue, you agree that messages may be sent to our AI partner to help answer questions, per our [Privacy Policy](${PRIVACY_POLICY_URL}).`;

/**
 * There are two opt-in texts, and each disclaimer quotes its own button: "Confirm" in `OPT_IN`,
 * "Continue" in `PERSISTENT_OPT_IN`. Rename a button and its disclaimer together, or people agree
 * by a button that isn't there. The icons are marked `as const` one by one, since the object as a
 * whole isn't: without that their types would widen to `string` and no longer fit a property that
 * accepts only certain icon names.
 */
export const ASSISTANT = {
  MESSAGE_THREAD_SUBJECT_PLACEHOLDER: 'New chat',
  DISCLAIMER: `Answers from the Assistant may occasionally contain incorrect or inaccurate information. The Assistant is intended for informational purposes only and is not intended to provide personal financial advice. ${LEARN_MORE_LINK}`,
  PROMPT_DISCLAIMER: `[AI Assistant](${HELP_CENTER_AI_ASSISTANT}) can make mistakes and isn't for financial advice.`,
  CANCELLED_RESPONSE_TITLE: 'You stopped the response',
  RATE_LIMIT_MESSAGE: 'Hang tight—we need a moment to answer.',
  RATE_LIMIT_SUCCESS_MESSAGE: 'All set! Ask anything about your money.',
  ERROR_MESSAGE: 'Sorry—we couldn’t gather a response',
  ERROR_RETRY: 'Retry',
  DELETE_THREAD_CONFIRMATION: {
    TITLE: 'Delete chat',
    DESCRIPTION: 'Deleting this chat will remove it from your inbox and history on your account.',
  },
  OPT_IN: {
    ICON: 'sparkles' as const,
    TITLE: 'Welcome to your AI Assistant',
    BUTTON: 'Confirm',
    DISCLAIMER: `By clicking the “Confirm” button above, you understand and confirm that your use of Quorvan AI Assistant (the “Assistant”) is subject to our current [Terms of Service](${TERMS_OF_USE_URL}) and [Privacy Policy](${PRIVACY_POLICY_URL}), and you confirm your understanding of the above.`,
    ROWS: [
      {
        icon: 'thumbs-up' as const,
        title: 'It will get better with your feedback',
        description: `Use of the Assistant may result in incorrect or inaccurate information. Please rate the responses and flag anything that is inaccurate or helpful. We'll use this anonymized feedback to improve. ${LEARN_MORE_LINK}`,
      },
      {
        icon: 'lock' as const,
        title: 'Your data is protected',
        description: `Our AI Assistant respects your privacy and only accesses your financial data when you ask it questions. We use GPT-4 by OpenAI to generate responses by sending the relevant financial data to OpenAI when you ask questions. Your data is never used by OpenAI to train the language model. ${LEARN_MORE_LINK}`,
      },
      {
        icon: 'book' as const,
        title: 'Intended for informational purposes only',
        description:
          'Information provided by the Assistant does not constitute or substitute for financial advice of any kind. You should not rely on any information generated through the Assistant without first verifying the accuracy of such information with a qualified financial professional.',
      },
    ],
  },
  PERSISTENT_OPT_IN: {
    BULLET_POINTS: [
      {
        title: 'Ask anything about your money',
        description:
          'From spending trends to real estate equity, we’re confident we can guide you on your money journey.',
      },
      AI_PRIVACY_POINT,
      {
        title: 'It gets better with your feedback',
        description: 'The assistant may make mistakes. You can rate responses with 👍 or 👎 to improve future answers.',
      },
    ],
    BUTTON_TEXT: 'Continue',
    PRIVACY_DISCLAIMER: AI_PRIVACY_DISCLAIMER,
  },
  SETTINGS_TOGGLE: {
    SUBTITLE:
      'When turned on, Assistant will appear in the navigation for your entire household. Answers from the Assistant may occasionally contain incorrect or inaccurate information.',
  },
  DISABLED_STATE: {
    TITLE: 'You’ve turned off this feature',
    SUBTITLE:
      'You can start using the Assistant to get quick answers and personalized insights about your finances by opting back in from your settings page.',
    BUTTON: 'Go to settings',
  },
};
