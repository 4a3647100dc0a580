import { requireOptionalNativeModule } from 'expo';

interface ShareActionHandler {
  getPendingScanReceiptAction?: () => Promise<string>;
}

const handler = requireOptionalNativeModule<ShareActionHandler>('ShareActionHandler');

/** What of iOS, such as a shortcut, has asked for a photo of a receipt. Builds without the native module have none. */
export const getPendingScanReceiptAction = async () => handler?.getPendingScanReceiptAction?.();
