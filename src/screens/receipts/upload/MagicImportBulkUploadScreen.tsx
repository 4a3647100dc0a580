/*
 * Shows the chosen pictures as tiles, lets the person remove some, and sends the rest with one
 * button. The state of each picture lives in useBulkUploadReceipts; the screen derives from it
 * which pictures are unsent, what the button says and when everything is over. The screen closes
 * by itself once every remaining picture is uploaded, and the button closes it when only refused
 * or uploaded ones are left.
 */
import { useEffect, useEffectEvent } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useNavigation } from '@/navigation/useNavigation';
import { pluralize } from '@common/lib/pluralize';
import { MAX_BULK_UPLOAD_COUNT } from '@common/rules/limits';
import { openReceiptList } from '../openReceiptList';
import { type ReceiptFile } from '../receiptFiles';
import { UploadTile } from './UploadTile';
import { useBulkUploadReceipts } from './useBulkUploadReceipts';

type Props = {
  files: ReceiptFile[];
  /** "gallery" comes from the list, and goes back to it. */
  entryPoint: 'gallery' | 'share';
};

/** Several receipts at once, to be looked over and sent. */
export function MagicImportBulkUploadScreen({ files, entryPoint }: Props) {
  const { dismissModal } = useNavigation();
  const { uploads, upload, remove, isUploading } = useBulkUploadReceipts(files);
  // Refused pictures are left out, as another try can't help them. With three pictures of which
  // one is too large, the button offers to upload 2 receipts.
  const unsent = uploads.filter(({ status }) => status === 'chosen' || status === 'failed');

  function close() {
    const isAnySent = uploads.some(({ status }) => status === 'done');
    dismissModal();
    // Someone who came from another app has no receipt list behind the screen, so it is opened,
    // but only if there is a new receipt to see there.
    if (entryPoint === 'share' && isAnySent) openReceiptList();
  }
  // Also true when the last tile has been removed, since every() holds for an empty list; the
  // screen then closes as well.
  const isOver = !isUploading && uploads.every(({ status }) => status === 'done');
  // As an effect event, close reads the latest uploads and entryPoint without being a dependency,
  // so the effect runs on a change of isOver and not on each render.
  const closeByItself = useEffectEvent(close);
  useEffect(() => {
    if (isOver) closeByItself();
  }, [isOver]);

  function getButtonTitle() {
    if (isUploading) return 'Uploading...';
    return unsent.length > 0 ? `Upload ${pluralize('receipt', unsent.length, { inclusive: true })}` : 'Done';
  }

  return (
    <Screen>
      <PageBody>
        <QelText color="secondary" className="text-center">
          Each picture should show one whole receipt.
          {files.length >= MAX_BULK_UPLOAD_COUNT && ` You can add ${MAX_BULK_UPLOAD_COUNT} at a time.`}
        </QelText>
        <QelView className="-m-2xs flex-row flex-wrap">
          {uploads.map((each, index) => (
            <UploadTile
              key={each.file.uri}
              upload={each}
              number={index + 1}
              onRemove={isUploading || each.status === 'done' ? undefined : () => remove(each)}
              onRetry={isUploading || each.status !== 'failed' ? undefined : () => void upload([each])}
            />
          ))}
        </QelView>
      </PageBody>
      <PageFooter>
        <QelButton
          size="lg"
          variant="primary"
          isLoading={isUploading}
          disabled={isUploading}
          onPress={() => (unsent.length > 0 ? void upload(unsent) : close())}
        >
          {getButtonTitle()}
        </QelButton>
      </PageFooter>
    </Screen>
  );
}
