/*
 * Turns a tree of views into one HTML string that looks like the phone's screen. drawScreen goes
 * down from the root: a view with a place becomes an absolutely positioned div, and what is inside
 * it is drawn as text, vector drawing, image or further views. Layers are left out on the way and
 * added after everything else, so they lie on top. Text uses the lines that setText has worked
 * out, so the browser doesn't break them anew. Styles stay plain records until toCss and draw
 * write them out, and both drop null and undefined.
 */
import { escape, kebabCase } from 'es-toolkit';
import { hasBackButton } from './layout.ts';
import type { Look } from './phones.ts';
import { setText } from './texts.ts';
import {
  getShown,
  isDrawing,
  isField,
  isHeader,
  isLayer,
  isScreen,
  isScrollView,
  isText,
  listShown,
  NOWHERE,
  type Props,
  type Scrolls,
  type View,
} from './views.ts';

type Css = Record<string, unknown>;

/**
 * Attribute values are escaped here, but the inside goes in as it is, because it is mostly
 * finished HTML. Callers have to escape plain text themselves.
 */
function draw(name: string, attributes: Css, inside = '') {
  const known = Object.entries(attributes).filter(([, value]) => value !== undefined && value !== null);
  return `<${name} ${known.map(([key, value]) => `${key}="${escape(String(value))}"`).join(' ')}>${inside}</${name}>`;
}

/** Views have colours as ARGB numbers, and those of the system as objects. */
function toColor(color: unknown) {
  // Strings, null and undefined pass through unchanged, and an object becomes one fixed blue, as
  // its real colour isn't known here.
  if (typeof color !== 'number') return color && typeof color === 'object' ? 'dodgerblue' : color;
  // The unsigned shift also copes with negative numbers: -16777216 gives 255, 0, 0, 0, and so the
  // opaque black rgb(0 0 0 / 1).
  const [alpha = 0, ...channels] = [24, 16, 8, 0].map((bits) => (color >>> bits) & 255);
  return `rgb(${channels.join(' ')} / ${alpha / 255})`;
}

/**
 * Plain numbers in CSS. With a unit, as in 700px for a weight, the browser would ignore the
 * declaration.
 */
const WITHOUT_UNIT = new Set(['opacity', 'zIndex', 'fontWeight']);

function toCss(style: Css): string {
  const toValue = (name: string, value: unknown) => {
    if (/color$/i.test(name)) return toColor(value);
    // Numbers in strings count too, so 12 and '12' both become 12px, while '50%' stays as it is.
    return Number.isFinite(Number(value)) && !WITHOUT_UNIT.has(name) ? `${String(value)}px` : value;
  };
  const known = Object.entries(style).filter(([, value]) => value !== undefined && value !== null);
  // `borderTopWidth` must come after `borderWidth` to count.
  known.sort(([a], [b]) => a.length - b.length);
  return known.map(([name, value]) => `${kebabCase(name)}:${String(toValue(name, value))}`).join(';');
}

// --- Vector drawings: their library hands over attributes of SVG under names of its own.

const SHAPES: Record<string, string> = {
  Group: 'g',
  TSpan: 'tspan',
  ClipPath: 'clipPath',
  LinearGradient: 'linearGradient',
};
const SHAPE_PROPS = /^(d|x|y|r|[rc][xy]|[xy][12]|width|height|opacity|fill|stroke|(fill|stroke)[A-Z]\w+)$/;
/**
 * These values arrive as an index into the list: a strokeLinecap of 1 is round.
 */
const SHAPE_CHOICES: Record<string, string[]> = {
  strokeLinecap: ['butt', 'round', 'square'],
  strokeLinejoin: ['miter', 'round', 'bevel'],
};

interface Brush {
  type: number;
  payload?: unknown;
  brushRef?: string;
}

/**
 * Null means no paint at all, but undefined stays undefined, so the attribute is dropped and SVG
 * inheritance decides. In an object the type picks the entry: 0 is a colour, 1 refers to a
 * gradient or the like by its id, and 2 takes the colour that drawVector sets on the svg.
 */
function toBrush(brush: unknown) {
  if (!brush || typeof brush !== 'object') return brush === null ? 'none' : toColor(brush);
  const { type, payload, brushRef } = brush as Brush;
  return [toColor(payload), `url(#${brushRef})`, 'currentColor'][type];
}

/**
 * Offsets and colours alternate in one flat list, so [0, red, 1, blue] gives two stops. Odd places
 * return an empty list, which flatMap removes.
 */
function drawStops(gradient: number[] = []) {
  return gradient
    .flatMap((offset, index) => (index % 2 ? [] : draw('stop', { offset, 'stop-color': toColor(gradient[index + 1]) })))
    .join('');
}

function drawShape({ name, props, children }: View): string {
  const { matrix, clipPath, font, gradient, propList, content } = props as Props & {
    matrix?: number[];
    clipPath?: string;
    font?: Css;
    gradient?: number[];
    propList?: string[];
    content?: string;
  };
  // The name becomes the id, which is what the url(#…) of clip paths and brushes point to.
  const attributes: Css = {
    id: props.name,
    style: font && toCss(font),
    transform: matrix && `matrix(${matrix.join(' ')})`,
    'clip-path': clipPath && `url(#${clipPath})`,
  };
  for (const [prop, value] of Object.entries(props)) {
    // What isn't in the list comes from the group around the shape.
    const isInherited = /^(fill|stroke)/.test(prop) && !propList?.includes(prop);
    if (!SHAPE_PROPS.test(prop) || isInherited) continue;
    const isBrush = prop === 'fill' || prop === 'stroke';
    attributes[kebabCase(prop)] = isBrush ? toBrush(value) : (SHAPE_CHOICES[prop]?.[Number(value)] ?? value);
  }
  // RNSVGPath becomes path by lower case alone; SHAPES has the names for which that isn't enough.
  const kind = name.replace('RNSVG', '');
  const inside = drawStops(gradient) + escape(content ?? '') + children.map(drawShape).join('');
  return draw(SHAPES[kind] ?? kind.toLowerCase(), attributes, inside);
}

function drawVector({ place, props, children }: View) {
  const { minX, minY, vbWidth, vbHeight, color } = props;
  // Without a vbWidth there is no viewBox, and the coordinates inside count as pixels.
  const viewBox = vbWidth ? [minX, minY, vbWidth, vbHeight].join(' ') : undefined;
  const size = { width: place?.width, height: place?.height };
  return draw('svg', { ...size, viewBox, color: toColor(color) }, children.map(drawShape).join(''));
}

// --- Views.

/** What views and pages call by the same name. */
const SAME_IN_CSS = /^(opacity|zIndex|overflow|backgroundColor|border\w*(Width|Color|Style|Radius))$/;

const toCssLength = (value: unknown) => (typeof value === 'number' ? `${value}px` : String(value));

function toTransform(steps: unknown) {
  if (!Array.isArray(steps)) return undefined;
  // The order of the steps is kept, since moving and then scaling differs from the reverse. [{
  // translateX: 10 }, { scale: 2 }] becomes translateX(10px) scale(2).
  return (steps as Css[])
    .flatMap((step) => Object.entries(step))
    .map(([name, value]) => {
      if (name === 'matrix') return `matrix3d(${String(value)})`;
      return `${name}(${name.startsWith('translate') ? toCssLength(value) : String(value)})`;
    })
    .join(' ');
}

interface Shadow {
  offsetX: number;
  offsetY: number;
  blurRadius?: number;
  spreadDistance?: number;
  color: unknown;
}

const toShadow = ({ offsetX, offsetY, blurRadius = 0, spreadDistance = 0, color }: Shadow) =>
  `${offsetX}px ${offsetY}px ${blurRadius}px ${spreadDistance}px ${String(toColor(color))}`;

function getStyle(view: View): Css {
  const { name, place, props } = view;
  const colors = props.colors as unknown[] | undefined;
  // Later entries win, so scroll views, screens and texts cut off what leaves them, whatever
  // overflow their props ask for.
  return {
    ...Object.fromEntries(Object.entries(props).filter(([prop]) => SAME_IN_CSS.test(prop))),
    ...(isScrollView(view) || isScreen(view) || isText(view) ? { overflow: 'hidden' } : {}),
    ...{ left: place?.left, top: place?.top, width: place?.width, height: place?.height },
    backgroundImage: name.includes('LinearGradient') ? `linear-gradient(${colors?.map(toColor).join()})` : undefined,
    transform: toTransform(props.transform),
    transformOrigin: (props.transformOrigin as unknown[] | undefined)?.map(toCssLength).join(' '),
    boxShadow: (props.boxShadow as Shadow[] | undefined)?.map(toShadow).join(),
  };
}

/**
 * The browser turns to the second font only for characters that the first one lacks.
 */
const withEmoji = (fontFamily: unknown) => `${String(fontFamily)}, Noto Color Emoji`;

/** Also of a field, where a single line stands in the middle. */
function drawText(view: View, textScale: number) {
  const { inside, content } = view.place ?? NOWHERE;
  const { lines, lineHeight, height, isCut } = setText(view, content.width, textScale);
  const toTextCss = (style: Css) => toCss({ ...style, fontFamily: withEmoji(style.fontFamily) });
  const drawn = lines.map(({ parts }, index) => {
    // The line height is taken out of the spans, because the paragraph sets it for the whole line
    // and a part with another one could shift the letters.
    const spans = parts.map(({ text, style: { lineHeight: _, ...style } }) =>
      draw('span', { style: toTextCss(style) }, escape(text)),
    );
    const hasDots = isCut && index === lines.length - 1;
    // The dots look like the last letters.
    const { color, fontFamily, fontSize } = parts.at(-1)?.style ?? {};
    // Each line is placed by its index: with a line height of 20, the third begins at 40.
    const style = { color, fontFamily, fontSize, top: index * lineHeight, lineHeight, textAlign: view.props.textAlign };
    return draw('p', { class: hasDots ? 'cut' : undefined, style: toTextCss(style) }, spans.join(''));
  });
  // In a field with room for 48, a text that is 20 high moves down by 14.
  const gap = isField(view) && !view.props.multiline ? (content.height - height) / 2 : 0;
  // An absolute position counts from within the border of the div around it, so the distance to
  // the inside is taken off.
  const style = { left: content.left - inside.left, top: content.top - inside.top + gap, width: content.width };
  return draw('div', { style: toCss(style) }, drawn.join(''));
}

/** What the system adds to its bar: a way back, and the title where the app has no view of its own for it. */
function drawHeader(header: View) {
  const { titleColor: color, title = '' } = header.props;
  // A child of type center takes the title's place; drawing both would put them over each other.
  const hasTitle = !header.children.some((child) => child.props.type === 'center');
  const style = toCss({ color, fontFamily: withEmoji('QuorvanSans-Bold'), fontSize: 17 });
  return (
    (hasBackButton(header) ? draw('p', { class: 'back', style }, '←') : '') +
    (hasTitle ? draw('p', { class: 'title', style }, escape(title)) : '')
  );
}

/** The screen as HTML, for a page that has `SCREEN_CSS`. */
export function drawScreen(root: View, look: Look, scrolls: Scrolls, serverUrl: string): string {
  const { width, height, top, bottom, textScale = 1 } = look;

  function drawImage({ props }: View) {
    // The source may be a single object or a list, of which the first entry is used.
    const [source] = [props.source ?? props.src].flat() as { uri?: string }[];
    const address = source?.uri ?? '';
    // A web address keeps its path but gets serverUrl in place of its host. Data addresses stay
    // unchanged, and anything else draws nothing.
    return /^(http|data:)/.test(address) ? draw('img', { src: address.replace(/^https?:\/\/[^/]+/, serverUrl) }) : '';
  }

  function drawInside(view: View) {
    if (isText(view) || isField(view)) return drawText(view, textScale);
    if (isDrawing(view)) return drawVector(view);
    if (view.name.includes('Image')) return drawImage(view);
    const { x = 0, y = 0 } = scrolls.get(view.tag) ?? {};
    // The app counts places from the border's outside, a page from its inside.
    const { inside, width, height } = view.place ?? NOWHERE;
    // Scrolling moves this inner div while the outer one stays and cuts it off. Scrolled down by
    // 100 with a top border of 1, it stands at -101.
    const style = toCss({ left: -x - inside.left, top: -y - inside.top, width, height });
    return draw('div', { style }, (isHeader(view) ? drawHeader(view) : '') + drawViews(getShown(view)));
  }

  const drawView = (view: View): string =>
    !view.place ? '' : draw('div', { style: toCss(getStyle(view)) }, drawInside(view));

  const drawViews = (views: View[]) => views.map((view) => (isLayer(view) ? '' : drawView(view))).join('');
  // Layers are placed from the phone's corner and not from their parent's. They go straight to
  // drawView, because drawViews would skip them.
  const layers = listShown(root).filter(isLayer).map(drawView).join('');
  // Top and bottom together stretch this box over the area between the phone's bars, so its two
  // borders are the lines.
  const bars = draw('div', { class: 'bars', style: toCss({ top, bottom }) });
  return draw('div', { id: 'phone', style: toCss({ width, height }) }, drawViews(getShown(root)) + layers + bars);
}

/** Two thin lines show where the phone's own bars begin. */
export const SCREEN_CSS = `
  body, p { margin: 0; text-rendering: geometricPrecision }
  #phone { position: relative; overflow: hidden; background: white }
  #phone div { position: absolute; isolation: isolate; box-sizing: border-box; border: 0 solid black }
  #phone .bars { width: 100%; border: solid #f006; border-width: 1px 0 }
  #phone .title, #phone .back { top: auto; bottom: 14px; text-align: center }
  #phone .back { right: auto; left: 16px }
  svg, p { position: absolute; left: 0; right: 0; white-space: pre }
  .cut { overflow: hidden; text-overflow: ellipsis }
  img { width: 100%; height: 100%; object-fit: cover }`;
