/*
 * Turns the theme and a caller's wishes into one style per kind of Markdown node. Colour and size
 * are worked out first and gathered in `body`, from which text, markers, code and links are built.
 * The caller's own styles are merged in at the end, and whether they stand before or after the
 * fixed ones decides who wins.
 */
import { StyleSheet, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { resolveColor, type ColorName } from '@/theme/colors';
import type { Theme } from '@/theme/Theme';
import { Font } from '@/theme/typography';

/**
 * Every field is optional: colours fall back to those of content and links, and the size to
 * `base`.
 */
export type MarkdownLook = {
  textColor?: ColorName;
  textAlign?: TextStyle['textAlign'];
  textSize?: keyof Theme['fontSize'];
  linkColor?: ColorName;
  /** Links in the colour of the text, underlined. */
  linkGrayUnderline?: boolean;
  textStyle?: StyleProp<TextStyle>;
  paragraphStyle?: StyleProp<TextStyle>;
  listStyle?: StyleProp<ViewStyle>;
  strongStyle?: StyleProp<TextStyle>;
  linkStyle?: StyleProp<TextStyle>;
};

export function makeMarkdownStyles(theme: Theme, look: MarkdownLook) {
  const { background, divider } = theme.variables.color;
  const color = resolveColor(look.textColor ?? 'content.primary', theme);
  // Native styles need a number, and `parseInt` drops a unit: "16px" would give 16, and with it a
  // line height of 24.
  const fontSize = parseInt(theme.fontSize[look.textSize ?? 'base'], 10);

  const body: TextStyle = { ...Font.book, color, fontSize, lineHeight: fontSize * 1.5 };
  // `textStyle` is spread last, so it can replace the face, colour, size and alignment. It is
  // flattened first because a style may also be an array, which can't be spread into an object.
  const text: TextStyle = { ...body, textAlign: look.textAlign, ...StyleSheet.flatten(look.textStyle) };
  // Headings take their size from `Font.base`, so `textSize` doesn't change them.
  const heading: TextStyle = { ...Font.base, ...Font.medium, color, textAlign: look.textAlign };
  // Digits of equal width keep the numbers of an ordered list in line.
  const marker: TextStyle = { ...body, marginRight: 8, fontVariant: ['tabular-nums'] };
  const code: TextStyle = {
    ...body,
    backgroundColor: background.secondary,
    borderWidth: 1,
    borderColor: divider.primary,
    borderRadius: 4,
  };
  // With `linkGrayUnderline`, `linkColor` is not read: the link keeps the colour and face of
  // `body`.
  const link: TextStyle = look.linkGrayUnderline
    ? { ...body, textDecorationLine: 'underline' }
    : { ...body, ...Font.medium, color: resolveColor(look.linkColor ?? 'content.link', theme) };

  // For paragraphs, strong text and links the fixed values come last, so a caller's style can add
  // to them but not replace their face or colour. For lists it is the other way round, and
  // `listStyle` can change the gap. Paragraphs and links read from `text` rather than `body`, so a
  // colour in `textStyle` reaches paragraphs, and a size or line height there reaches links.
  return {
    text,
    heading1: heading,
    heading2: heading,
    heading3: heading,
    paragraph: { ...StyleSheet.flatten(look.paragraphStyle), ...Font.book, color: text.color },
    strong: { ...StyleSheet.flatten(look.strongStyle), ...Font.medium },
    em: { fontStyle: 'italic' },
    strikethrough: { textDecorationLine: 'line-through' },
    link: { ...StyleSheet.flatten(look.linkStyle), ...link, fontSize: text.fontSize, lineHeight: text.lineHeight },
    codeInline: { ...code, paddingHorizontal: 4 },
    codeBlock: { ...code, padding: 10 },
    blockquote: { gap: 8, paddingLeft: 12, borderLeftWidth: 3, borderLeftColor: divider.tertiary },
    list: { gap: 8, ...StyleSheet.flatten(look.listStyle) },
    listUnorderedItemIcon: marker,
    listOrderedItemIcon: marker,
    listItem: { flex: 1, gap: 8 },
    hr: { height: 1, marginVertical: 8, backgroundColor: color },
    tableRow: { flexDirection: 'row', gap: 12, paddingVertical: 8, borderBottomWidth: 1, borderColor: divider.primary },
    tableCell: { flex: 1 },
  } satisfies Record<string, TextStyle>;
}

/**
 * Derived from the function, so a new style needs no second declaration.
 */
export type MarkdownStyles = ReturnType<typeof makeMarkdownStyles>;
