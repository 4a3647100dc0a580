import { Empty } from '@/components/kit/feedback/Empty';
import { BlockAnimation } from '@/components/kit/motion/BlockAnimation';
import { getDownloadLinkForCurrentPlatform } from '@/lib/links/externalUrls';
import { openURL } from '@/lib/links/openURL';
import { DEFAULT_ANIMATION_DELAY_MS } from './constants';

/** Stands in for a block that only a later version of the app can draw. */
export function UnknownBlock() {
  return (
    <BlockAnimation delayMs={DEFAULT_ANIMATION_DELAY_MS}>
      <Empty
        title="Update required"
        subtitle="You must update to the latest version of the app to see this."
        buttonTitle="Update app"
        onPressButton={() => void openURL(getDownloadLinkForCurrentPlatform())}
      />
    </BlockAnimation>
  );
}
