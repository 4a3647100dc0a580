/*
 * Shows a picked file from the `uri` it already carries, so no query or loading state is needed.
 */
import { AttachmentDetail } from './AttachmentDetail';
import type { LocalAttachment } from './attachments';

type Props = { attachment: LocalAttachment; handleDelete?: () => void };

export function AttachmentDetailScreen({ attachment, handleDelete }: Props) {
  return <AttachmentDetail uri={attachment.uri} handleDelete={handleDelete} />;
}
