/*
 * Shows two rows that start a download, one for transactions and one for balances, and offers the
 * same pair under a heading as a copy to keep. The work and its progress come from useDownload,
 * and the heading with its rows appears in browsers only.
 */
import { RowGroup } from '@/components/forms/RowGroup';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { isWeb } from '@/platform/device';
import { useDownload } from '@/screens/transactions/useDownload';

/** Saves the household's transactions and balances as files. Only browsers can. */
export function DownloadRows({ showDivider = true }: { showDivider?: boolean }) {
  // Both rows share this one call, but each has its own flag. While transactions are being saved,
  // that row is disabled and shows a spinner, and the balances can still be asked for.
  const download = useDownload();
  return (
    <>
      <SegwayLink
        showDivider={showDivider}
        icon="download"
        title="Download transactions"
        showRightIcon={false}
        right={download.isDownloadingTransactions && <QelSpinner size="sm" />}
        disabled={download.isDownloadingTransactions}
        onPress={download.downloadTransactions}
      />
      <SegwayLink
        icon="download"
        title="Download account balances"
        showRightIcon={false}
        right={download.isDownloadingBalances && <QelSpinner size="sm" />}
        disabled={download.isDownloadingBalances}
        onPress={download.downloadBalances}
      />
    </>
  );
}

/** Offers a copy of what is to be deleted for good. */
export const KeepCopy = () =>
  isWeb && (
    <RowGroup title="Keep a copy first">
      <DownloadRows showDivider={false} />
    </RowGroup>
  );
