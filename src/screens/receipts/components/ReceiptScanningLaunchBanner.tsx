/*
 * Shows a banner about mail forwarding while the feature flag is on and the launch hook wants it
 * promoted. The whole banner is one button, which dismisses it and opens the import settings.
 */
import { QelBanner } from '@/components/qel/QelBanner';
import { QelChevronRightIcon, QelScanReceiptIcon } from '@/components/qel/QelIcon';
import { QelPressable } from '@/components/qel/QelPressable';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useNavigation } from '@/navigation/useNavigation';
import { RECEIPTS } from '@common/copy/receipts';
import { MagicImportSettingsScreenRoute } from '../routes';
import { useReceiptScanningLaunch } from '../useReceiptScanningLaunch';

/** Tells once that receipts can be forwarded by mail, and leads there. */
export function ReceiptScanningLaunchBanner() {
  const { push } = useNavigation();
  const isForwardingOn = useIsFeatureFlagOn('feat-email-forwarding', 'off');
  // The hook is told to skip when the flag is off, and is still called, as React needs the same
  // hooks on each render.
  const { shouldPromote, dismiss } = useReceiptScanningLaunch({ skip: !isForwardingOn });
  if (!shouldPromote) return null;

  function open() {
    // Dismissed on the way out, so that the news does not wait for the person who has just
    // followed it.
    dismiss();
    push(MagicImportSettingsScreenRoute);
  }

  return (
    <QelPressable onPress={open} className="rounded-lg active:opacity-80">
      <QelBanner.Root variant="brand">
        <QelBanner.Icon>
          <QelScanReceiptIcon />
        </QelBanner.Icon>
        <QelBanner.Description>{RECEIPTS.FORWARDING_NEWS}</QelBanner.Description>
        <QelBanner.Actions>
          <QelChevronRightIcon color="content.white" />
        </QelBanner.Actions>
      </QelBanner.Root>
    </QelPressable>
  );
}
