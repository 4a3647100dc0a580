/*
 * Checks the line breaks of setText and the sentences of findProblems on small trees of views
 * built by hand. The mocked font makes each letter half as wide as the font size, so at the size
 * of 20 that the text helper uses, a letter takes 10 points and expected widths can be counted.
 * The helpers give each view its place on the screen, and the last table puts one such view into a
 * root as large as the phone.
 */
import { findProblems } from './findProblems.ts';
import { setText } from './texts.ts';
import { NOWHERE, type Place, type Props, type View } from './views.ts';

jest.mock('../lib/run.ts', () => ({ ROOT: '.' }));
/** A font whose letters are all half as wide as they are high. */
jest.mock('harfbuzzjs', () => ({
  Blob: jest.fn(),
  Face: class {
    upem = 2;
  },
  Font: class {
    face = { upem: 2 };
  },
  Buffer: class {
    text = '';
    addText(text: string) {
      this.text = text;
    }
    guessSegmentProperties() {}
    /**
     * One advance of 1 for each character, out of an upem of 2, makes half the font size.
     */
    getGlyphPositions() {
      return Array.from(this.text, () => ({ xAdvance: 1 }));
    }
  },
  shape: jest.fn(),
}));

/**
 * The bars leave the heights from 24 to 592 free. With the tolerance of 4, a problem begins above
 * 20 or below 596.
 */
const PHONE = { os: 'android', width: 360, height: 640, top: 24, bottom: 48 } as const;
const NAMES = new Set(['A rather long name']);
/**
 * x and y count from the corner of the screen, also for children, and not from the parent.
 */
type Box = [x: number, y: number, width: number, height: number];

/**
 * Without border or padding, the inside and the content are the whole box.
 */
function view(name: string, [x, y, width, height]: Box, props: Props = {}, children: View[] = []): View {
  const box = { left: 0, top: 0, width, height };
  const place: Place = { ...NOWHERE, ...box, x, y, inside: box, content: box };
  return { tag: 0, name, handle: undefined, props, children, place };
}
const text = (words: string, box: Box, props: Props = {}) =>
  view('RCTText', box, { fontSize: 20, lineHeight: 20, ...props }, [view('RCTRawText', box, { text: words })]);
const mirror = (shown: View) => ({ ...shown, place: { ...(shown.place ?? NOWHERE), scale: -1 } });
const button = (accessibilityLabel: string, box: Box, slop = 0) =>
  view('RCTView', box, {
    accessibilityLabel,
    onClick: true,
    hitSlop: { left: slop, top: slop, right: slop, bottom: slop },
  });
/**
 * The scroll view fills the screen, so its content can rise by height minus 640.
 */
const page = (height: number, ...children: View[]) =>
  view('RCTScrollView', [0, 0, 360, 640], {}, [view('RCTView', [0, 0, 360, height], {}, children)]);

// Letters are 10 wide: "a well-known" would need 120 of the 110, so the break comes after the
// hyphen. With a letterSpacing of 5 they take 15, and "ten points" fills the 150 exactly, as the
// space at the end doesn't count.
test.each([
  ['one line', 100, {}, ['one line']],
  ['two lines', 80, {}, ['two ', 'lines']],
  ['a well-known word', 110, {}, ['a well-', 'known word']],
  ['first\nsecond', 200, {}, ['first\n', 'second']],
  ['two lines', 80, { numberOfLines: 1 }, ['two lines']],
  ['ten points wide', 150, { letterSpacing: 5 }, ['ten points ', 'wide']],
])('"%s" in a width of %d with %j is set as %j', (words, width, props, lines) => {
  const set = setText(text(words, [0, 0, width, 20], props), width, 1);
  expect(set.lines.map(({ parts }) => parts.map((part) => part.text).join(''))).toEqual(lines);
});

// A page of 700 rises by 60, which brings the end of Save from 688 to 628, still beyond 596; one
// of 760 brings it to 568. Of the 120 that "Transactions" needs, 60 are there, hence 6 of 12
// letters. Label and name both show 11 letters, but only the name is in NAMES. Delete reaches from
// 44 back to 30 and so takes 10 of Edit, more than the 8 that a fifth of 40 allows.
test.each<[string, View, string[]]>([
  ['a button under the clock', button('Back', [0, 0, 44, 22]), ['"Back" is under the status bar']],
  [
    'a button under the three buttons',
    button('Save', [0, 580, 360, 48]),
    [`"Save" is under the phone's bar at the bottom`],
  ],
  [
    'one at the end of a page',
    page(700, button('Save', [0, 640, 360, 48])),
    [`"Save" is under the phone's bar at the bottom`],
  ],
  ['one that scrolls clear of them', page(760, button('Save', [0, 640, 360, 48])), []],
  [
    'a word that is wider than its box',
    text('Transactions', [0, 100, 60, 20]),
    ['"Transactions" is cut after 6 letters'],
  ],
  ['half an amount', text('$1,234,567.89', [0, 100, 110, 20]), ['"$1,234,567.89" is cut after 11 letters']],
  [
    'a long label of the app that ends in dots',
    text('A rather long label', [0, 100, 110, 20], { numberOfLines: 1 }),
    ['"A rather long label" is cut after 11 letters'],
  ],
  [
    'a title above a page that is too high',
    view('RCTView', [0, 100, 300, 400], { overflow: 'hidden' }, [text('Title', [0, 60, 100, 20])]),
    ['"Title" is cut off by its page, by 40'],
  ],
  ['a long name that ends in dots', text('A rather long name', [0, 100, 110, 20], { numberOfLines: 1 }), []],
  ['more lines than there is room for', text('two lines', [0, 100, 80, 20]), ['"two lines" needs a height of 40']],
  [
    'a text that stands out of its card',
    view('RCTView', [0, 100, 100, 50], { backgroundColor: 1 }, [text('Outside', [50, 100, 70, 20])]),
    ['"Outside" leaves its box by 20'],
  ],
  [
    'a list that begins at the bottom, and so is mirrored twice',
    mirror(view('RCTScrollView', [360, 640, 360, 640], {}, [text('Message', [0, 100, 70, 20])])),
    [],
  ],
  [
    'a touch area that lies on a neighbour',
    page(640, button('Edit', [0, 100, 40, 40]), button('Delete', [44, 100, 40, 40], 14)),
    ['"Delete" takes the presses on the last 10 of "Edit"'],
  ],
  [
    'touch areas that meet between the two',
    page(640, button('Edit', [0, 100, 40, 40], 8), button('Delete', [48, 100, 40, 40], 8)),
    [],
  ],
])('%s', (_, shown, problems) => {
  // The whole list is compared, so an additional sentence fails the test as a missing one does.
  expect(findProblems(view('Root', [0, 0, 360, 640], {}, [shown]), PHONE, NAMES)).toEqual(problems);
});
