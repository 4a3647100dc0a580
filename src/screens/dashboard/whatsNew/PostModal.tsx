/*
 * Lays out a post's blocks in a scrolling column of limited width, centred on wide screens; a post
 * without `content` gives an empty page.
 */
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import type { WhatsNewPost } from './post';
import { PostBlocks } from './PostBlocks';

export function PostModal({ post }: { post: WhatsNewPost }) {
  return (
    <Screen>
      <ScrollView tabIndex={0}>
        <View className="w-full max-w-form self-center px-lg pt-xs pb-3xl">
          <PostBlocks blocks={post.content ?? []} />
        </View>
      </ScrollView>
    </Screen>
  );
}
