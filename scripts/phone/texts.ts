/*
 * Breaks texts into lines and works out their size, with widths that HarfBuzz takes from the font
 * files. `setText` collects the runs of one style, cuts them into words, and fills line after
 * line. Where a text may shrink to fit, it starts again with a smaller scale. Fonts and widths are
 * kept for as long as the module lives, since the same words are measured again and again.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { pickBy } from 'es-toolkit';
import { Blob, Buffer, Face, Font, shape } from 'harfbuzzjs';
import { ROOT } from '../lib/run.ts';
import { isField, type Props, type View } from './views.ts';

const fontFile = (path: string) => join(ROOT, 'node_modules', '@expo-google-fonts', path);

/** As in `src/theme/fontFiles.ts`. */
export const FONT_FILES: Record<string, string> = {
  'QuorvanSans-Book': fontFile('inter/400Regular/Inter_400Regular.ttf'),
  'QuorvanSans-Medium': fontFile('inter/500Medium/Inter_500Medium.ttf'),
  'QuorvanSans-Bold': fontFile('inter/600SemiBold/Inter_600SemiBold.ttf'),
  'QuorvanSerif-Book': fontFile('source-serif-4/400Regular/SourceSerif4_400Regular.ttf'),
  'QuorvanSerif-Medium': fontFile('source-serif-4/500Medium/SourceSerif4_500Medium.ttf'),
};

/** In place of the system's own font. */
const DEFAULT_FONT = 'QuorvanSans-Book';
const DEFAULT_SIZE = 14;
/** Of a font's size, where a text names no height. */
const LINE_HEIGHT = 1.21;
const EMOJI_WIDTH = 1.25;
/**
 * The `v` flag lets one match cover an emoji made of several code points, so that it is counted
 * once.
 */
const EMOJI = /\p{RGI_Emoji}/gv;
/** After a space or a hyphen, and before a new line. */
const MAY_BREAK = /(?<=\s)(?=\S)|(?<=[-–—])(?=\p{L})|(?<=\n)/u;

interface TextStyle {
  fontFamily: string;
  fontSize: number;
  letterSpacing?: number;
  lineHeight?: number;
  textTransform?: string;
  color?: unknown;
  textDecorationLine?: string;
}
/**
 * Has to name each property of `TextStyle`, as `getStyle` drops the others.
 */
const STYLE = new Set([
  ...['fontFamily', 'fontSize', 'letterSpacing', 'lineHeight', 'textTransform'],
  ...['color', 'textDecorationLine'],
]);

/** Letters of one style. */
interface Part {
  text: string;
  style: TextStyle;
  /**
   * Includes the spaces at its end, which `getWidth` takes off for the last part of a line.
   */
  width: number;
}

export interface SetText {
  lines: { parts: Part[]; width: number }[];
  lineHeight: number;
  width: number;
  height: number;
  /** Whether it ends in dots, or has a word that is wider than its box. */
  isCut: boolean;
}

const fonts = new Map<string, Font>();
/**
 * In ems, by font and text, so one entry serves each size and letter spacing.
 */
const widths = new Map<string, number>();

function openFont(name: string) {
  const file = FONT_FILES[name];
  if (!file) throw new Error(`FONT_FILES has no "${name}".`);
  const font = fonts.get(name) ?? new Font(new Face(new Blob(readFileSync(file))));
  fonts.set(name, font);
  return font;
}

function measure(text: string, { fontFamily, fontSize, letterSpacing = 0 }: TextStyle): number {
  const key = `${fontFamily}|${text}`;
  // Emoji are left out of the shaping and get a fixed width instead.
  const letters = text.replace(EMOJI, '');
  let ems = widths.get(key);
  // Compared with undefined because 0 is a valid width, that of an empty text.
  if (ems === undefined) {
    const font = openFont(fontFamily);
    const buffer = new Buffer();
    buffer.addText(letters);
    buffer.guessSegmentProperties();
    shape(font, buffer);
    const advance = buffer.getGlyphPositions().reduce((sum, { xAdvance }) => sum + xAdvance, 0);
    // Letters that advance by one em and a single emoji give 2.25 ems, or 31.5 at a size of 14.
    ems = advance / font.face.upem + EMOJI_WIDTH * (text.match(EMOJI)?.length ?? 0);
    widths.set(key, ems);
  }
  return ems * fontSize + text.length * letterSpacing;
}

/**
 * Empty values are dropped, since spreading them would wipe out a default or an inherited style.
 */
const getStyle = (props: Props): Partial<TextStyle> =>
  pickBy(props as Partial<TextStyle>, (value, name) => STYLE.has(String(name)) && value != null);

/** The text in pieces of one style. A view between the words counts as one letter. */
function listRuns(view: View, style: TextStyle): { text: string; style: TextStyle }[] {
  if (isField(view)) {
    const { text, defaultValue, placeholder, placeholderTextColor } = view.props;
    // An empty string counts as nothing typed, so the placeholder shows. The single space as a
    // last resort keeps an empty field one line high.
    const typed = text || defaultValue;
    return [{ text: typed || placeholder || ' ', style: typed ? style : { ...style, color: placeholderTextColor } }];
  }
  return view.children.flatMap((child) => {
    // A text inside a text inherits the style around it and overrides only what it names.
    if (child.name === 'RCTVirtualText') return listRuns(child, { ...style, ...getStyle(child.props) });
    const text = child.props.text ?? '\u25a1';
    return { text: style.textTransform === 'uppercase' ? text.toUpperCase() : text, style };
  });
}

/** The pieces of a text between which a line may end. One can have several styles. */
function listWords(view: View, style: TextStyle, scale: number): Part[][] {
  const words: Part[][] = [];
  // Tells whether the last run ended in white space. "Save ", "10" and "%" as three runs give two
  // words, the second with two parts, so that no line ends between "10" and "%".
  let mayBreak = true;
  for (const run of listRuns(view, style)) {
    const scaled = { ...run.style, fontSize: run.style.fontSize * scale };
    for (const [index, text] of run.text.split(MAY_BREAK).entries()) {
      // The new line stays in the text, where `setText` looks for it, but adds no width.
      const part = { text, style: scaled, width: measure(text.replace('\n', ''), scaled) };
      if (mayBreak || index > 0) words.push([part]);
      else words.at(-1)?.push(part);
    }
    mayBreak = /\s$/.test(run.text);
  }
  return words;
}

/** The width without the spaces at the end, which may stand out. */
function getWidth(parts: Part[]) {
  // Only the last part is trimmed, as spaces further in do take up room.
  const last = parts.at(-1);
  const spaces = last && last.width - measure(last.text.trimEnd(), last.style);
  return parts.reduce((sum, part) => sum + part.width, 0) - (spaces ?? 0);
}

/** Sets a text as a phone does: the lines that fit into the width, and the room that they need. */
export function setText(view: View, maxWidth: number, textScale: number, shrinking = 1): SetText {
  const { allowFontScaling = true, maxFontSizeMultiplier, numberOfLines, multiline } = view.props;
  const { adjustsFontSizeToFit, minimumFontScale } = view.props;
  // A missing or zero limit becomes Infinity. A text scale of 1.3 with a limit of 1.2 gives 1.2.
  const systemScale = allowFontScaling ? Math.min(textScale, Number(maxFontSizeMultiplier) || Infinity) : 1;
  const scale = systemScale * shrinking;
  const style: TextStyle = { fontFamily: DEFAULT_FONT, fontSize: DEFAULT_SIZE, ...getStyle(view.props) };
  const maxLines = isField(view) ? (multiline ? Infinity : 1) : Number(numberOfLines) || Infinity;
  // Half a point to spare, so that a small rounding difference neither breaks a line nor counts as
  // a cut.
  const room = maxWidth + 0.5;

  const lines: Part[][] = [[]];
  for (const word of listWords(view, style, scale)) {
    const line = lines.at(-1) ?? [];
    const isNew = line.at(-1)?.text.endsWith('\n');
    // The last line that is allowed takes all the words that remain, and its excess width then
    // marks the text as cut. A word that is too wide for an empty line stays there, as a new one
    // wouldn't help.
    const isFull = lines.length < maxLines && line.length > 0 && getWidth([...line, ...word]) > room;
    if (isNew || isFull) lines.push(word);
    else line.push(...word);
  }

  const shown = lines.slice(0, maxLines).map((parts) => ({ parts, width: getWidth(parts) }));
  const sizes = shown.flatMap(({ parts }) => parts.map((part) => part.style.fontSize));
  // A height that the style names grows with the text. Otherwise the largest letters shown set it
  // for all lines, and the 0 covers a text without any parts.
  const lineHeight = style.lineHeight ? style.lineHeight * scale : Math.max(...sizes, 0) * LINE_HEIGHT;
  const width = Math.max(...shown.map((line) => line.width));
  const isCut = lines.length > maxLines || width > room;
  // Without a `minimumFontScale` this compares with NaN, which is false, so nothing shrinks.
  // Otherwise each try takes off 0.05 until the text fits or the scale is no longer above the
  // minimum, and that last result may still be cut.
  if (isCut && adjustsFontSizeToFit && shrinking > Number(minimumFontScale)) {
    return setText(view, maxWidth, textScale, shrinking - 0.05);
  }
  return { lines: shown, lineHeight, width, height: shown.length * lineHeight, isCut };
}
