import { joinLines, type Words } from './joinLines.ts';

const HEIGHT = 30;
const PITCH = 1.3 * HEIGHT;
const WIDTH = 1300;

/** Lines with a word on the left and a price on the right, whose print was measured as if it ran down by `slope`. */
const draw = (lines: [word: string, price: string][], slope: number): Words[] =>
  lines.flatMap(([word, price], line) =>
    [word, price].map((text, side) => {
      const width = 0.5 * HEIGHT * text.length;
      const x = side === 0 ? width / 2 : WIDTH - width / 2;
      return { text, x, y: line * PITCH, width, height: HEIGHT, slope };
    }),
  );

test.each([0, 0.015, -0.015])('a short word keeps its price far away, where lines seem to run down by %d', (slope) => {
  const lines: [string, string][] = [
    ['Grilled cheese sandwich with tomato soup', '14.50'],
    ['Tea', '3.25'],
    ['Garden salad with blue cheese dressing', '9.75'],
    ['Pie', '6.00'],
  ];
  expect(joinLines(draw(lines, slope)).split('\n')).toEqual(lines.map((line) => line.join('  ')));
});
