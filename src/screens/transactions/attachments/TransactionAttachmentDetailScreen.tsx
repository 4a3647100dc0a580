/*
 * Looks up an attachment's address by its id, shows it in the viewer and carries out the deletion
 * confirmed there. The deletion's progress feeds back into the query and into the check for a
 * missing picture.
 */
import { useEffect, useState } from 'react';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import { Mobile_DeleteAttachmentDocument, Mobile_GetAttachmentDetailsDocument } from '@common/generated/graphql';
import { alertViewerFailure, AttachmentDetail } from './AttachmentDetail';

type Props = { attachmentId: string; afterDelete?: () => void };

export function TransactionAttachmentDetailScreen({ attachmentId, afterDelete }: Props) {
  const { goBack } = useNavigation();
  const [isDeleting, deleteAttachment] = useLoading(useWrite(Mobile_DeleteAttachmentDocument));
  const [isDeleted, setIsDeleted] = useState(false);
  // Paused during and after a deletion, so that it does not ask for an attachment that is going or
  // gone.
  const { data, isLoadingInitialData } = useQuery(Mobile_GetAttachmentDetailsDocument, {
    variables: { attachmentId },
    fetchPolicy: 'cache-first',
    skip: isDeleting || isDeleted,
  });
  const uri = data?.transactionAttachment?.originalAssetUrl;

  // An absent address counts as missing only once the first load has ended and no deletion
  // explains it.
  const isMissing = !uri && !isLoadingInitialData && !isDeleting && !isDeleted;
  useEffect(() => {
    if (isMissing) alertViewerFailure(goBack);
  }, [isMissing, goBack]);

  async function handleDelete() {
    // The viewer has not waited for this, so a failure is told here, and `afterDelete` runs only
    // after a success.
    try {
      await deleteAttachment({ attachmentId });
    } catch (failure) {
      return alertFailedWrite(failure, { title: GENERAL_ERROR_MESSAGE });
    }
    // Keeps the query paused after `isDeleting` has dropped back to false.
    setIsDeleted(true);
    afterDelete?.();
  }

  return <AttachmentDetail uri={uri} isLoading={isLoadingInitialData || isDeleting} handleDelete={handleDelete} />;
}
