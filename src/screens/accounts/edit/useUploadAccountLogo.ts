import { Common_SetAccountLogoDocument } from '@common/generated/graphql';
import { useMutation } from '@/lib/graphQl/useMutation';
import { useUploadLogo } from '@/lib/rest/useUploadLogo';

/** `upload(file, accountId, onUploadProgress)` resolves to the address of the account's new logo. */
export function useUploadAccountLogo() {
  const [setLogo] = useMutation(Common_SetAccountLogoDocument);

  return useUploadLogo('account', async (_file, cloudinaryPublicId, accountId: string | undefined) => {
    if (!accountId) throw new Error('Account ID is required');
    const { data } = await setLogo({ variables: { input: { accountId, cloudinaryPublicId } } });
    const logoUrl = data?.setAccountLogo?.account?.logoUrl;
    if (!logoUrl) throw new Error('Account logo upload failed. Please try again later.');
    return logoUrl;
  });
}
