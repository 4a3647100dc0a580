import type { ContactSupportImpact, ContactSupportReason, ContactSupportTopic } from '../generated/resolvers.ts';

interface Reason {
  label: string;
  /** The fields of the form that this reason needs besides the usual ones. */
  requiredFields?: ('institution_name' | 'credential_id')[];
}

interface Topic {
  label: string;
  reasons: Partial<Record<ContactSupportReason, Reason>>;
}

export const TOPICS: Record<ContactSupportTopic, Topic> = {
  connection_issue: {
    label: 'Connections to institutions',
    reasons: {
      connection_not_updating: { label: 'An institution has stopped updating', requiredFields: ['credential_id'] },
      institution_unavailable: {
        label: "I can't find or connect my institution",
        requiredFields: ['institution_name'],
      },
      transactions_missing: { label: 'Transactions are missing' },
    },
  },
  account_data: {
    label: 'Accounts and transactions',
    reasons: {
      balance_wrong: { label: 'A balance is wrong' },
      balance_inverted: { label: 'A balance has the wrong sign' },
      transactions_duplicated: { label: 'Transactions appear twice' },
    },
  },
  security: {
    label: 'Sign-in and security',
    reasons: {
      sign_in_trouble: { label: 'I have trouble signing in' },
      something_else: { label: 'Something else' },
    },
  },
  billing: {
    label: 'Billing',
    reasons: {
      charge_question: { label: 'I have a question about a charge' },
      cancel_subscription: { label: 'I’d like to cancel' },
    },
  },
  general: {
    label: 'General questions and feedback',
    reasons: {
      how_to: { label: 'How do I do something?' },
      product_feedback: { label: 'Feedback about Quorvan' },
      something_else: { label: 'Something else' },
    },
  },
};

export const IMPACTS: Record<ContactSupportImpact, string> = {
  no_use: 'I can’t use Quorvan',
  limited_use: 'Something important doesn’t work',
  minor: 'It’s a nuisance, but I can go on',
  no_impact: 'None, I only have a question',
};

export const isTopic = (value: string): value is ContactSupportTopic => Object.hasOwn(TOPICS, value);
export const isImpact = (value: string): value is ContactSupportImpact => Object.hasOwn(IMPACTS, value);

/** A reason counts only under a topic that has it. */
export const findReason = (topic: ContactSupportTopic, reason: string) =>
  Object.hasOwn(TOPICS[topic].reasons, reason) ? TOPICS[topic].reasons[reason as ContactSupportReason] : undefined;

export const listTopics = () => Object.entries(TOPICS).map(([value, { label }]) => ({ id: value, value, label }));

export const listImpacts = () => Object.entries(IMPACTS).map(([value, label]) => ({ id: value, value, label }));

export const listReasons = (topic: ContactSupportTopic | null | undefined) =>
  topic
    ? Object.entries(TOPICS[topic].reasons).map(([value, { label, requiredFields = [] }]) => ({
        id: value,
        value,
        label,
        requiredFields,
      }))
    : [];

/** What a reason needs is the same under every topic. */
export const listRequiredFields = (reason: string | null | undefined) =>
  Object.values(TOPICS)
    .map(({ reasons }) => reasons[reason as ContactSupportReason])
    .find((found) => found)?.requiredFields ?? [];
