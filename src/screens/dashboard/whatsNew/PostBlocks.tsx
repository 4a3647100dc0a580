/*
 * Draws the body of a post, one block after another. `PostBlocks` hands each block to `drawBlock`,
 * which picks the drawing by `type`; kinds that need hooks have a component of their own, because
 * `drawBlock` is a plain function called in a loop. Links and screens are opened from the button
 * block, and images follow the theme.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Badge } from '@/components/kit/feedback/Badge';
import { Image } from '@/components/kit/media/Image';
import { Markdown } from '@/components/kit/text/Markdown';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { openURL } from '@/lib/links/openURL';
import { useTheme } from '@/theme/useTheme';
import { resolveUrl, type PostBlock } from './post';
import { useOpenPostDestination } from './useOpenPostDestination';

/**
 * Picks the one member of the union with this `type`, so each component accepts just the fields of
 * its own kind.
 */
type Block<Type extends PostBlock['type']> = Extract<PostBlock, { type: Type }>;

function ParagraphBlock({ text, align }: Block<'p'>) {
  const { variables } = useTheme();
  return (
    <View className="mt-xs">
      <Markdown
        textColor="content.secondary"
        strongStyle={{ color: variables.color.content.primary }}
        textAlign={align}
      >
        {text}
      </Markdown>
    </View>
  );
}

function ImageBlock(image: Block<'image'>) {
  const { uiTheme } = useTheme();
  // Zero until the first layout. The picture needs a width in points, so it is mounted only after
  // the surrounding view has been measured; until then the view's minimum height holds some room.
  const [width, setWidth] = useState(0);
  return (
    <View
      className="my-default min-h-16 overflow-hidden rounded-md bg-background-primary"
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
    >
      {width > 0 && <Image auto width={width} source={{ uri: resolveUrl(image, uiTheme) }} />}
    </View>
  );
}

function CtaBlock({ text, id, href }: Block<'cta'>) {
  // Called even when `href` wins, since a hook may not depend on a condition.
  const openDestination = useOpenPostDestination(id);
  // Undefined when there is neither a link nor a known screen, and the `&&` below then draws no
  // button.
  const onPress = href ? () => void openURL(href) : openDestination;
  return (
    onPress && (
      <QelButton size="md" className="my-lg self-start" onPress={onPress}>
        {text}
      </QelButton>
    )
  );
}

function drawBlock(block: PostBlock) {
  switch (block.type) {
    case 'h1':
      return (
        <QelText role="heading" size="lg" weight="medium" className="mt-sm" style={{ textAlign: block.align }}>
          {block.text}
        </QelText>
      );
    case 'p':
      return <ParagraphBlock {...block} />;
    case 'image':
      return <ImageBlock {...block} />;
    case 'cta':
      return <CtaBlock {...block} />;
    case 'badge':
      return (
        <View className="mt-xs flex-row">
          <Badge color={block.color}>{block.text}</Badge>
        </View>
      );
    case 'divider':
      return <View className="my-xl h-px bg-divider-primary" />;
    // The types rule this out, but a post's data may hold a kind that they don't list.
    default:
      return null;
  }
}

export function PostBlocks({ blocks }: { blocks: readonly PostBlock[] }) {
  // Blocks have no id, so the index is the key. That suits a fixed list; if blocks were reordered,
  // a measured image width would stay with the position, not the block.
  return blocks.map((block, index) => <View key={index}>{drawBlock(block)}</View>);
}
