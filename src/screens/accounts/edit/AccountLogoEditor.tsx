import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { useImagePicker } from '@/components/kit/media/useImagePicker';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { showErrorAlert } from '@/lib/errors/alerts';
import { useLoading } from '@/lib/hooks/useLoading';
import { AccountLogo, getAccountPicture, type LogoAccount } from '../components/AccountLogo';
import { useDeleteAccountLogo } from './useDeleteAccountLogo';
import { useUploadAccountLogo } from './useUploadAccountLogo';

const LOGO_SIZE = 95;
const ICON_SIZE = 44;

/** The account's logo as a button. A new logo, or its removal, is saved at once and apart from the form. */
export function AccountLogoEditor({ account }: { account: LogoAccount & { id: string; hasCustomizedLogo: boolean } }) {
  const [isUploading, upload] = useLoading(useUploadAccountLogo());
  const [remove, { loading: isRemoving }] = useDeleteAccountLogo(account.id);
  const [ImagePickerSheet, { show }] = useImagePicker({
    onResponse: ({ uri, fileName: name = 'logo.jpg', type = 'image/jpeg' }) =>
      void upload({ uri, name, type }, account.id).catch(showErrorAlert),
  });
  const isBusy = isUploading || isRemoving;
  const removal = { title: 'Remove logo', onPress: () => void remove().catch(showErrorAlert) };

  return (
    <View className="items-center">
      <Touchable aria-label="Change logo" aria-busy={isBusy} disabled={isBusy} onPress={show}>
        <View
          className="items-center justify-center overflow-hidden rounded-full bg-background-primary shadow-sm"
          style={{ width: LOGO_SIZE, height: LOGO_SIZE }}
        >
          <AccountLogo account={account} size={getAccountPicture(account) ? LOGO_SIZE : ICON_SIZE} />
          {isBusy && (
            <View className="absolute inset-0 items-center justify-center bg-black/30">
              <QelSpinner />
            </View>
          )}
        </View>
        <View className="absolute right-0 bottom-0 size-8 items-center justify-center rounded-full border border-border-primary bg-background-primary">
          <Icon name="camera" />
        </View>
      </Touchable>
      <ImagePickerSheet additionalOptions={account.hasCustomizedLogo ? [removal] : []} />
    </View>
  );
}
