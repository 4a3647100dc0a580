/*
 * Builds small trees of views by hand and checks whether `isBlank` calls them blank. No layout
 * runs here: each view gets its `y` and height from its helper, on top of the fields of `NOWHERE`,
 * and is as wide as the phone. The table covers what is shown without scrolling, and the last test
 * moves one list by its tag.
 */
import { isBlank } from './isBlank.ts';
import { NOWHERE, type Props, type View } from './views.ts';

const PHONE = { os: 'android', width: 360, height: 640, top: 24, bottom: 48 } as const;

/**
 * Counts on across all the trees, so that an entry in the map of scrolls can match only one view.
 */
let lastTag = 0;
function view(name: string, y: number, height: number, children: View[] = [], props: Props = {}): View {
  lastTag += 1;
  const place = { ...NOWHERE, y, width: 360, height };
  const made: View = { tag: lastTag, name, handle: undefined, props, children, place };
  // Children are made before the view around them, so their `parent` can only be set here.
  for (const child of children) child.parent = made;
  return made;
}
const text = (words: string, y: number) => view('RCTText', y, 20, [], { text: words });
const texts = (y: number) => ['One', 'Two', 'Three'].map((words, index) => text(words, y + 20 * index));
const box = (height: number, children: View[], props?: Props) => view('RCTView', 0, height, children, props);
const screen = (...children: View[]) => view('RNSScreen', 0, 640, children);
const stack = (...screens: View[]) => view('RNSScreenStack', 0, 640, screens);
const WHITE = 0xffffffff;

// The visible part runs from 24 to 592, which is 640 less the 48 at the bottom. Three texts from
// 100 to 160 make a full page, while the two choices reach three things only because each box
// counts besides its text.
test.each<[string, boolean, View]>([
  ['a page with texts', false, screen(...texts(100))],
  [
    'a page with a choice of two',
    false,
    screen(
      ...texts(100)
        .slice(1)
        .map((choice) => view('RCTView', 100, 40, [choice], { onClick: true })),
    ),
  ],
  ['a page that only has its title', true, screen(view('RNSScreenStackHeaderConfig', 24, 56, texts(30)))],
  ['a page that waits for good', true, screen(view('RNSVGSvgView', 300, 20))],
  ['texts below the end of the phone', true, screen(...texts(640))],
  ['texts in a box without a height', true, screen(box(0, texts(100), { overflow: 'hidden' }))],
  ['texts that have faded away', true, screen(box(640, texts(100), { opacity: 0 }))],
  ['texts under a box that is painted', true, screen(...texts(100), box(640, [], { backgroundColor: WHITE }))],
  ['texts on a box that is painted', false, screen(box(640, texts(100), { backgroundColor: WHITE }))],
  ['an empty screen over a full one', true, stack(screen(...texts(100)), screen())],
  [
    'a page beside a tab that was left',
    false,
    stack(screen(...texts(100)), view('RNSScreen', 0, 640, [], { activityState: 0 })),
  ],
  ['an empty menu over a full page', true, screen(...texts(100), view('RCTModalHostView', 0, 640))],
  ['a menu with one entry', false, screen(view('RCTModalHostView', 0, 640, [text('Delete', 100)]))],
])('%s: blank is %s', (_, expected, shown) => {
  expect(isBlank(view('Root', 0, 640, [shown]), PHONE, new Map())).toBe(expected);
});

test('a list that is blank where it was scrolled to is blank', () => {
  const list = view('RCTScrollView', 0, 640, [box(5000, texts(100))]);
  const isBlankAt = (y: number) =>
    isBlank(view('Root', 0, 640, [screen(list)]), PHONE, new Map([[list.tag, { x: 0, y }]]));
  // Scrolled by 2000, texts at 100 to 160 move to -1900 and above, out of the frame.
  expect([isBlankAt(0), isBlankAt(2000)]).toEqual([false, true]);
});
