import type { Look } from './phones.ts';
import {
  findFront,
  getBottom,
  getLeft,
  getRight,
  getShown,
  getText,
  getTop,
  isButton,
  isClipping,
  isHeader,
  isLayer,
  isLeaf,
  isScreen,
  isText,
  listShown,
  type Scrolls,
  type View,
} from './views.ts';

interface Edges {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** What lies around a view: the part of the phone that it can be seen in, and how far it is scrolled there. */
interface Surroundings {
  frame: Edges;
  x: number;
  y: number;
  isInPage: boolean;
}

/** A page that never ends loading has one, and one whose record is gone has two. A menu may have a single entry. */
const MIN_THINGS = { page: 3, menu: 1 };
const NATIVE = /Image|Picker/;

const isThing = (view: View) =>
  isText(view) ? getText(view).trim() !== '' : isLeaf(view) || isButton(view) || NATIVE.test(view.name);
const isOpaque = ({ props }: View) => Number(props.backgroundColor) >>> 24 === 255;
const isEmpty = ({ left, top, right, bottom }: Edges) => right - left < 1 || bottom - top < 1;
const isWithin = (inner: Edges, outer: Edges) =>
  inner.left >= outer.left && inner.top >= outer.top && inner.right <= outer.right && inner.bottom <= outer.bottom;

/** Whether next to nothing can be seen of what lies in front, below its title. */
export function isBlank(root: View, { width, height, top, bottom }: Look, scrolls: Scrolls): boolean {
  const front = findFront(root);
  const isMenu = isLayer(front);
  const page = (!isMenu && listShown(front).findLast(isScreen)) || front;
  // A large picture is enough, and so is what can't be looked into here.
  const isFull = ({ name, place }: View) =>
    /WebView|Camera/.test(name) || (NATIVE.test(name) && Number(place?.height) > height / 3);
  if (listShown(page).some(isFull)) return false;
  let things: Edges[] = [];

  function visit(view: View, { frame, x, y, ...around }: Surroundings) {
    const { tag, place, props } = view;
    if (!place || props.opacity === 0 || isHeader(view)) return;
    const isInPage = around.isInPage || view === page;
    const seen = {
      left: Math.max(frame.left, getLeft(place) - x),
      top: Math.max(frame.top, getTop(place) - y),
      right: Math.min(frame.right, getRight(place) - x),
      bottom: Math.min(frame.bottom, getBottom(place) - y),
    };
    if (isOpaque(view)) things = things.filter((thing) => !isWithin(thing, seen));
    if (isInPage && isThing(view) && !isEmpty(seen)) things.push(seen);
    if (isLeaf(view)) return;

    const scroll = scrolls.get(tag) ?? { x: 0, y: 0 };
    const inside = { frame: isClipping(view) ? seen : frame, x: x + scroll.x, y: y + scroll.y, isInPage };
    for (const child of getShown(view)) visit(child, inside);
  }

  const frame = { left: 0, top, right: width, bottom: height - bottom };
  visit(isMenu ? front : root, { frame, x: 0, y: 0, isInPage: false });
  return things.length < (isMenu ? MIN_THINGS.menu : MIN_THINGS.page);
}
