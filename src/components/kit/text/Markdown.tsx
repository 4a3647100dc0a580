/*
 * Parses Markdown into a tree and draws it from the leaves up: `render` draws a node's children
 * first, then hands them to the rule for the node's type. A caller's rule goes before the built-in
 * one of the same type. The styles are made from the theme and the look props and passed to each
 * rule, so a rule needs no hooks. Inline rules use React Native's own text, which inherits its
 * type from the block around it.
 */
import { useMemo, type ReactNode } from 'react';
import { Text as InheritingText, View, type StyleProp, type ViewStyle } from 'react-native';
import { openURL } from '@/lib/links/openURL';
import { keepInTranslation } from '@/platform/pageText';
import { useTheme } from '@/theme/useTheme';
import { InlineLink } from './InlineLink';
import { makeMarkdownStyles, type MarkdownLook, type MarkdownStyles } from './markdown/markdownStyles';
import { parseMarkdown, type MarkdownNode, type MarkdownNodeType } from './markdown/markdownTree';
import { Text } from './Text';

/**
 * `children` are already drawn, and `parent` is undefined for a node at the top. Rules return into
 * arrays, so an element needs the node's `key`.
 */
type MarkdownRule = (
  node: MarkdownNode,
  children: ReactNode[],
  parent: MarkdownNode | undefined,
  styles: MarkdownStyles,
) => ReactNode;
export type MarkdownRules = Partial<Record<MarkdownNodeType, MarkdownRule>>;

type Props = MarkdownLook & { children?: string | null; rules?: MarkdownRules; style?: StyleProp<ViewStyle> };

/**
 * `satisfies` keeps `link` known as present; annotated as `MarkdownRules` it would be optional for
 * whoever imports it.
 */
export const defaultRules = {
  // Without an address the link keeps its look, and a press does nothing.
  link: ({ key, attributes: { href } }, children, _parent, styles) => (
    <InlineLink key={key} style={styles.link} onPress={() => href && openURL(href)}>
      {children}
    </InlineLink>
  ),
} satisfies MarkdownRules;

/**
 * Makes a rule for a run inside a line. A node with its own `content` shows that, even when it is
 * an empty string; otherwise its children are shown.
 */
const span =
  (entry: 'strong' | 'em' | 'strikethrough' | 'codeInline'): MarkdownRule =>
  ({ key, content }, children, _parent, styles) => (
    <InheritingText key={key} style={styles[entry]}>
      {keepInTranslation(content ?? children)}
    </InheritingText>
  );

/**
 * Makes a rule for a block of text. The entry's style comes second, so it can override the base;
 * for `text` both are the same.
 */
const textBlock =
  (entry: 'text' | 'paragraph' | 'codeBlock'): MarkdownRule =>
  ({ key, content }, children, _parent, styles) => (
    <Text key={key} style={[styles.text, styles[entry]]}>
      {content ?? children}
    </Text>
  );

/**
 * A full record, so a node type without a rule here fails to compile and `render` finds one for
 * each type.
 */
const BASE_RULES: Record<MarkdownNodeType, MarkdownRule> = {
  ...defaultRules,
  // A bare string, which needs no key and takes its style from the text around it.
  text: ({ content }) => content,
  strong: span('strong'),
  em: span('em'),
  strikethrough: span('strikethrough'),
  codeInline: span('codeInline'),
  paragraph: textBlock('paragraph'),
  textGroup: textBlock('text'),
  codeBlock: textBlock('codeBlock'),
  // Levels from 3 on share one style.
  heading: ({ key, attributes: { level } }, children, _parent, styles) => (
    <Text
      key={key}
      role="heading"
      style={level === 1 ? styles.heading1 : level === 2 ? styles.heading2 : styles.heading3}
    >
      {children}
    </Text>
  ),
  blockquote: ({ key }, children, _parent, styles) => (
    <View key={key} style={styles.blockquote}>
      {children}
    </View>
  ),
  list: ({ key }, children, _parent, styles) => (
    <View key={key} role="list" style={styles.list}>
      {children}
    </View>
  ),
  // Compared with undefined and not tested for truth, so an ordinal of 0 would still read "0." and
  // not become a bullet.
  listItem: ({ key, attributes: { ordinal } }, children, _parent, styles) => (
    <View key={key} role="listitem" className="flex-row">
      <Text aria-hidden style={ordinal === undefined ? styles.listUnorderedItemIcon : styles.listOrderedItemIcon}>
        {ordinal === undefined ? '•' : `${ordinal}.`}
      </Text>
      <View style={styles.listItem}>{children}</View>
    </View>
  ),
  hr: ({ key }, _children, _parent, styles) => <View key={key} style={styles.hr} />,
  table: ({ key }, children) => (
    <View key={key} role="table">
      {children}
    </View>
  ),
  tableRow: ({ key }, children, _parent, styles) => (
    <View key={key} role="row" style={styles.tableRow}>
      {children}
    </View>
  ),
  // The third argument is the cell's row. The row with key '0' is drawn strong as the header, so
  // this depends on how the parser gives out keys.
  tableCell: ({ key }, children, row, styles) => (
    <Text key={key} role="cell" style={[styles.text, styles.tableCell, row?.key === '0' && styles.strong]}>
      {children}
    </Text>
  ),
};

/** Draws a Markdown text in the theme's type. `rules` replaces how single kinds of node are drawn. */
export function Markdown({ children, rules, style, ...look }: Props) {
  const styles = makeMarkdownStyles(useTheme(), look);
  // Parsed again only when the text changes, not for a new style or theme. Null and undefined
  // count as an empty text.
  const nodes = useMemo(() => parseMarkdown(children ?? ''), [children]);

  const render = (node: MarkdownNode, parent?: MarkdownNode): ReactNode => {
    const rule = rules?.[node.type] ?? BASE_RULES[node.type];
    const content = node.children.map((child) => render(child, node));
    return rule(node, content, parent, styles);
  };

  // The arrow around `render` is needed, as `map` would otherwise pass the index as `parent`.
  return (
    <View className="gap-xs" style={style}>
      {nodes.map((node) => render(node))}
    </View>
  );
}
