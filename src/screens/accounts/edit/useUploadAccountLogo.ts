/*
 * Sets an uploaded picture as an account's logo: the callback receives the public id of the upload
 * and ties it to the account with a mutation.
 */
import { Common_SetAccountLogoDocument } from '@common/generated/graphql';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useUploadLogo } from '@/lib/rest/useUploadLogo';

/** `upload(file, accountId, onUploadProgress)` resolves to the address of the account's new logo. */
export function useUploadAccountLogo() {
  const setLogo = useWrite(Common_SetAccountLogoDocument, { resolvesRefusals: true, repeatsWhenLost: true });

  return useUploadLogo('account', async (_file, cloudinaryPublicId, accountId: string | undefined) => {
    if (!accountId) throw new Error('Account ID is required');
    const { account } = await setLogo({ input: { accountId, cloudinaryPublicId } });
    // An answer without an account or without an address counts as a failure, so a caller that
    // gets a result has an address.
    if (!account?.logoUrl) throw new Error('Account logo upload failed. Please try again later.');
    return account.logoUrl;
  });
}
