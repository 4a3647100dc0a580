/*
 * Fills the receipts list when it has loaded and holds nothing. The text depends on whether a
 * filter is on: a filtered list being empty is good news, while an unfiltered one invites the
 * person to add a first receipt.
 */
import { Empty } from '@/components/kit/feedback/Empty';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { RECEIPTS } from '@common/copy/receipts';

/**
 * Widths of the three drawn item lines. Each also serves as the React key of its line, so they
 * must stay distinct.
 */
const LINES = ['w-16', 'w-20', 'w-12'];

/** A receipt whose lines have been read. */
function ReceiptDrawing() {
  // Hidden from screen readers, since the word "Total" inside the drawing would otherwise be read
  // out as if it were content.
  return (
    <QelView aria-hidden className="mb-xl p-default">
      <QelView className="w-36 -rotate-3 gap-sm rounded-md bg-background-primary p-default shadow-lg">
        <QelView className="h-2 w-14 self-center rounded-full bg-content-secondary/50" />
        {LINES.map((width) => (
          <QelView key={width} className="flex-row items-center justify-between">
            <QelView className={`h-1.5 rounded-full bg-content-secondary/25 ${width}`} />
            <QelView className="h-1.5 w-5 rounded-full bg-content-secondary/25" />
          </QelView>
        ))}
        <QelView className="flex-row items-center justify-between border-t border-dashed border-border-primary pt-xs">
          <QelText size="xs" weight="bold">
            Total
          </QelText>
          <QelView className="h-2 w-8 rounded-full bg-content-primary/70" />
        </QelView>
      </QelView>
      <QelView className="absolute right-0 bottom-1 size-10 items-center justify-center rounded-full bg-background-success shadow-md">
        <Icon name="check" size={20} color="content.success" />
      </QelView>
    </QelView>
  );
}

export function ReceiptsEmpty({ isFiltered }: { isFiltered: boolean }) {
  // Someone with matched receipts can get here too, so this must not claim that there are no
  // receipts at all.
  if (isFiltered) {
    return (
      <Empty icon="check-circle" title="Nothing unmatched" subtitle="No receipt is waiting for its transaction." />
    );
  }
  return <Empty icon={<ReceiptDrawing />} title={RECEIPTS.EMPTY_TITLE} subtitle={RECEIPTS.EMPTY_TEXT} />;
}
