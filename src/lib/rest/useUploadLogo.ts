import { useWrite } from '@/lib/graphQl/useWrite';
import type { UploadFile } from '@/platform/formFile';
import { Common_GetCloudinaryUploadInfoDocument } from '@common/generated/graphql';

import type { UploadProgress } from './http';
import { CloudinaryRestApi, generateFormDataForUpload } from './imageHost';
import { repeatWhenLost } from './repeatWhenLost';

type LogoOwner = 'account' | 'merchant' | 'businessEntity' | 'user';

/** Gives a function that uploads a picture and resolves with what `onUploaded` makes of its id. */
export function useUploadLogo<Result, Extra = void>(
  entityType: LogoOwner,
  onUploaded: (file: UploadFile, publicId: string, extra: Extra) => Result | Promise<Result>,
) {
  const signUpload = useWrite(Common_GetCloudinaryUploadInfoDocument, { resolvesRefusals: true });

  return async (file: UploadFile, extra: Extra, onUploadProgress?: (progress: UploadProgress) => void) => {
    // Each signature is good for one upload. A picture that arrived without an answer is forgotten by the host.
    const publicId = await repeatWhenLost(async () => {
      const { info, errors } = await signUpload({ input: { entityType } });
      if (!info || errors) throw new Error('Failed to sign upload on provider.');

      const form = await generateFormDataForUpload(file, info.requestParams);
      const response = await CloudinaryRestApi.post(info.path, form, { onUploadProgress });
      return response.data.public_id;
    });
    return onUploaded(file, publicId, extra);
  };
}
