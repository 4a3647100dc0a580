/*
 * Sends the deletion of one account's logo and tracks its loading state; the account is bound when
 * the hook is called, so the returned function takes no id.
 */
import { Mobile_DeleteAccountLogoDocument } from '@common/generated/graphql';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';

const DELETE_ACCOUNT_LOGO_MUTATION = Mobile_DeleteAccountLogoDocument;

/** `[deleteLogo, { loading }]`, which rejects unless the logo is gone. */
export function useDeleteAccountLogo(accountId: string) {
  const sendDeletion = useWrite(DELETE_ACCOUNT_LOGO_MUTATION);
  const [loading, deleteLogo] = useLoading(() => sendDeletion({ accountId }));
  return [deleteLogo, { loading }] as const;
}
