export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Where a view lies. As a box, that is within its parent, before both are transformed. */
export interface Place extends Box {
  /** On the screen, as long as nothing is scrolled. There, the view is larger by `scale`. */
  x: number;
  y: number;
  scale: number;
  /** Within the view, what its border leaves. */
  inside: Box;
  /** What the padding leaves of that. A text stands there. */
  content: Box;
}

const EMPTY: Box = { left: 0, top: 0, width: 0, height: 0 };
export const NOWHERE: Place = { ...EMPTY, x: 0, y: 0, scale: 1, inside: EMPTY, content: EMPTY };

// What is mirrored has a negative scale, as lists that begin at the bottom do.
export const getLeft = ({ x, width, scale }: Place) => Math.min(x, x + width * scale);
export const getRight = ({ x, width, scale }: Place) => Math.max(x, x + width * scale);
export const getTop = ({ y, height, scale }: Place) => Math.min(y, y + height * scale);
export const getBottom = ({ y, height, scale }: Place) => Math.max(y, y + height * scale);

/** How far each view is scrolled, by its tag. */
export type Scrolls = ReadonlyMap<number, { x: number; y: number }>;

export interface Props {
  [name: string]: unknown;
  accessibilityLabel?: string;
  text?: string;
  /** Of a field. */
  defaultValue?: string;
  placeholder?: string;
  multiline?: boolean;
  /** Of a top bar. */
  title?: string;
}

/** A native view that the app has asked for. */
export interface View {
  tag: number;
  name: string;
  props: Props;
  /** What the app's side knows the view by. */
  handle: unknown;
  children: View[];
  parent?: View;
  place?: Place;
}

export type ViewTree = ReturnType<typeof createViewTree>;

/** Takes the views from React, which makes a new tree for each change out of copies of the last one's views. */
export function createViewTree() {
  const tree = {
    hasChanged: false,
    children: [] as View[],
    /** The last copy of each view. */
    views: new Map<number, View>(),
  };

  function add(view: View) {
    tree.views.set(view.tag, view);
    return view;
  }

  const copy = ({ tag, name, handle, ...view }: View, props?: Props | null, children = view.children.slice()) =>
    add({ tag, name, handle, children, props: { ...view.props, ...props } });

  /** What React's renderer calls. */
  const commands = {
    createNode: (tag: number, name: string, _root: number, props: Props | null, handle: unknown) =>
      add({ tag, name, props: props ?? {}, handle, children: [] }),
    cloneNode: (view: View) => copy(view),
    cloneNodeWithNewProps: (view: View, props: Props) => copy(view, props),
    cloneNodeWithNewChildren: (view: View, children: View[] = []) => copy(view, null, children),
    cloneNodeWithNewChildrenAndProps: (view: View, ...rest: [Props] | [View[], Props]) =>
      rest.length === 1 ? copy(view, rest[0], []) : copy(view, rest[1], rest[0]),
    createChildSet: (): View[] => [],
    appendChild(view: View, child: View) {
      view.children.push(child);
      return view;
    },
    appendChildToSet: (set: View[], child: View) => void set.push(child),
    completeRoot(_root: number, children: View[]) {
      tree.children = children;
      tree.hasChanged = true;
    },
    findShadowNodeByTag_DEPRECATED: (tag: number) => tree.views.get(tag),
  };
  return Object.assign(tree, { commands });
}

/** A menu or a dialog. Wherever the app has put it, it lies over the whole phone. */
export const isLayer = ({ name }: View) => name.endsWith('ModalHostView');
export const isScreen = ({ name }: View) => /^RNS(Modal)?Screen$/.test(name);
export const isText = ({ name }: View) => name === 'RCTText';
export const isField = ({ name }: View) => name.includes('TextInput');
export const isDrawing = ({ name }: View) => name.startsWith('RNSVGSvgView');
/** What lies in these isn't made of boxes. */
export const isLeaf = (view: View) => isText(view) || isField(view) || isDrawing(view);
export const isButton = ({ props }: View) => Boolean(props.onClick) && props.accessible !== false;
export const isScrollView = ({ name }: View) => name.endsWith('ScrollView');
export const isClipping = (view: View) => isScrollView(view) || view.props.overflow === 'hidden' || isScreen(view);
export const isHeader = ({ name }: View) => name === 'RNSScreenStackHeaderConfig';

/** The screens of a tab that was left have an `activityState` of 0, and the accessory belongs to the keyboard. */
const isHidden = ({ name, props }: View) =>
  props.display === 'none' || props.activityState === 0 || name === 'RCTInputAccessoryView';
const isCovering = (view: View) => isScreen(view) && (view.props.stackPresentation ?? 'push') === 'push';

/** What is in a view, without what is hidden or lies beneath a whole screen. Only that is laid out. */
export function getShown({ children }: View): View[] {
  const shown = children.filter((view) => !isHidden(view));
  return shown.slice(Math.max(0, shown.findLastIndex(isCovering)));
}

/** These come in the order in which they are drawn, but for layers. */
export function listShown(view: View, list: View[] = []): View[] {
  list.push(view);
  for (const child of getShown(view)) listShown(child, list);
  return list;
}

const isPushed = (view: View) =>
  isScreen(view) && Boolean(view.parent?.name.endsWith('ScreenStack')) && view.parent?.children[0] !== view;

/** The menu, sheet or screen that lies over all else. */
export function findFront(root: View): View {
  const shown = listShown(root);
  return shown.findLast(isLayer) ?? shown.findLast(isPushed) ?? root;
}

/** What a person reads in a view. */
export const getText = ({ name, props, children }: View): string =>
  props.text ?? children.map(getText).join(name.endsWith('Text') ? '' : ' ');
