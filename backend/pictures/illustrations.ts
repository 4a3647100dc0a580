/*
 * Builds SVG pictures as strings, on request and without stored state. Small helpers join shapes
 * from `scenes.ts` into parts such as tiles, jars and flags, and `DRAWINGS` joins those parts into
 * whole scenes. `readIllustration` takes the scene and theme from a file name, picks the colours,
 * and wraps the scene in an `svg` element. Colours travel down as a `Tones` argument, so one scene
 * serves both themes. Order in a string is paint order: what comes later covers what came before.
 */
import type { GoalDrawing } from '../../common/rules/goalDrawings.ts';
import { box, dot, line, shape } from './scenes.ts';

/**
 * Many scenes use fixed coordinates made for this canvas. A new width would shift only what is
 * placed from `MIDDLE`, and the rest would stay where it is.
 */
const WIDTH = 724;
const HEIGHT = 448;
const MIDDLE = WIDTH / 2;
/** Where everything stands. */
const FLOOR = 392;

/**
 * Kept outside the tones, so signs and card details stay white in the dark theme too.
 */
const WHITE = '#ffffff';

/** After the app's colours in `src/theme/colorSource.ts`. */
const LIGHT = {
  halo: '#f9e0cd',
  paper: WHITE,
  edge: '#ddd8d0',
  faint: '#eae6e0',
  text: '#bfb8ad',
  ink: '#655f56',
  copper: '#d9733a',
  copperDeep: '#b9531a',
  green: '#35996b',
  greenDeep: '#24694a',
  greenPale: '#7cc3a0',
  blue: '#3f86d4',
  blueDeep: '#2a5f9c',
  bluePale: '#b3cfee',
  gold: '#e5ac35',
  goldPale: '#f6d689',
};

type Tones = typeof LIGHT;

/**
 * The spread must come first, or it would undo the dark values. Colours not named here, such as
 * `blue` and `gold`, are the same in both themes.
 */
const DARK: Tones = {
  ...LIGHT,
  halo: '#45311f',
  paper: '#3b3a37',
  edge: '#62605b',
  faint: '#4f4d49',
  text: '#8f8c84',
  ink: '#b5b3ad',
  bluePale: '#3a567a',
};

/** The goals that the drawings tell of. Each keeps its colour and its sign. */
const GOALS = [
  {
    color: 'blue',
    share: 0.7,
    // A suitcase
    sign: box(2, 8, 20, 13, WHITE, 2.5) + line('M8.5 8V4.5H15.5V8', WHITE, 2.2),
  },
  {
    color: 'green',
    share: 0.9,
    // An umbrella
    sign: shape('M1.5 13A10.5 10.5 0 0 1 22.5 13Z', WHITE) + line('M12 12V18.5A2.6 2.6 0 0 1 6.8 18.5', WHITE, 2.2),
  },
  {
    color: 'copper',
    share: 0.45,
    // A house
    sign: shape('M12 2.5L22.5 12H19V21H14.5V15H9.5V21H5V12H1.5Z', WHITE),
  },
] as const;
type Goal = (typeof GOALS)[number];
/**
 * Taken by position, so reordering `GOALS` changes which goals `hero` and `spending` show.
 */
const [TRIP, , HOME] = GOALS;

const place = (transform: string, drawing: string) => `<g transform="${transform}">${drawing}</g>`;

/**
 * The halo's lowest point is 214 + 178 = 392, which is `FLOOR`, so it rests on the ground line.
 * Moving one means moving the other.
 */
const stage = ({ halo, text }: Tones) => dot(MIDDLE, 214, 178, halo) + box(82, FLOOR, 560, 6, text, 3);

/**
 * There is no stroke: a smaller paper box over the edge box leaves a 3 unit border. The inner
 * radius is 3 less as well, which keeps the corners even.
 */
const sheet = (x: number, y: number, width: number, height: number, { paper, edge }: Tones) =>
  box(x, y, width, height, edge, 20) + box(x + 3, y + 3, width - 6, height - 6, paper, 17);

/**
 * Signs are drawn on a 24 by 24 grid. They are scaled to 56% of the tile with 22% free on each
 * side, so a tile of 50 puts its sign 11 in and 28 wide.
 */
const tile = (x: number, y: number, size: number, { color, sign }: Goal, tones: Tones) =>
  box(x, y, size, size, tones[color], size * 0.24) +
  place(`translate(${x + size * 0.22} ${y + size * 0.22}) scale(${(size * 0.56) / 24})`, sign);

/** A goal's name and how far it is. */
const progress = (x: number, y: number, width: number, { color, share }: Goal, tones: Tones) =>
  box(x, y, width * 0.65, 11, tones.text, 5.5) +
  box(x, y + 26, width, 11, tones.faint, 5.5) +
  box(x, y + 26, width * share, 11, tones[color], 5.5);

const goalCard = (x: number, y: number, goal: Goal, tones: Tones) =>
  sheet(x, y, 196, 84, tones) + tile(x + 16, y + 16, 52, goal, tones) + progress(x + 82, y + 23, 96, goal, tones);

/**
 * The sign is moved to the seal's centre, so it must be drawn around 0, 0 and not on the grid that
 * tiles use.
 */
const seal = (x: number, y: number, color: string, sign: string, { paper }: Tones) =>
  dot(x, y, 62, paper) + dot(x, y, 54, color) + place(`translate(${x} ${y})`, sign);

/** Coins that lie flat on each other, though never quite. */
const coins = (x: number, base: number, count: number, width: number, { gold, goldPale }: Tones) =>
  Array.from({ length: count }, (_, index) => {
    // A shift that repeats every five coins keeps the pile uneven but the same on each request.
    const left = x - width / 2 + ([0, 3, -2, 2, -3][index % 5] ?? 0);
    // Coins are 17 high in steps of 19, which leaves gaps of 2. With a base of 378, five coins
    // reach up to 378 - 95 = 283.
    const top = base - 19 * (index + 1);
    return box(left, top, width, 17, gold, 8) + box(left + 10, top + 4, width - 20, 3, goldPale, 1.5);
  }).join('');

/**
 * `x` is the centre, and the jar stands on `FLOOR`. The paper fills it, so coins and tiles must be
 * drawn after it to be seen.
 */
function jar(x: number, width: number, height: number, lid: string, { paper, edge }: Tones) {
  const [left, top] = [x - width / 2, FLOOR - height];
  return (
    box(left, top, width, height, edge, 38) +
    box(left + 5, top + 5, width - 10, height - 10, paper, 33) +
    box(left + 12, top - 16, width - 24, 30, lid, 10)
  );
}

/**
 * `x` and `base` give the foot of the pole. In `onTrack` the last pile has nine coins and ends at
 * 390 - 171 = 219, which is the `FLOOR - 173` passed there.
 */
const flag = (x: number, base: number, height: number, { ink, copper, copperDeep }: Tones) =>
  place(
    `translate(${x} ${base - height})`,
    shape('M0 0H80L63 26L80 52H0Z', copper) + box(0, 0, 14, 52, copperDeep) + line(`M0 -4V${height - 4}`, ink, 8),
  );

/**
 * Drawn around its own centre, so `turn` tilts it in place and `x`, `y` is its middle.
 */
const bankCard = (x: number, y: number, turn: number, color: string, stripe: string, { goldPale }: Tones) =>
  place(
    `translate(${x} ${y}) rotate(${turn})`,
    box(-108, -68, 216, 136, color, 16) +
      box(-108, -44, 216, 26, stripe) +
      box(-88, 0, 38, 28, goldPale, 6) +
      box(-88, 42, 74, 9, WHITE, 4.5),
  );

/**
 * Slots are 65 apart whatever the heights, so two calls line up. In `debtFree` the blue bars cover
 * the pale ones, and the second month shows 206 - 189 = 17 of pale above the blue.
 */
const months = (heights: number[], color: string) =>
  heights.map((height, index) => box(110 + index * 65, FLOOR - height, 49, height, color, 8)).join('');

/**
 * The `Record` type makes a missing `GoalDrawing` a compile error.
 */
const DRAWINGS: Record<GoalDrawing, (tones: Tones) => string> = {
  /** Savings grow, and with them the goals. */
  hero: (tones) =>
    goalCard(66, 146, TRIP, tones) +
    goalCard(462, 222, HOME, tones) +
    line('M362 180V118', tones.green, 9) +
    shape('M362 138Q364 76 428 72Q430 136 362 138Z', tones.green) +
    shape('M362 162Q358 108 300 108Q302 162 362 162Z', tones.greenPale) +
    jar(MIDDLE, 172, 206, tones.copper, tones) +
    coins(325, 378, 5, 66, tones) +
    coins(399, 378, 7, 66, tones),

  /** The same amount each month, up to the target on its day. */
  onTrack: (tones) =>
    sheet(140, 92, 156, 142, tones) +
    shape('M140 134V112A20 20 0 0 1 160 92H276A20 20 0 0 1 296 112V134Z', tones.blue) +
    line('M182 84V106M254 84V106', tones.ink, 8) +
    Array.from({ length: 11 }, (_, day) =>
      dot(170 + (day % 4) * 32, 158 + Math.floor(day / 4) * 25, 6, tones.edge),
    ).join('') +
    dot(266, 208, 10, tones.copper) +
    [1, 3, 5, 7, 9].map((count, month) => coins(160 + month * 96, FLOOR - 2, count, 78, tones)).join('') +
    flag(544, FLOOR - 173, 110, tones),

  /** Cards that can pay, and what they bought, with the tag of its goal. */
  spending: (tones) =>
    bankCard(236, 264, -20, tones.blue, tones.blueDeep, tones) +
    bankCard(268, 190, -6, tones.green, tones.greenDeep, tones) +
    line('M352 216V186A42 42 0 0 1 436 186V216', tones.copperDeep, 10) +
    shape(`M300 210Q301 202 310 202H478Q487 202 488 210L502 ${FLOOR}H286Z`, tones.copper) +
    place(
      'rotate(8 533 254)',
      sheet(484, 236, 98, 124, tones) + dot(533, 256, 7, tones.text) + tile(503, 278, 60, TRIP, tones),
    ) +
    line('M436 220Q496 206 533 256', tones.ink, 5),

  /** Two ways to pay the same debt. One ends months before the other. */
  debtFree: (tones) =>
    months([236, 206, 176, 146, 116, 86, 56, 26], tones.bluePale) +
    months([236, 189, 142, 95, 48], tones.blue) +
    flag(459, FLOOR, 262, tones),

  /** Each goal has its own money. */
  savingsGoals: (tones) =>
    GOALS.map((goal, index) => {
      const x = MIDDLE + (index - 1) * 180;
      // The middle jar is larger and holds more. Its six coins end at 264, below its tile, which
      // spans 170 to 238; a higher count needs checking against that.
      const [width, height, count] = index === 1 ? [160, 252, 6] : [144, 204, 4];
      return (
        jar(x, width, height, tones[goal.color], tones) +
        tile(x - 34, FLOOR - height + 30, 68, goal, tones) +
        coins(x, 378, count, width - 40, tones)
      );
    }).join(''),

  /** What is owed, and its rate. */
  debts: (tones) =>
    sheet(262, 72, 216, FLOOR - 72, tones) +
    box(290, 106, 84, 14, tones.text, 7) +
    [0, 1, 2, 3, 4, 5]
      .map((row) => box(290, 148 + row * 36, 92, 10, tones.faint, 5) + box(406, 148 + row * 36, 44, 10, tones.edge, 5))
      .join('') +
    bankCard(248, 304, -10, tones.blue, tones.blueDeep, tones) +
    seal(
      482,
      124,
      tones.copper,
      line('M20 -22L-20 22', WHITE, 8) +
        `<g fill="none" stroke="${WHITE}" stroke-width="7"><circle cx="-18" cy="-15" r="8.5"/><circle cx="18" cy="15" r="8.5"/></g>`,
      tones,
    ),

  /** The new goals are ready. */
  allSet: (tones) =>
    sheet(222, 72, 280, FLOOR - 72, tones) +
    GOALS.map(
      (goal, index) => tile(250, 106 + index * 92, 64, goal, tones) + progress(334, 119 + index * 92, 140, goal, tones),
    ).join('') +
    seal(512, 88, tones.green, line('M-21 1L-6 16L22 -14', WHITE, 11), tones),

  /** The banner that begins the update, in a browser. */
  onComputer: (tones) =>
    sheet(172, 92, 380, 280, tones) +
    box(196, 118, 332, 50, tones.copper, 12) +
    dot(222, 143, 11, WHITE) +
    dot(222, 143, 5, tones.copper) +
    box(246, 138, 150, 10, WHITE, 5) +
    GOALS.map((goal, index) => {
      // Three panels of 102 in steps of 115 run from 196 to 528, the same edges as the banner
      // above them.
      const x = 196 + index * 115;
      return (
        box(x, 190, 102, 144, tones.faint, 14) +
        tile(x + 25, 208, 52, goal, tones) +
        box(x + 18, 282, 66, 10, tones.text, 5) +
        box(x + 18, 304, 44, 9, tones.edge, 4.5)
      );
    }).join('') +
    shape('M112 362H612V368A24 24 0 0 1 588 392H136A24 24 0 0 1 112 368Z', tones.text) +
    place(
      'translate(430 138)',
      `<path d="M0 0V46L11 36L19 54L29 50L21 32H36Z" fill="#33302b" stroke="${WHITE}" stroke-width="5" stroke-linejoin="round"/>`,
    ),
};

/** The drawing in a file of this name; nothing if there is none. */
export function readIllustration(file: string): string | undefined {
  // `goals-hero-dark.svg` gives `hero` and `dark`. Without a match `name` stays empty, which is no
  // key of `DRAWINGS`.
  const [, name = '', theme] = /^goals-(\w+)-(light|dark)\.svg$/.exec(file) ?? [];
  // The pattern also lets through words such as `toString`, which objects inherit. Checking own
  // keys stops those from being called as drawings and makes the cast below hold. On `undefined`,
  // `sendPicture` goes on to `readDrawing`.
  if (!Object.hasOwn(DRAWINGS, name)) return undefined;
  const tones = theme === 'dark' ? DARK : LIGHT;
  // The stage comes first so that it lies behind the scene.
  const drawing = stage(tones) + DRAWINGS[name as GoalDrawing](tones);
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}">${drawing}</svg>`;
}
