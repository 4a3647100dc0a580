/*
 * Turns a tree of views into places on the phone, with Yoga as the engine. A table of setters,
 * filled once as the module loads, carries style properties to Yoga's nodes. The function from
 * `createLayout` builds a node for each view that is shown, hangs layers on the root, calculates,
 * raises sheets that have no height, and calculates again. Only then are the results written to
 * the views themselves, and the nodes freed.
 */
import { kebabCase, mapKeys, upperFirst } from 'es-toolkit';
import * as Yoga from 'yoga-layout';
import type { Look } from './phones.ts';
import { setText } from './texts.ts';
import {
  getShown,
  isField,
  isHeader,
  isLayer,
  isLeaf,
  isScreen,
  isText,
  NOWHERE,
  type Box,
  type Place,
  type Props,
  type View,
} from './views.ts';

const { Edge } = Yoga;

/** Of the system's bar, under the status bar. */
const BAR_HEIGHT = { ios: 44, android: 56 };
/** An iPhone shows a modal as a card, which begins so far under the status bar and has a higher bar. */
const CARD_GAP = 10;
const CARD_BAR_HEIGHT = 56;
const BACK_BUTTON_WIDTH = 48;
/**
 * Applied after the picker's own style, so this size wins.
 */
const CALENDAR = { width: 320, height: 340 };
const TITLE_MARGIN = 16;

/** Undefined for what the engine doesn't know, such as "fit-content". */
function toLength(value: unknown) {
  // Yoga takes "auto" and percentages as strings, so they pass unchanged.
  if (value === 'auto' || (typeof value === 'string' && /^-?[\d.]+%$/.test(value))) return value;
  // `Number(null)` would be 0 and set a real length, so null becomes NaN here and the property is
  // skipped.
  const length = Number(value ?? NaN);
  return Number.isNaN(length) ? undefined : length;
}

/** How each property of a style reaches the engine. */
const setters = new Map<string, (box: Yoga.Node, value: unknown) => void>();

/**
 * The edge or gutter goes before the value, as Yoga's setters expect. A value that `read` doesn't
 * know leaves the node as it was.
 */
function define(name: string, method: string, read: (value: unknown) => unknown, ...edge: number[]) {
  setters.set(name, (box, value) => {
    const known = read(value);
    if (known !== undefined)
      (box as unknown as Record<string, (...values: unknown[]) => void>)[method]?.(...edge, known);
  });
}

const CHOICES = {
  ...{ flexDirection: Yoga.FlexDirection, flexWrap: Yoga.Wrap, justifyContent: Yoga.Justify },
  ...{ alignItems: Yoga.Align, alignSelf: Yoga.Align, alignContent: Yoga.Align },
  ...{ position: Yoga.PositionType, display: Yoga.Display, overflow: Yoga.Overflow },
};
for (const [name, choices] of Object.entries(CHOICES)) {
  // In Yoga, `setPosition` moves a box from an edge, so the kind of position has a setter of its
  // own.
  const method = name === 'position' ? 'setPositionType' : `set${upperFirst(name)}`;
  // Yoga's names become those of styles: "SpaceBetween" is found as "space-between".
  const values = mapKeys(choices as Record<string, unknown>, (_, choice) => kebabCase(choice));
  define(name, method, (value) => values[String(value)]);
}

const LENGTHS = [
  ...['flex', 'flexGrow', 'flexShrink', 'flexBasis', 'width', 'height'],
  ...['minWidth', 'minHeight', 'maxWidth', 'maxHeight'],
];
for (const name of LENGTHS) define(name, `set${upperFirst(name)}`, toLength);

const GUTTERS = { columnGap: Yoga.Gutter.Column, rowGap: Yoga.Gutter.Row, gap: Yoga.Gutter.All };
for (const [name, gutter] of Object.entries(GUTTERS)) define(name, 'setGap', toLength, gutter);

const SIDES = { left: Edge.Left, top: Edge.Top, right: Edge.Right, bottom: Edge.Bottom };
/**
 * Start and end are left to Yoga, which takes them as left and right because the layout is
 * calculated from left to right.
 */
const EDGES = {
  ...SIDES,
  ...{ start: Edge.Start, end: Edge.End, inlineStart: Edge.Start, inlineEnd: Edge.End },
  ...{ blockStart: Edge.Top, blockEnd: Edge.Bottom },
  ...{ horizontal: Edge.Horizontal, inline: Edge.Horizontal, vertical: Edge.Vertical, block: Edge.Vertical },
  '': Edge.All,
};
// "left" defines `marginLeft`, `paddingLeft`, `borderLeftWidth`, `left` and `insetLeft`. The empty
// side gives the short forms `margin`, `padding`, `borderWidth` and `inset`.
for (const [side, edge] of Object.entries(EDGES)) {
  const name = upperFirst(side);
  define(`margin${name}`, 'setMargin', toLength, edge);
  define(`padding${name}`, 'setPadding', toLength, edge);
  define(`border${name}Width`, 'setBorder', toLength, edge);
  for (const position of [side, `inset${name}`]) define(position, 'setPosition', toLength, edge);
}

define('aspectRatio', 'setAspectRatio', (value) => {
  // "16/9" gives about 1.78 and a plain 1.5 is divided by 1. "auto" becomes NaN, which fails the
  // comparison and sets nothing.
  const [width = NaN, height = 1] = String(value).split('/').map(Number);
  return width > 0 ? width / height : undefined;
});

function applyStyle(box: Yoga.Node, props: Props) {
  // A later call overwrites what an earlier one set on the same node, which `applyNativeView`
  // relies on. Names without a setter, such as colours, are passed over.
  for (const name in props) setters.get(name)?.(box, props[name]);
}

/** How far a transform moves a view's upper left corner, and how much larger it makes the view. It may also turn it. */
function readTransform({ transform, transformOrigin }: Props, width: number, height: number) {
  const steps = Array.isArray(transform) ? (transform as Props[]) : [];
  const [originX, originY] = (transformOrigin as unknown[] | undefined) ?? ['50%', '50%'];
  const toPoints = (value: unknown, whole: number) =>
    typeof value === 'string' ? (parseFloat(value) / 100) * whole : Number(value ?? 0);
  let [scale, x, y] = [1, 0, 0];
  // Steps work in the space of those before them, so a move after a scale shrinks or grows with
  // it. A scale of 0.5 and then a `translateX` of 20 move the view by 10.
  for (const step of steps) {
    x += toPoints(step.translateX, width) * scale;
    y += toPoints(step.translateY, height) * scale;
    scale *= Number(step.scale ?? 1);
  }
  // Scaling around the origin moves the corner too: at 0.5, a view 100 wide with its origin in the
  // middle moves 25 to the right.
  return { scale, x: x + toPoints(originX, width) * (1 - scale), y: y + toPoints(originY, height) * (1 - scale) };
}

/** The system draws one where another screen lies below, unless the app has put something else there. */
export function hasBackButton({ props, children, parent: screen }: View) {
  // Needs `parent` on both the header and its screen, which `build` sets before it goes into a
  // child.
  const isFirst = !screen || screen.parent?.children.indexOf(screen) === 0;
  return !isFirst && !props.hideBackButton && !children.some((child) => child.props.type === 'left');
}

/** How far down its content reaches. */
function getDepth(box: Yoga.Node): number {
  // Children may reach out of a box without a height: one that is 300 high at 10 gives a depth of
  // 310. The heights are there only after a calculation.
  const inner = Array.from({ length: box.getChildCount() }, (_, index) => box.getChild(index));
  return Math.max(box.getComputedHeight(), ...inner.map((child) => child.getComputedTop() + getDepth(child)));
}

/** What is left of a box between its edges, such as its border. */
const shrink = ({ left, top, width, height }: Box, measure: (edge: Yoga.Edge) => number): Box => ({
  left: left + measure(Edge.Left),
  top: top + measure(Edge.Top),
  width: width - measure(Edge.Left) - measure(Edge.Right),
  height: height - measure(Edge.Top) - measure(Edge.Bottom),
});

/** Gives a function that lays the app's views out as a phone does, and gives each its `parent` and its `place`. */
export function createLayout({ os, width, height, top, bottom, textScale = 1 }: Look) {
  const config = Yoga.default.Config.create();
  // Rounds places to thirds of a point, the pixels of a screen with a scale of 3.
  config.setPointScaleFactor(3);
  config.setErrata(Yoga.Errata.All);

  const isCard = (view: View) =>
    os === 'ios' && isScreen(view) && /^(modal|formSheet|pageSheet)$/.test(String(view.props.stackPresentation));

  const measureText =
    (view: View): Yoga.MeasureFunction =>
    (maxWidth, mode) => {
      // Without a limit Yoga passes no usable width, so the text is set as if there were endless
      // room.
      const text = setText(view, mode === Yoga.MeasureMode.Undefined ? Infinity : maxWidth, textScale);
      // Rounded up to the next third, so that the box isn't narrower than its text: 40.1 becomes
      // 40.33.
      const wanted = Math.ceil(text.width * 3) / 3;
      const given = mode === Yoga.MeasureMode.Undefined ? wanted : Math.min(wanted, maxWidth);
      return { width: mode === Yoga.MeasureMode.Exactly ? maxWidth : given, height: text.height };
    };

  /** What the libraries' native views add to their style. */
  function applyNativeView(box: Yoga.Node, view: View, isInCard: boolean) {
    // Runs after the view's own style has been applied, so what is set here takes precedence.
    const { name, props } = view;
    const siblings = view.parent?.children ?? [];
    // A card begins below the status bar, so nothing in it has to make room for that bar.
    const insets = { top: isInCard ? 0 : top, bottom, left: 0, right: 0 };
    // With a status bar of 47, an iPhone's bar is 91 high, and 56 in a card.
    const barHeight = isInCard ? CARD_BAR_HEIGHT : top + BAR_HEIGHT[os];

    if (isLayer(view)) applyStyle(box, { position: 'absolute', left: 0, top: 0, width, height });
    // Has to follow the line above, whose `top` of 0 it replaces for a card that is a layer as
    // well.
    if (isCard(view)) applyStyle(box, { top: top + CARD_GAP, bottom: 0 });
    if (isHeader(view)) {
      const hasLeft = view.children.some((child) => child.props.type === 'left');
      const freeAtLeft = hasBackButton(view) ? BACK_BUTTON_WIDTH : TITLE_MARGIN;
      applyStyle(box, { display: props.hidden ? 'none' : 'flex', position: 'absolute', top: 0, left: 0, right: 0 });
      applyStyle(box, { height: barHeight, paddingTop: insets.top, paddingLeft: hasLeft ? 0 : freeAtLeft });
      applyStyle(box, { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-start' });
    }
    // What stands at the right comes last, after a title that may be the system's.
    if (props.type === 'right' && siblings.find((sibling) => sibling.props.type === 'right') === view) {
      // An automatic margin takes up the free room and pushes the view to the right. Only the
      // first such sibling gets one, as several would share the room and drift apart.
      box.setMarginAuto(Edge.Left);
    }
    if (name === 'RNDateTimePicker') applyStyle(box, CALENDAR);
    if (name === 'RNSScreenContentWrapper') {
      const header = siblings.find(isHeader);
      // The header is absolute and takes up no room, so the content has to be moved below it.
      // Under a translucent one it starts at the top.
      if (header && !header.props.hidden && !header.props.translucent) box.setMargin(Edge.Top, barHeight);
    }
    if (name === 'RNCSafeAreaView') {
      const edges = props.edges as Record<string, string> | undefined;
      for (const [side, edge] of Object.entries(SIDES)) {
        // The inset is added to the padding rather than replacing it: a `paddingTop` of 8 and an
        // inset of 47 give 55, or 8 where that edge is "off".
        const padding = Number(props[`padding${upperFirst(side)}`] ?? props.padding ?? 0);
        const inset = edges?.[side] === 'off' ? 0 : insets[side as keyof typeof insets];
        box.setPadding(edge, padding + inset);
      }
    }
  }

  // `isInCard` is about what surrounds the view, so a card passes true to its children but isn't
  // in itself.
  function build(view: View, isInCard: boolean, boxes: Map<View, Yoga.Node>, layers: View[]): Yoga.Node {
    const box = Yoga.default.Node.createWithConfig(config);
    boxes.set(view, box);
    applyStyle(box, view.props);
    applyNativeView(box, view, isInCard);
    // Yoga allows a measure function only on a node without children, so what lies inside a text
    // gets no box.
    if (isText(view) || isField(view)) box.setMeasureFunc(measureText(view));
    else if (!isLeaf(view)) {
      for (const child of getShown(view)) {
        child.parent = view;
        // A layer covers the phone wherever it stands in the tree, so it is kept for the root
        // instead of going into this box.
        if (isLayer(child)) layers.push(child);
        else box.insertChild(build(child, isInCard || isCard(view), boxes, layers), box.getChildCount());
      }
    }
    return box;
  }

  /** A sheet would wait below the screen for good, without a height: no motion runs here. */
  function raiseSheet({ props }: View, box: Yoga.Node) {
    const [motion] = Array.isArray(props.transform) ? (props.transform as Props[]) : [];
    // Only a first step that moves the view down or up marks a sheet, and one that has a height
    // needs no help.
    if (!motion?.translateY || box.getComputedHeight() > 0) return;
    const depth = getDepth(box);
    // Changes the view's own props, which `readPlaces` reads afterwards. On a phone 844 high, a
    // sheet 300 deep is moved to 544.
    Object.assign(props, { opacity: 1, transform: [{ translateY: height - depth }] });
    // Goes down through the first children as long as they have no height either, since a box
    // inside would stay flat otherwise. The heights read here are those of the first calculation.
    for (let part = box; part.getComputedHeight() === 0; part = part.getChild(0)) {
      part.setHeight(depth);
      if (part.getChildCount() === 0) break;
    }
  }

  function readPlaces(view: View, boxes: Map<View, Yoga.Node>, outer: Place) {
    const box = boxes.get(view);
    // A view that wasn't built is left alone, with all that is in it.
    if (!box) return;
    const { left, top, width, height } = box.getComputedLayout();
    const inside = shrink({ left: 0, top: 0, width, height }, (edge) => box.getComputedBorder(edge));
    const { scale, x, y } = readTransform(view.props, width, height);
    // Yoga's `left` and `top` count from the parent, while `x` and `y` count from the root and
    // include each scale on the way. At a scale of 0.5 around it, a `left` of 20 adds 10.
    view.place = {
      ...{ left, top, width, height },
      x: outer.x + (left + x) * outer.scale,
      y: outer.y + (top + y) * outer.scale,
      scale: outer.scale * scale,
      inside,
      content: shrink(inside, (edge) => box.getComputedPadding(edge)),
    };
    // A layer's box hangs on the root, so the place of its parent in the tree must not be added.
    for (const child of view.children) readPlaces(child, boxes, isLayer(child) ? NOWHERE : view.place);
  }

  return (children: View[]): View => {
    const root: View = { tag: 0, name: 'Root', props: { width, height }, handle: undefined, children };
    const boxes = new Map<View, Yoga.Node>();
    // Grows while the loop below goes through it, so that layers found inside layers are built
    // too.
    const layers: View[] = [];
    const box = build(root, false, boxes, layers);
    // One can open another.
    for (const layer of layers) box.insertChild(build(layer, false, boxes, layers), box.getChildCount());
    // Gives the heights that `raiseSheet` looks at. The second calculation takes in those that it
    // sets.
    box.calculateLayout(width, height, Yoga.Direction.LTR);
    for (const [view, inner] of boxes) raiseSheet(view, inner);
    box.calculateLayout(width, height, Yoga.Direction.LTR);
    readPlaces(root, boxes, NOWHERE);
    // The nodes lie in WebAssembly memory, which isn't garbage collected. Nothing may read a box
    // after this.
    box.freeRecursive();
    return root;
  };
}
