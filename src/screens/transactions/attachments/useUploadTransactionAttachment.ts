/*
 * Uploads a file in three steps: it gets signed upload details, posts the file to the image host,
 * and records the public id that the host returns on the transaction. The first two steps are
 * repeated together, the last one on its own, so a lost answer to the last step doesn't send the
 * file again. The cache update then adds the new attachment to the transaction's list.
 */
import type { Reference } from '@apollo/client';
import { useWrite } from '@/lib/graphQl/useWrite';
import type { UploadProgress } from '@/lib/rest/http';
import { CloudinaryRestApi, generateFormDataForUpload } from '@/lib/rest/imageHost';
import { repeatWhenLost } from '@/lib/rest/repeatWhenLost';
import {
  Common_AddTransactionAttachmentDocument,
  Common_GetTransactionAttachmentUploadInfoDocument,
} from '@common/generated/graphql';
import { getFileBaseName, getFileExtension } from '@common/lib/files';
import type { LocalAttachment } from './attachments';

/** Gives a function that sends a file to the image host and attaches it, in the cache too. Nothing is attached twice. */
export function useUploadTransactionAttachment(transactionId: string) {
  const signUpload = useWrite(Common_GetTransactionAttachmentUploadInfoDocument, { resolvesRefusals: true });
  const addAttachment = useWrite(Common_AddTransactionAttachmentDocument, {
    resolvesRefusals: true,
    repeatsWhenLost: true,
    update(cache, { attachment }) {
      // A write that brings back no attachment leaves the list as it was; the error is thrown
      // further down.
      if (!attachment) return;
      cache.modify<{ attachments: Reference[] }>({
        id: cache.identify({ __typename: 'Transaction', id: transactionId }),
        fields: {
          // A repeated write can answer with an attachment that the list already holds, so ids are
          // compared first. Returning `known` itself tells Apollo that the field hasn't changed.
          attachments: (known, { readField, toReference }) => {
            const added = toReference(attachment);
            const isNew = added && !known.some((each) => readField('id', each) === attachment.id);
            return isNew ? [...known, added] : known;
          },
        },
      });
    },
  });

  return async (file: LocalAttachment, onUploadProgress?: (progress: UploadProgress) => void) => {
    // Each signature is good for one upload.
    const uploaded = await repeatWhenLost(async () => {
      const { info } = await signUpload({ transactionId });
      // Ends the attempt before the form is built, as there is no path to post to without the
      // info.
      if (!info) throw new Error('Failed to sign upload');

      const form = await generateFormDataForUpload(file, info.requestParams);
      return CloudinaryRestApi.post(info.path, form, { onUploadProgress });
    });

    // Only the public id comes from the host's answer; name, extension and size are those of the
    // local file.
    const input = {
      transactionId,
      filename: getFileBaseName(file.name),
      publicId: uploaded.data.public_id,
      extension: getFileExtension(file.name),
      sizeBytes: file.size,
    };
    const { attachment } = await addAttachment({ input });
    if (!attachment) throw new Error('Transaction upload failed. Please try again later or use a different file');
    return attachment;
  };
}
