/*
 * Shows the logo as a pressable picture, opens the image picker and hands the chosen image
 * straight to the upload. The form's values take no part in this, so a logo stays changed even if
 * the form is closed without saving.
 */
import { EditablePicture } from '@/components/kit/media/EditablePicture';
import { SMALL_PICTURE_PX, useImagePicker } from '@/components/kit/media/useImagePicker';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { getErrorMessage } from '@/lib/errors/errors';
import { useLoading } from '@/lib/hooks/useLoading';
import { DEFAULT_ERROR_MESSAGE } from '@common/rules/texts';
import { MerchantLogo } from './shared/MerchantLogo';
import { useUploadMerchantLogo } from './useUploadMerchantLogo';

const LOGO_SIZE = 95;

/** The merchant's logo as a button. A new one is saved at once, apart from the form. */
export function MerchantLogoEditor({ merchantId, logoUrl }: { merchantId: string; logoUrl?: string | null }) {
  // useLoading wraps the upload and gives the flag that marks the picture as busy while it runs.
  const [isUploading, upload] = useLoading(useUploadMerchantLogo());
  const [ImagePickerSheet, { show }] = useImagePicker({
    maxSide: SMALL_PICTURE_PX,
    // The picker may leave out the name or the type, and the upload gets "logo.jpg" and
    // "image/jpeg" in their place. The promise isn't awaited, so its failure is caught here and
    // shown as an alert.
    onResponse: ({ uri, fileName: name = 'logo.jpg', type = 'image/jpeg' }) =>
      void upload({ uri, name, type }, merchantId).catch((failure: unknown) =>
        alertFailedWrite(failure, { title: DEFAULT_ERROR_MESSAGE, text: getErrorMessage(failure) }),
      ),
  });

  return (
    <>
      <EditablePicture accessibilityLabel="Change logo" isBusy={isUploading} onPress={show}>
        <MerchantLogo url={logoUrl} size={LOGO_SIZE} />
      </EditablePicture>
      <ImagePickerSheet />
    </>
  );
}
