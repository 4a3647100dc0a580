/*
 * Stores or removes the member's picture and then reloads the member past the cache. For an
 * upload, useUploadLogo calls back with an id for the file, and that id is set as the picture
 * together with the split file name.
 */
import { useApolloClient } from '@apollo/client/react';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useUploadLogo } from '@/lib/rest/useUploadLogo';
import {
  Common_GetMeDocument,
  Common_SetUserProfilePictureDocument,
  Mobile_DeleteUserProfilePictureDocument,
} from '@common/generated/graphql';

const DELETE_PROFILE_PICTURE_MUTATION = Mobile_DeleteUserProfilePictureDocument;

/** "me.old.jpg" is "me.old" and "jpg". */
function splitFileName(name: string) {
  // A name with no dot, or with its only dot in front as in ".jpg", doesn't match: it becomes the
  // whole base, with an empty extension.
  const [, base = name, extension = ''] = /^(.+)\.([^.]*)$/.exec(name) ?? [];
  return { filename: base, extension };
}

/** Both operations resolve once every avatar shows the change. */
export function useProfilePicture() {
  const client = useApolloClient();
  const refetchMe = () => client.query({ query: Common_GetMeDocument, fetchPolicy: 'network-only' });
  const setPicture = useWrite(Common_SetUserProfilePictureDocument, { resolvesRefusals: true, repeatsWhenLost: true });
  const deletePicture = useWrite(DELETE_PROFILE_PICTURE_MUTATION);

  return {
    upload: useUploadLogo('user', async ({ name }, cloudinaryPublicId) => {
      const { profilePicture } = await setPicture({ input: { ...splitFileName(name), cloudinaryPublicId } });
      // The write can resolve without a picture, so that answer is turned into an error and
      // doesn't pass for a success.
      if (!profilePicture) throw new Error('Profile picture upload failed. Please try again later.');
      await refetchMe();
    }),
    async remove(id: string) {
      await deletePicture({ id });
      await refetchMe();
    },
  };
}
