import { EditablePicture } from '@/components/kit/media/EditablePicture';
import { useImagePicker } from '@/components/kit/media/useImagePicker';
import { getErrorMessage } from '@/lib/errors/errors';
import { useLoading } from '@/lib/hooks/useLoading';
import { showAlert } from '@/platform/alert';
import { MerchantLogo } from './shared/MerchantLogo';
import { DEFAULT_ERROR_MESSAGE } from '@common/copy/general';
import { useUploadMerchantLogo } from './useUploadMerchantLogo';

const LOGO_SIZE = 95;

/** The merchant's logo as a button. A new one is saved at once, apart from the form. */
export function MerchantLogoEditor({ merchantId, logoUrl }: { merchantId: string; logoUrl?: string | null }) {
  const [isUploading, upload] = useLoading(useUploadMerchantLogo());
  const [ImagePickerSheet, { show }] = useImagePicker({
    onResponse: ({ uri, fileName: name = 'logo.jpg', type = 'image/jpeg' }) =>
      void upload({ uri, name, type }, merchantId).catch((failure: unknown) =>
        showAlert(DEFAULT_ERROR_MESSAGE, getErrorMessage(failure)),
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
