import type { UploadProgress } from '@/lib/rest/http';
import { useUploadLogo } from '@/lib/rest/useUploadLogo';
import type { UploadFile } from '@/platform/formFile';

/** `upload` resolves to the picture's id, which the caller stores as the business's `logoUrl`. */
export function useUploadBusinessEntityLogo() {
  const uploadLogo = useUploadLogo('businessEntity', (_file, publicId) => publicId || null);
  return {
    upload: (file: UploadFile, onUploadProgress?: (progress: UploadProgress) => void) =>
      uploadLogo(file, undefined, onUploadProgress),
  };
}
