/*
 * Answers each GraphQL query that the sender list sends, so that a story has to name just its
 * senders.
 */
import { MEMBER_SETTINGS_QUERY } from '@/screens/household/shared/memberSettings';
import { mockAnswer } from '@common/mocks/answerDocument';
import { GET_FORWARDING_ADDRESS, GET_TRUSTED_SENDERS } from '../documents';

/**
 * Has no createdAt, which the answer fills in with one date for all. The list then orders them by
 * id, so sender-pending comes before sender-verified in whatever order a story names them.
 */
type Sender = { id: string; email: string; isVerified: boolean };

/** What the list of senders asks for, in a household of one. */
export const senderAnswers = (senders: Sender[]) => [
  mockAnswer(GET_FORWARDING_ADDRESS, {
    receivesForwardedReceipts: true,
    receiptForwardingAddress: 'receipts@quorvan.example',
  }),
  mockAnswer(GET_TRUSTED_SENDERS, {
    trustedReceiptSenders: senders.map((sender) => ({ createdAt: '2025-01-01T00:00:00Z', ...sender })),
  }),
  mockAnswer(MEMBER_SETTINGS_QUERY, { myHousehold: { users: [{ email: 'robin@example.com' }] } }),
];
