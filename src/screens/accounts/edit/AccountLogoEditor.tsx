/*
 * Shows the account's logo as a button that opens an image picker, and saves the result at once. A
 * picked image goes to the upload hook and a removal to the delete hook. Both share one busy state
 * and one failure alert.
 */
import { View } from 'react-native';
import { EditablePicture } from '@/components/kit/media/EditablePicture';
import { SMALL_PICTURE_PX, useImagePicker } from '@/components/kit/media/useImagePicker';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { getErrorMessage } from '@/lib/errors/errors';
import { useLoading } from '@/lib/hooks/useLoading';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import { AccountLogo, getAccountPicture, type LogoAccount } from '../shared/AccountLogo';
import { useDeleteAccountLogo } from './useDeleteAccountLogo';
import { useUploadAccountLogo } from './useUploadAccountLogo';

/**
 * The frame keeps this size in both cases. An account without a picture gets the smaller icon
 * centred in it, so the layout doesn't move when a logo is added or removed.
 */
const LOGO_SIZE = 95;
const ICON_SIZE = 44;

/** The account's logo as a button. A new logo, or its removal, is saved at once and apart from the form. */
export function AccountLogoEditor({ account }: { account: LogoAccount & { id: string; hasCustomizedLogo: boolean } }) {
  const [isUploading, upload] = useLoading(useUploadAccountLogo());
  const [remove, { loading: isRemoving }] = useDeleteAccountLogo(account.id);
  const tellFailure = (failure: unknown) =>
    alertFailedWrite(failure, { title: GENERAL_ERROR_MESSAGE, text: getErrorMessage(failure) });
  const [ImagePickerSheet, { show }] = useImagePicker({
    maxSide: SMALL_PICTURE_PX,
    // The picker may leave out a name or type, and the defaults fill in for undefined.
    onResponse: ({ uri, fileName: name = 'logo.jpg', type = 'image/jpeg' }) =>
      void upload({ uri, name, type }, account.id).catch(tellFailure),
  });
  const isBusy = isUploading || isRemoving;
  // Offered in the picker sheet only when the logo is customized, as there is otherwise nothing to
  // remove.
  const removal = { title: 'Remove logo', onPress: () => void remove().catch(tellFailure) };

  return (
    <>
      <EditablePicture accessibilityLabel="Change logo" isBusy={isBusy} onPress={show}>
        <View className="items-center justify-center" style={{ width: LOGO_SIZE, height: LOGO_SIZE }}>
          <AccountLogo account={account} size={getAccountPicture(account) ? LOGO_SIZE : ICON_SIZE} />
        </View>
      </EditablePicture>
      <ImagePickerSheet additionalOptions={account.hasCustomizedLogo ? [removal] : []} />
    </>
  );
}
