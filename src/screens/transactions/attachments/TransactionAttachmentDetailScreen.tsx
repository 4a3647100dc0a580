import { useEffect } from 'react';
import { useMutation } from '@/lib/graphQl/useMutation';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { Mobile_DeleteAttachmentDocument, Mobile_GetAttachmentDetailsDocument } from '@common/generated/graphql';
import { alertViewerFailure, AttachmentDetail } from './AttachmentDetail';

type Props = { attachmentId: string; afterDelete?: () => void };

export function TransactionAttachmentDetailScreen({ attachmentId, afterDelete }: Props) {
  const { goBack } = useNavigation();
  const [deleteAttachment, deletion] = useMutation(Mobile_DeleteAttachmentDocument, { variables: { attachmentId } });
  const { data, isLoadingInitialData } = useQuery(Mobile_GetAttachmentDetailsDocument, {
    variables: { attachmentId },
    fetchPolicy: 'cache-first',
    skip: deletion.called,
  });
  const uri = data?.transactionAttachment?.originalAssetUrl;

  const isMissing = !uri && !isLoadingInitialData && !deletion.called;
  useEffect(() => {
    if (isMissing) alertViewerFailure(goBack);
  }, [isMissing, goBack]);

  async function handleDelete() {
    const result = await deleteAttachment().catch(() => undefined);
    if (result?.data?.deleteTransactionAttachment?.deleted) afterDelete?.();
    else alertViewerFailure();
  }

  return (
    <AttachmentDetail uri={uri} isLoading={isLoadingInitialData || deletion.loading} handleDelete={handleDelete} />
  );
}
