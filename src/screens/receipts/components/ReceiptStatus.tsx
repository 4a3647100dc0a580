/*
 * Draws a receipt's status as coloured text, with an icon where the status has one. The look
 * follows from the status alone, the text from the whole receipt.
 */
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { getStatusLook, getStatusText, type Receipt } from '../receiptStatus';

export function ReceiptStatus({ receipt }: { receipt: Receipt }) {
  // One colour name serves twice, so it has to exist for text and, with content. in front, for
  // icons.
  const { icon, color } = getStatusLook(receipt.status);
  return (
    <QelView className="flex-row items-center gap-2xs">
      {icon && <Icon name={icon} size={14} color={`content.${color}`} />}
      <QelText size="sm" color={color} className="shrink">
        {getStatusText(receipt)}
      </QelText>
    </QelView>
  );
}
