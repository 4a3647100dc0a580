/*
 * Shows the receipt's picture beside its merchant, date and status. When there is an order and
 * `isEditable` is set, merchant and date become editable fields that write through `saveField`;
 * otherwise plain text takes their place. Each field compares `savingKey` with its own field name
 * to know whether its value is being saved.
 */
import { Icon } from '@/components/kit/media/Icon';
import { Image } from '@/components/kit/media/Image';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useNavigation } from '@/navigation/useNavigation';
import { AttachmentDetailScreenRoute } from '@/screens/transactions/routes';
import { ReceiptStatus } from '../components/ReceiptStatus';
import { getOrder, getPicture, type Receipt } from '../receiptStatus';
import { MagicImportEditableDateField } from './MagicImportEditableDateField';
import { MagicImportEditableMerchantField } from './MagicImportEditableMerchantField';
import type { useReceiptEdits } from './useReceiptEdits';

/**
 * Without an address for the original picture nothing is rendered, and the text column has the row
 * to itself. The small preview prefers the thumbnail and falls back to the original, while the
 * detail screen is given the original.
 */
function Picture({ receipt }: { receipt: Receipt }) {
  const { showModal } = useNavigation();
  const picture = getPicture(receipt);
  const uri = picture?.originalAssetUrl;
  if (!uri) return null;

  // A missing name or size is replaced by an empty string or 0, so the attachment has all its
  // fields filled.
  const attachment = { uri, name: picture.filename ?? '', size: picture.sizeBytes ?? 0, type: 'image/jpeg' };
  return (
    <QelPressable
      aria-label="View the picture"
      onPress={() => showModal(AttachmentDetailScreenRoute, { attachment })}
      className="h-32 w-24 overflow-hidden rounded-md bg-background-secondary shadow-sm active:opacity-80"
    >
      <Image source={{ uri: picture.thumbnailUrl ?? uri }} resizeMode="cover" className="size-full" />
      <QelView className="absolute right-2xs bottom-2xs size-6 items-center justify-center rounded-full bg-black/60">
        <Icon name="expand" size={12} color="content.white" />
      </QelView>
    </QelPressable>
  );
}

type Props = { receipt: Receipt; edits: ReturnType<typeof useReceiptEdits>; isEditable: boolean };

/** The picture, and what the receipt is about. */
export function ReceiptHeader({ receipt, edits: { savingKey, saveField }, isEditable }: Props) {
  // The order can be absent, so the plain text reads it with `?.`. It uses `||` so that an empty
  // merchant name also becomes "Receipt image".
  const order = getOrder(receipt);
  // The saves are not awaited here; `useReceiptEdits` itself alerts the user when one is refused
  // or fails.
  return (
    <QelView className="flex-row items-center gap-default rounded-lg bg-background-primary p-default shadow-sm">
      <Picture receipt={receipt} />
      <QelView className="flex-1 items-start gap-xs">
        {order && isEditable ? (
          <>
            <MagicImportEditableMerchantField
              merchantName={order.merchantName ?? ''}
              isSaving={savingKey === 'merchantName'}
              onSave={(name) => void saveField('merchantName', name)}
            />
            <MagicImportEditableDateField
              date={order.date ?? ''}
              isSaving={savingKey === 'date'}
              onSave={(date) => void saveField('date', date)}
            />
          </>
        ) : (
          <QelText size="lg" weight="medium">
            {order?.merchantName || 'Receipt image'}
          </QelText>
        )}
        <ReceiptStatus receipt={receipt} />
      </QelView>
    </QelView>
  );
}
