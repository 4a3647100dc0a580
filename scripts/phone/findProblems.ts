import { sum } from 'es-toolkit';
import type { Look } from './phones.ts';
import { setText } from './texts.ts';
import {
  getBottom,
  getLeft,
  getRight,
  getShown,
  getText,
  getTop,
  isButton,
  isClipping,
  isField,
  isLayer,
  isLeaf,
  isScrollView,
  isText,
  NOWHERE,
  type Place,
  type View,
} from './views.ts';

/** A bar's edge is no sharp line. */
const TOLERANCE = 4;
/** Of its height or width, so much may lie under a neighbour's touch area. */
const SHARE_FOR_NEIGHBOURS = 0.2;
/** Of a name that ends in dots, so many letters still have to be seen. */
const MIN_LETTERS = 8;
/** A box that is less high is closed, as the answers of a list of questions are. */
const MIN_BOX_HEIGHT = 20;
/** Half an amount is a wrong one. */
const AMOUNT = /^[-+]?\W?\d[\d.,]*\S?$/;

/** What can be pressed, and how far beyond its box. */
interface Target {
  view: View;
  place: Place;
  /** What they are scrolled and cut off with. */
  frame: View;
}

/** What lies around a view. */
interface Surroundings {
  frame: View;
  /** The box that a person sees around it: one that is painted, or that cuts off what leaves it. */
  box: Place;
  /** How far scrolling can bring it up, and to the left. */
  canRise: number;
  canSlide: boolean;
  isInButton: boolean;
}

const nameOf = (view: View) => `"${(view.props.accessibilityLabel ?? getText(view)).trim().slice(0, 50)}"`;
const isPainted = ({ props }: View) => props.backgroundColor != null || Number(props.borderWidth) > 0;

/** How far two boxes lie over each other, in the direction in which that is less. */
function getOverlap(a: Place, b: Place, slop: Partial<Record<'left' | 'top' | 'right' | 'bottom', number>> = {}) {
  const { left = 0, top = 0, right = 0, bottom = 0 } = slop;
  const sideways = Math.min(getRight(a), getRight(b) + right) - Math.max(getLeft(a), getLeft(b) - left);
  return Math.min(sideways, Math.min(getBottom(a), getBottom(b) + bottom) - Math.max(getTop(a), getTop(b) - top));
}

/** What nobody can read or press on this phone, in sentences. */
export function findProblems(
  root: View,
  { width, height, top, bottom, textScale = 1 }: Look,
  /** What the household calls its things. Such a text may end in dots, the app's own words may not. */
  names: ReadonlySet<string>,
): string[] {
  const problems = new Set<string>();
  const targets: Target[] = [];
  const box = root.place ?? NOWHERE;
  const outermost: Surroundings = { frame: root, box, canRise: 0, canSlide: false, isInButton: false };

  /** Whether no scrolling brings the view clear of the bars. */
  function checkBars(view: View, place: Place, { canRise }: Surroundings) {
    const lowest = getBottom(place) - canRise;
    if (getTop(place) < top - TOLERANCE) problems.add(`${nameOf(view)} is under the status bar`);
    if (lowest > height - bottom + TOLERANCE) {
      const isOut = lowest > height + TOLERANCE;
      problems.add(`${nameOf(view)} is ${isOut ? 'below the screen' : "under the phone's bar at the bottom"}`);
    }
  }

  const isName = (text: string) =>
    [...names].some((name) => name.length > 2 && name.length * 2 >= text.length && text.includes(name));
  const isMadeOfNames = (text: string) => text.split(', ').some(isName);

  /** Whether the page ends within the text, and no scrolling brings the rest. */
  function checkPage(view: View, place: Place, { frame, canRise }: Surroundings) {
    const page = frame.place ?? NOWHERE;
    if (canRise > 0 || page.height < MIN_BOX_HEIGHT) return;
    const excess = Math.round(Math.max(getTop(page) - getTop(place), getBottom(place) - getBottom(page)));
    if (excess > TOLERANCE) problems.add(`${nameOf(view)} is cut off by its page, by ${excess}`);
  }

  function checkText(view: View, place: Place, { box, canSlide }: Surroundings) {
    const text = setText(view, place.content.width, textScale);
    const excess = Math.round(Math.max(getRight(place) - getRight(box), getLeft(box) - getLeft(place)));
    if (excess > 1 && !canSlide) problems.add(`${nameOf(view)} leaves its box by ${excess}`);
    if (text.height > place.content.height + 2)
      problems.add(`${nameOf(view)} needs a height of ${Math.round(text.height)}`);
    if (!text.isCut) return;
    const letters =
      (getText(view).length * place.content.width * text.lines.length) / sum(text.lines.map((line) => line.width));
    // Fonts differ by as much as a letter.
    const isOwnCut = letters < getText(view).length - 1 && !isMadeOfNames(getText(view).trim());
    if (letters < MIN_LETTERS || AMOUNT.test(getText(view)) || isOwnCut) {
      problems.add(`${nameOf(view)} is cut after ${Math.floor(letters)} letters`);
    }
  }

  /** Where touch areas overlap, the view that was drawn last gets the press. */
  function checkNeighbours(target: Target) {
    const slop = target.view.props.hitSlop as Parameters<typeof getOverlap>[2];
    for (const { view, place, frame } of slop ? targets : []) {
      if (frame !== target.frame || getOverlap(place, target.place) > 0) continue;
      const taken = Math.round(getOverlap(place, target.place, slop));
      if (taken <= Math.min(place.width, place.height) * SHARE_FOR_NEIGHBOURS) continue;
      problems.add(`${nameOf(target.view)} takes the presses on the last ${taken} of ${nameOf(view)}`);
    }
    targets.push(target);
  }

  function visit(view: View, around: Surroundings) {
    const { place, props, children } = view;
    if (!place || props.opacity === 0) return;
    const isOnScreen = place.width > 1 && place.height > 1 && getLeft(place) < width && getRight(place) > 0;
    const canPress = isButton(view);
    const isRead = isText(view) && getText(view).trim() !== '';
    if (isOnScreen && place.height < height / 2 && (canPress || isField(view) || (isRead && !around.isInButton))) {
      checkBars(view, place, around);
    }
    if (isOnScreen && isRead) {
      checkText(view, place, around);
      checkPage(view, place, around);
    }
    if (isOnScreen && canPress && !isField(view)) checkNeighbours({ view, place, frame: around.frame });
    if (isLeaf(view)) return;

    const content = isScrollView(view) ? children.at(-1)?.place : undefined;
    // An iPhone adds the room by itself where the app asks it to.
    const endInset = content && props.contentInsetAdjustmentBehavior === 'always' ? bottom : 0;
    const inside = {
      frame: isClipping(view) ? view : around.frame,
      box: isPainted(view) || isClipping(view) ? place : around.box,
      canRise: around.canRise + Math.max(0, (content?.height ?? 0) + endInset - place.height),
      canSlide: around.canSlide || (content?.width ?? 0) > place.width + 1,
      isInButton: around.isInButton || canPress,
    };
    // Of a stack, people see the last screen.
    for (const child of view.name.endsWith('ScreenStack') ? getShown(view).slice(-1) : getShown(view)) {
      visit(child, isLayer(child) ? { ...outermost, frame: child } : inside);
    }
  }

  visit(root, outermost);
  return [...problems];
}
