/*
 * Renders the Markdown of a message, in a bubble when the member wrote it and bare when it is an
 * answer. Outside the browser, a long press opens a menu that copies the text.
 */
import { View } from 'react-native';
import { ContextMenu } from '@/components/kit/overlays/ContextMenu';
import { InlineLink } from '@/components/kit/text/InlineLink';
import { Markdown, type MarkdownRules } from '@/components/kit/text/Markdown';
import { getPlainTextFromMarkdown } from '@/components/kit/text/markdown/getPlainTextFromMarkdown';
import { followLink } from '@/navigation/links/followLink';
import { isWeb } from '@/platform/device';
import { spacePx } from '@/theme/tokens';
import { makeBlockRenderer } from '../components/BlockRenderer';
import { TextBlock } from './blockDefinitions';
import { copyText } from './copyText';
import { MessageBubble } from './MessageCard';

/**
 * Kept outside the component, like the rules below, so that Markdown gets the same objects on
 * every render.
 */
const PARAGRAPH_GAP = { gap: spacePx.sm };

/** An answer links to screens of the app, which stay in it. */
const RULES: MarkdownRules = {
  // Replaces the default link, handing the address to followLink. A link without an address is
  // drawn but does nothing when pressed.
  link: ({ key, attributes: { href } }, children, _parent, styles) => (
    <InlineLink key={key} style={styles.link} onPress={() => href && followLink(href)}>
      {children}
    </InlineLink>
  ),
};

export const TextBlockRenderer = makeBlockRenderer(TextBlock)(function Prose({ data: { content }, messageType }) {
  const text = (
    <Markdown rules={RULES} style={PARAGRAPH_GAP}>
      {content}
    </Markdown>
  );
  const prose = messageType === 'UserMessage' ? <MessageBubble>{text}</MessageBubble> : text;

  // In a browser people select text, which a menu on a long press would keep them from.
  if (isWeb) return prose;
  // Copies the whole block as plain text, without the Markdown signs, not just the word under the
  // finger.
  const copy = {
    title: 'Copy',
    icon: 'copy',
    onPress: () => void copyText(getPlainTextFromMarkdown(content)),
  } as const;
  return (
    <ContextMenu shouldOpenOnLongPress actions={[copy]}>
      <View>{prose}</View>
    </ContextMenu>
  );
});
