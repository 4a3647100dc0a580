/*
 * Keeps the logo that the business form shows and carries out its upload and removal. A picked
 * image is shown at once from its local address, then uploaded, and for an existing business also
 * written to the server. A failure is reported and alerted here rather than thrown to the caller.
 */
import { useState } from 'react';
import type { PickedImage } from '@/components/kit/media/useImagePicker';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { captureGraphQlMutationError } from '@/lib/errors/reporting';
import { useLoading } from '@/lib/hooks/useLoading';
import { useBusinessEntityMutations } from '../useBusinessEntityMutations';
import { useUploadBusinessEntityLogo } from '../useUploadBusinessEntityLogo';

export interface BusinessLogo {
  /** Where the picture can be seen. */
  uri: string;
  /** What the server calls a picture that was uploaded here. */
  publicId?: string;
}

/** The logo of the business with this id is saved at once; that of a new one when the form is. */
export function useBusinessLogo(businessId: string | undefined, initialUri?: string | null) {
  // The initial address is read on the first render only; later changes to it do not reach this
  // state.
  const [logo, setLogo] = useState<BusinessLogo | null>(initialUri ? { uri: initialUri } : null);
  const { upload } = useUploadBusinessEntityLogo();
  const { upsertBusinessEntity, deleteBusinessEntityLogo } = useBusinessEntityMutations();

  const [isUploading, change] = useLoading(async ({ uri, fileName = 'logo.jpg', type = 'image/jpeg' }: PickedImage) => {
    // Kept so that a failed upload or write can bring back the logo that the preview has replaced.
    const before = logo;
    setLogo({ uri });
    try {
      const publicId = await upload({ uri, name: fileName, type });
      // Thrown into the catch below, so a missing id is handled like a failed upload.
      if (!publicId) throw new Error('The upload has no id');
      if (businessId) {
        const { businessEntity } = await upsertBusinessEntity({ id: businessId, logoUrl: publicId });
        if (!businessEntity) throw new Error('Failed to save logo');
      }
      // Set after the write has succeeded; a new business needs this publicId when its form is
      // saved.
      setLogo({ uri, publicId });
    } catch (error) {
      captureGraphQlMutationError(error);
      setLogo(before);
      alertFailedWrite(error, { title: 'Failed to upload logo. Please try again.' });
    }
  });

  const [isRemoving, remove] = useLoading(async () => {
    try {
      // A new business has nothing on the server to clear, so the call is skipped and only the
      // state is reset.
      if (businessId && !(await deleteBusinessEntityLogo(businessId)).businessEntity) {
        throw new Error('Failed to remove logo');
      }
      // Comes after the server's answer, so a failed removal leaves the logo in view.
      setLogo(null);
    } catch (error) {
      captureGraphQlMutationError(error);
      alertFailedWrite(error, { title: 'Failed to remove logo. Please try again.' });
    }
  });

  return { logo, change, remove, isUploading, isRemoving };
}
