/*
 * Sets an uploaded image as a merchant's logo. useUploadLogo hands over the image's public id, and
 * the mutation ties it to the merchant.
 */
import { useWrite } from '@/lib/graphQl/useWrite';
import { useUploadLogo } from '@/lib/rest/useUploadLogo';
import { SET_MERCHANT_LOGO } from './documents';

/** `upload(file, merchantId, onUploadProgress)` resolves to the address of the merchant's new logo. */
export function useUploadMerchantLogo() {
  const setLogo = useWrite(SET_MERCHANT_LOGO, { resolvesRefusals: true, repeatsWhenLost: true });

  return useUploadLogo('merchant', async (_file, cloudinaryPublicId, merchantId: string | undefined) => {
    if (!merchantId) throw new Error('Merchant ID is required');
    const { merchant } = await setLogo({ input: { merchantId, cloudinaryPublicId } });
    // An answer without a logo counts as a failure, so callers never get an empty address.
    if (!merchant?.logoUrl) throw new Error('Merchant logo upload failed. Please try again later.');
    return merchant.logoUrl;
  });
}
