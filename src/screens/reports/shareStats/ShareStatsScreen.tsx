/*
 * Shows a statistics card with a list of ways to share it. Most rows follow one path: a press
 * captures the framed card, hands the picture to an app or to the general share call, and records
 * the receiver that comes back. The message row differs, as it records the press first and sends
 * text without a picture. Every row swallows its failures, so a share that goes wrong leaves the
 * screen as it was.
 */
import { noop } from 'es-toolkit';
import { useRef, type ComponentRef } from 'react';
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import type { IconName } from '@/components/kit/media/Icon';
import { track } from '@/lib/analytics/analytics';
import { useSafeAreaDimensions } from '@/lib/hooks/useSafeAreaDimensions';
import { openMessagesApp } from '@/lib/links/otherApps';
import { NavBar } from '@/navigation/bars/NavBar';
import { useBottomInset } from '@/navigation/useBottomInset';
import { sharePicture, sharePictureTo, takePicture, type Picture, type SocialApp } from '@/platform/sharePicture';
import { spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import { ReviewEventNames } from '@common/constants/analytics';
import { GENERAL_SHARE_SUBJECT } from '@common/copy/general';
import { ShareOptionRow } from './ShareOptionRow';
import { StatsCard } from './StatsCard';

/**
 * The limit itself counts as narrow: a width of 375 gets the smaller card, 376 the full one.
 */
const IPHONE_8_SCREEN_WIDTH_PX = 375;
const FACEBOOK_COLOR = '#1877F2';
const TWITTER_COLOR = '#1DA1F2';
const PICTURE_NAME = 'DiroduvAruru';

/**
 * The order matters. With the shift listed first the card moves down by the full 20; listed after
 * the scale, the shift would shrink to 16. A transform leaves the layout alone, so the card still
 * takes up its unscaled room.
 */
const SMALLER = { transform: [{ translateY: 20 }, { scale: 0.8 }] };

type Props = {
  sharedTitle?: string;
  sharedSubtitle?: string;
  sharedFooter?: string;
  /** The message that goes with the picture. */
  sharedContent?: string;
  sharedScreenshotUri?: string;
};

const trackReviewStatsShared = (method: string) => track(ReviewEventNames.StatsShared, { method });

/** Frames the picture of a review's statistics, and shares it. */
export function ShareStatsScreen({
  sharedTitle,
  sharedSubtitle,
  sharedFooter,
  sharedContent = '',
  sharedScreenshotUri,
}: Props) {
  const { color } = useTheme();
  const isNarrow = useSafeAreaDimensions().width <= IPHONE_8_SCREEN_WIDTH_PX;
  const paddingBottom = useBottomInset() + spacePx.default;
  // Points at the view that is captured. It sits inside the scaled view, and is read only on a
  // press, when it has been mounted.
  const frame = useRef<ComponentRef<typeof View>>(null);
  const words = { title: GENERAL_SHARE_SUBJECT, message: sharedContent };

  // Wraps a way of sending into a press handler. The picture is taken anew on each press, so it
  // shows the card as it stands then.
  const offer = (send: (picture: Picture) => Promise<string | undefined>) => async () => {
    const receiver = await send(await takePicture(frame.current, PICTURE_NAME));
    // Without a receiver nothing is recorded. The name is put in lower case, so "Instagram" and
    // "instagram" count as one method.
    if (receiver) trackReviewStatsShared(receiver.toLowerCase());
  };
  const shareTo = (app: SocialApp) => offer((picture) => sharePictureTo(app, picture, words));
  const shareAnywhere = offer((picture) => sharePicture(picture, words));

  async function sendMessage() {
    // Recorded before the app opens, so this counts the press itself, whereas the picture rows
    // wait for a receiver.
    trackReviewStatsShared('messages');
    await openMessagesApp(sharedContent);
  }

  // Built on each render, since some chips take their colour from the theme. Titles must differ,
  // because they also serve as the list keys.
  const options: { title: string; icon: IconName; chip: string; share: () => Promise<void> }[] = [
    { title: 'Instagram', icon: 'instagram', chip: color.red9, share: shareTo('instagram') },
    { title: 'Facebook', icon: 'facebook-filled', chip: FACEBOOK_COLOR, share: shareTo('facebook') },
    { title: 'Twitter', icon: 'twitter-filled', chip: TWITTER_COLOR, share: shareTo('twitter') },
    { title: 'More...', icon: 'more-horizontal', chip: color.gray10, share: shareAnywhere },
    { title: 'Message', icon: 'message-circle', chip: color.green9, share: sendMessage },
  ];

  return (
    <Screen>
      <NavBar title="Share stats" />
      <ScrollView contentContainerClassName="w-full max-w-form grow self-center px-gutter">
        <View className="mt-3xl mb-2xl grow items-center justify-center">
          <View style={isNarrow && SMALLER}>
            {/* A view that Android has flattened away can't be captured. */}
            <View ref={frame} collapsable={false}>
              <StatsCard
                title={sharedTitle}
                subtitle={sharedSubtitle}
                footer={sharedFooter}
                imageUri={sharedScreenshotUri}
              />
            </View>
          </View>
        </View>
        <View className="gap-xs" style={{ paddingBottom }}>
          {options.map(({ title, icon, chip, share }) => (
            <ShareOptionRow
              key={title}
              title={title}
              icon={icon}
              color={chip}
              // Whoever closes the other app, or has none, needs no message.
              onPress={() => void share().catch(noop)}
            />
          ))}
        </View>
      </ScrollView>
    </Screen>
  );
}
