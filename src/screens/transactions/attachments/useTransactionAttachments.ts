/*
 * Joins a transaction's stored attachments and its running uploads into one list of removable
 * items, and offers an image picker that feeds it. A picked file is checked for size, listed at
 * once as a local entry and uploaded, and its entry is taken out again when the upload has
 * settled. After a success the upload has already written the attachment to the cache, which is
 * where `stored` comes from.
 */
import { useApolloClient } from '@apollo/client/react';
import { useImagePicker } from '@/components/kit/media/useImagePicker';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { noteSubject } from '@/lib/errors/subjects';
import { describeWrite } from '@/lib/graphQl/describeWrite';
import { useItemArray } from '@/lib/hooks/useItemArray';
import {
  alertIfTooLarge,
  toLocalAttachment,
  type AttachmentItem,
  type ListedAttachment,
  type LocalAttachment,
} from './attachments';
import { useUploadTransactionAttachment } from './useUploadTransactionAttachment';

/** The attachments that the cache holds for a transaction, followed by those on their way to it. */
export function useTransactionAttachments(transactionId: string, stored: readonly ListedAttachment[]) {
  const { cache } = useApolloClient();
  const upload = useUploadTransactionAttachment(transactionId);
  const [uploads, addUpload, , , removeUpload] = useItemArray<ListedAttachment>();

  async function attach(file: LocalAttachment) {
    if (alertIfTooLarge(file)) return;
    // The key finds this entry again after the upload, since several files can be on their way at
    // once.
    const key = addUpload({ filename: file.name, originalAssetUrl: file.uri, sizeBytes: file.size });
    try {
      await upload(file);
    } catch (failure) {
      noteSubject(failure, describeWrite(cache, { transactionId }));
      alertFailedWrite(failure, {
        title: 'Something went wrong',
        text: 'An error occurred while trying to upload the file. Please, try again.',
      });
    }
    // Reached after a failure too, because the catch block doesn't rethrow. It must come after the
    // upload, or the file would vanish from the list while it is still being sent.
    removeUpload(key);
  }

  const [ImagePickerActionSheet, { show }] = useImagePicker({
    onResponse: (file) => void attach(toLocalAttachment(file)),
  });

  const storedItems = stored.map((value) => ({
    value,
    // Takes the attachment out of the local cache by its identity; no request is sent from here.
    remove: () => void cache.evict({ id: cache.identify({ __typename: 'TransactionAttachment', id: value.id }) }),
  }));
  const attachmentItems: AttachmentItem<ListedAttachment>[] = [...storedItems, ...uploads];

  return { attachmentItems, showImagePicker: show, ImagePickerActionSheet };
}
