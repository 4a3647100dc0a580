/*
 * Draws one picture of a bulk upload with its progress, its problem and the buttons that apply to
 * it. It keeps no state: the status and problem come from useBulkUploadReceipts, and the screen
 * decides through the optional callbacks what can be done. A dark shade lies over the picture in
 * every status but "chosen", so that the white icons and text can be read.
 */
import { Icon } from '@/components/kit/media/Icon';
import { Image } from '@/components/kit/media/Image';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { QelButton } from '@/components/qel/QelButton';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { OUTCOME_UNKNOWN_MESSAGE } from '@common/copy/general';
import type { ReceiptUpload } from './useBulkUploadReceipts';

/**
 * Indexed by the status of an upload, so a new status needs an entry here. "chosen" has no label
 * because nothing has happened to the picture yet.
 */
const LABELS = {
  chosen: undefined,
  waiting: 'Waiting',
  uploading: 'Uploading...',
  done: 'Uploaded',
  failed: 'Not uploaded',
  refused: "Can't be used",
} as const;

/**
 * A button is shown only if its callback is given, which is how the screen withdraws both during
 * an upload. The number is the tile's place in the list, counted from 1, so removing receipt 1
 * turns receipt 2 into receipt 1.
 */
type Props = { upload: ReceiptUpload; number: number; onRemove?: () => void; onRetry?: () => void };

/** One picture on its way, with what stands in it. */
export function UploadTile({ upload: { file, status, problem }, number, onRemove, onRetry }: Props) {
  // When it is unknown whether the picture arrived, "Not uploaded" would claim too much, so the
  // label is dropped and only the message below the picture speaks.
  const label = problem === OUTCOME_UNKNOWN_MESSAGE ? undefined : LABELS[status];
  return (
    <QelView className="w-1/2 gap-2xs p-2xs md:w-1/3">
      <QelView className="aspect-3/4 items-center justify-center overflow-hidden rounded-lg bg-background-secondary">
        <Image alt={`Receipt ${number}`} source={{ uri: file.uri }} resizeMode="cover" className="absolute size-full" />
        {status !== 'chosen' && <QelView className="absolute inset-0 bg-black/70" />}
        {/* A view of its own, or the shade would cover the icons in a browser. */}
        <QelView className="items-center gap-xs">
          {status === 'uploading' && <QelSpinner size="lg" colorValue="white" />}
          {status === 'done' && <Icon name="check-circle" size={32} color="content.white" />}
          {problem && <Icon name="alert-circle" size={32} color="content.white" />}
          {!!label && (
            <QelText size="sm" weight="medium" color="white">
              {label}
            </QelText>
          )}
          {onRetry && (
            <QelButton size="sm" onPress={onRetry}>
              Try again
            </QelButton>
          )}
        </QelView>
        {onRemove && (
          <Touchable
            useMinimumArea
            aria-label={`Remove receipt ${number}`}
            onPress={onRemove}
            className="absolute top-xs right-xs size-8 items-center justify-center rounded-full bg-black/70"
          >
            <Icon name="x" size={18} color="content.white" />
          </Touchable>
        )}
      </QelView>
      {!!problem && (
        <QelText role="alert" size="xs" color="danger">
          {problem}
        </QelText>
      )}
    </QelView>
  );
}
