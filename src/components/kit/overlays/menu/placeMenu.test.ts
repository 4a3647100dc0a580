/*
 * Checks where a menu lands in a 390 by 840 window with bars of 24 and 34.
 */
import { placeMenu } from './placeMenu';

// In the first case right alignment wants 350 + 40 - 256 = 134, but the edge margin allows at most
// 390 - 256 - 12 = 122.
test.each([
  ['under a button at the top right', { x: 350, y: 50, width: 40, height: 40 }, { left: 122, top: 94, maxHeight: 700 }],
  ['over a row at the bottom', { x: 0, y: 740, width: 390, height: 60 }, { left: 12, bottom: 104, maxHeight: 700 }],
  [
    'on screen for a block taller than the window',
    { x: 16, y: -200, width: 300, height: 2000 },
    { left: 16, top: 560 },
  ],
])('%s', (_, anchor, place) => {
  expect(placeMenu(anchor, { width: 390, height: 840 }, { top: 24, bottom: 34 })).toMatchObject(place);
});
