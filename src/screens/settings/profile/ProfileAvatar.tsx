/*
 * Draws the avatar as a picture to press and offers what can be done with it. A press opens the
 * picker's sheet, and a chosen picture goes straight to the upload of useProfilePicture. Removing
 * the picture and choosing a colour are further options of the same sheet. The colour belongs to
 * the caller, so picking one only calls back and writes nothing here.
 */
import { compact } from 'es-toolkit';
import { EditablePicture } from '@/components/kit/media/EditablePicture';
import { SMALL_PICTURE_PX, useImagePicker } from '@/components/kit/media/useImagePicker';
import { ColorPickerRoute } from '@/components/forms/routes';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { getErrorMessage } from '@/lib/errors/errors';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { AVATAR_COLORS, getAvatarColorOrDefaultById } from '@/screens/household/shared/avatarColors';
import { OwnershipAvatar } from '@/screens/household/shared/OwnershipAvatar';
import type { UserFieldsFragment } from '@common/generated/graphql';
import { DEFAULT_ERROR_MESSAGE } from '@common/rules/texts';
import { useProfilePicture } from './useProfilePicture';

const SIZE = 95;

/**
 * The colour is passed beside the user because it may be picked but not saved yet, and then
 * differs from the user's own.
 */
type Props = { user: UserFieldsFragment; color: string | null; onSelectColor: (color: string) => void };

/** The member's avatar as a button. A picture is saved at once, a colour with the form. */
export function ProfileAvatar({ user, color, onSelectColor }: Props) {
  const { id, displayName, profilePicture, profilePictureUrl } = user;
  const { showModal } = useNavigation();
  const picture = useProfilePicture();
  const [isUploading, upload] = useLoading(picture.upload);
  const [isRemoving, remove] = useLoading(picture.remove);
  const isBusy = isUploading || isRemoving;

  const [ImagePickerSheet, { show }] = useImagePicker({
    maxSide: SMALL_PICTURE_PX,
    // The defaults step in only for undefined. The fallback name has an ending because the upload
    // splits it: "picture.jpg" is stored as "picture" and "jpg".
    onResponse: ({ uri, fileName: name = 'picture.jpg', type = 'image/jpeg' }) =>
      void upload({ uri, name, type }).catch((failure: unknown) =>
        alertFailedWrite(failure, { title: DEFAULT_ERROR_MESSAGE, text: getErrorMessage(failure) }),
      ),
  });

  const openColors = () =>
    showModal(ColorPickerRoute, {
      colors: AVATAR_COLORS,
      selected: getAvatarColorOrDefaultById(color, id),
      onSelect: onSelectColor,
    });

  return (
    <>
      <EditablePicture accessibilityLabel="Change profile picture" isBusy={isBusy} onPress={show}>
        <OwnershipAvatar
          userId={id}
          userName={displayName}
          userProfilePictureUrl={profilePictureUrl}
          userAvatarColor={color}
          avatarSize={SIZE}
          showLabel={false}
        />
      </EditablePicture>
      <ImagePickerSheet
        additionalOptions={compact([
          profilePicture && {
            title: 'Remove photo',
            style: 'destructive' as const,
            // Compact drops falsy entries, so this option exists only with a stored picture, whose
            // id it needs. The colour option goes by the URL instead and is left out while there
            // is one.
            onPress: () => void remove(profilePicture.id).catch(alertFailedWrite),
          },
          !profilePictureUrl && { title: 'Change avatar color', onPress: openColors },
        ])}
      />
    </>
  );
}
