/*
 * Joins two queries, the added senders and the members of the household, into what the sender list
 * shows, and adds the writes that change the senders. Errors of the writes are left to the caller.
 */
import { sortBy } from 'es-toolkit';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useReloadOn } from '@/navigation/useReloadOn';
import { MEMBER_SETTINGS_QUERY } from '@/screens/household/shared/memberSettings';
import {
  CREATE_TRUSTED_SENDER,
  DELETE_TRUSTED_SENDER,
  GET_TRUSTED_SENDERS,
  RESEND_TRUSTED_SENDER_VERIFICATION,
  VERIFY_TRUSTED_SENDER,
} from '../documents';

/** From whom the household takes forwarded receipts: its members, and senders who have proved their address. */
export function useTrustedReceiptSenders() {
  const senders = useQuery(GET_TRUSTED_SENDERS);
  const members = useQuery(MEMBER_SETTINGS_QUERY, { fetchPolicy: 'cache-first' });
  // Fetches the senders anew on a reload of receipts. The members are not part of it.
  useReloadOn(['receipts'], senders.refetch);

  // Senders are sorted by createdAt and then by id, which settles the order of two with the same
  // time. The sort makes a new array and leaves the query's data untouched. Until data arrives
  // both lists are empty, so callers can map over them without a check.
  return {
    trustedReceiptSenders: sortBy(senders.data?.trustedReceiptSenders ?? [], ['createdAt', 'id']),
    householdMemberEmails: members.data?.myHousehold.users.map(({ email }) => email) ?? [],
    isLoadingInitialData: senders.isLoadingInitialData || members.isLoadingInitialData,
    hasFailed: Boolean(senders.error && !senders.data),
    refetch: senders.refetch,
    createTrustedReceiptSender: useWrite(CREATE_TRUSTED_SENDER),
    verifyTrustedReceiptSender: useWrite(VERIFY_TRUSTED_SENDER),
    resendVerification: useWrite(RESEND_TRUSTED_SENDER_VERIFICATION),
    deleteTrustedReceiptSender: useWrite(DELETE_TRUSTED_SENDER),
  };
}
