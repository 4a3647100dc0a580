/*
 * Shows a post as a card on the dashboard and opens it in a modal. `useWhatsNewPost` decides
 * whether there is a post; `PostTeaser` only draws it and reports presses. Pressing the card hands
 * the same post to the modal, while the X records a dismissal, after which the hook returns no
 * post and the card goes away.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { Image } from '@/components/kit/media/Image';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { useNavigation } from '@/navigation/useNavigation';
import { useTheme } from '@/theme/useTheme';
import { PostModalRoute } from '../routes';
import { resolveUrl, type WhatsNewPost } from './post';
import { useWhatsNewPost } from './useWhatsNewPost';

/**
 * The two presses are separate: `onPress` is for the whole card, `onDismiss` for the X alone.
 */
interface TeaserProps {
  post: WhatsNewPost;
  onPress: () => void;
  onDismiss: () => void;
}

/** A post's headline, with an X beside it. */
function PostTeaser({ post, onPress, onDismiss }: TeaserProps) {
  const { uiTheme } = useTheme();
  // The X is a sibling of the large pressable, not its child, so pressing it doesn't also open the
  // post. It comes later and is placed absolutely, hence on top, and the title's right padding
  // keeps long text from running under it.
  return (
    <View className="mb-sm overflow-hidden rounded-lg bg-background-primary shadow-sm">
      <QelPressable
        onPress={onPress}
        className="gap-2xs p-default active:bg-background-primary-hover web:hover:bg-background-primary-hover"
      >
        <QelText size="xs" weight="medium" color="secondary">
          What's new
        </QelText>
        <QelText weight="medium" className="pr-xl">
          {post.title}
        </QelText>
        {post.featuredImage && (
          <Image
            height={220}
            resizeMode="contain"
            className="mt-sm w-full rounded-md"
            source={{ uri: resolveUrl(post.featuredImage, uiTheme) }}
          />
        )}
        {!!post.featuredText && <QelText size="sm">{post.featuredText}</QelText>}
        <View className="flex-row items-center gap-3xs">
          <QelText size="sm" weight="medium" color="info">
            {post.cta}
          </QelText>
          <Icon name="chevron-right" size={16} color="content.info" />
        </View>
      </QelPressable>
      <QelPressable
        aria-label="Dismiss"
        onPress={onDismiss}
        className="absolute top-0 right-0 rounded-md p-default active:opacity-60"
      >
        <Icon name="x" size={16} color="content.secondary" />
      </QelPressable>
    </View>
  );
}

/** The latest post, until it is dismissed. To show one, give it to `useWhatsNewPost` with its flag. */
export function WhatsNewDashboardCard() {
  const { showModal } = useNavigation();
  // Called without options, the hook gives no post, and the card then takes no room at all.
  const { post, dismiss } = useWhatsNewPost();
  // Opening the post doesn't dismiss it, so the card is still there when the modal closes.
  return post && <PostTeaser post={post} onPress={() => showModal(PostModalRoute, { post })} onDismiss={dismiss} />;
}
