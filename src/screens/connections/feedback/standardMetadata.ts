import { isWeb } from '@/platform/device';
import { readPageFacts } from '@/platform/pageFacts';

/** What every answer to a form says of the device that it was given on. */
export const collectStandardMetadata = () => ({
  timestamp: new Date().toISOString(),
  platform: isWeb ? 'web' : 'mobile',
  ...readPageFacts(),
  timezone: Intl.DateTimeFormat().resolvedOptions().timeZone || 'unknown',
});
