/*
 * Keeps a table of pictures, each a function from a palette's colours to SVG markup, and serves
 * them by name or by search. Motifs join the strings of small helpers, and SVG paints in the order
 * of the text, so a later piece covers an earlier one and the order of the terms matters
 * throughout. `readDrawing` passes palette and motif to `drawScene` and keeps the result in
 * `drawn`. `findDrawings` looks only at names and words and draws nothing; the names it returns
 * are the ones `readDrawing` accepts. Most motifs are laid out around x = 450.
 */
import { MAX_SEARCH_LENGTH, tooLongSearch } from '../frame/search.ts';
import { box, dot, drawScene, line, shape, type Motif, type PaletteName } from './scenes.ts';

interface Drawing {
  /** What a search finds it by, besides its name. */
  words: string;
  /**
   * Chosen apart from the motif, so one motif can serve twice: `car` and `auto-loan` share their
   * shapes but not their colours.
   */
  palette: PaletteName;
  motif: Motif;
}

/**
 * The hub must follow the rim, which would hide it otherwise. A radius of 40 gives a hub of 40 *
 * 0.45 = 18.
 */
const wheel = (x: number, y: number, radius: number, rim: string, hub: string) =>
  dot(x, y, radius, rim) + dot(x, y, radius * 0.45, hub);

/**
 * Takes its arguments in two steps: the body's colour is picked by name while the table is built,
 * and the palette `c` that gives the name its value arrives when the picture is drawn. The wheels
 * come last because their tops, at 462 - 40 = 422, reach over the body, which ends at 460.
 */
const car =
  (body: 'accent' | 'light'): Motif =>
  (c) =>
    shape('M350 380L395 300H520L575 380Z', c.deep) +
    shape('M372 378L408 318H452V378ZM468 378V318H510L550 378Z', c.sun) +
    shape('M290 460V405Q290 375 330 372H580Q625 376 628 420V460Z', c[body]) +
    box(290, 418, 338, 12, c.deep) +
    box(604, 392, 26, 20, c.sun, 6) +
    wheel(370, 462, 40, c.deep, c.light) +
    wheel(550, 462, 40, c.deep, c.light);

/**
 * The chimney is drawn first and reaches down to 322, so that walls and roof hide its foot. The
 * window bars run through the middle of each pane: 352 + 52 / 2 = 378 across and 348 + 26 = 374
 * down. Moving a window means moving its bars too.
 */
const house =
  (roof: 'accent' | 'deep'): Motif =>
  (c) =>
    box(540, 232, 34, 90, c.deep) +
    box(330, 310, 250, 180, c.light) +
    shape('M290 320L455 195L620 320Z', c[roof]) +
    box(425, 390, 62, 100, c.deep, 6) +
    dot(474, 442, 5, c.accent) +
    box(352, 348, 52, 52, c.sky[0], 4) +
    box(508, 348, 52, 52, c.sky[0], 4) +
    line('M378 348V400M352 374H404M534 348V400M508 374H560', c.light, 5);

/**
 * The same ellipse twice, the lower one 10 further down and painted first, so that just a rim of
 * it shows as the coin's thickness.
 */
const coin = (x: number, y: number, fill: string, edge: string) =>
  `<ellipse cx="${x}" cy="${y + 10}" rx="46" ry="16" fill="${edge}"/><ellipse cx="${x}" cy="${y}" rx="46" ry="16" fill="${fill}"/>`;

/**
 * Stacks upwards from `y` in steps of 20, which makes `y` the place of the lowest coin: 3 coins
 * from 470 lie at 470, 450 and 430. Each is painted after the one below and so rests on it.
 */
const coins = (x: number, y: number, count: number, fill: string, edge: string) =>
  Array.from({ length: count }, (_, index) => coin(x, y - index * 20, fill, edge)).join('');

/**
 * `x` is the middle of the trunk and `y` roughly the ground; the trunk goes 0.05 of the size below
 * it. The top tier's tip is at 0.7 + 0.42 = 1.12 times the size above `y`, so a pine of size 100
 * rises 112.
 */
const pine = (x: number, y: number, size: number, fill: string, trunk: string) =>
  box(x - size * 0.06, y - size * 0.2, size * 0.12, size * 0.25, trunk) +
  [0.2, 0.45, 0.7]
    .map((step, index) => {
      // Tiers get narrower on the way up: at size 100 the halves are 36, 28 and 20.
      const half = size * (0.36 - index * 0.08);
      // A tier is 0.42 of the size high but the next one starts just 0.25 higher, so they overlap
      // and leave no gap.
      const base = y - size * step;
      return shape(`M${x - half} ${base}L${x} ${base - size * 0.42}L${x + half} ${base}Z`, fill);
    })
    .join('');

/**
 * `x` and `y` are the middle of the left puff, not of the cloud. The box fills the hollows between
 * the three circles along the bottom.
 */
const cloud = (x: number, y: number, fill: string) =>
  dot(x, y, 30, fill) + dot(x + 38, y - 16, 38, fill) + dot(x + 80, y, 28, fill) + box(x, y - 2, 82, 30, fill, 15);

/**
 * A key is the name that `readDrawing` takes, and the order of the entries is the order of search
 * results. Names and words must be in lower case, since a search is lowered before it is compared.
 */
const DRAWINGS: Record<string, Drawing> = {
  // One for each kind of goal that the app offers
  'emergency-fund': {
    words: 'umbrella rain safety rainy day weather',
    palette: 'sea',
    // The pole starts at 200, inside the canopy, and is painted before it, so that it seems to
    // come out from underneath.
    motif: (c) =>
      line('M300 120L280 170M380 90L360 140M520 100L500 150M590 130L570 180', c.light, 8) +
      line('M450 200V440Q450 480 415 480T380 445', c.deep, 14) +
      shape(
        'M250 340Q262 190 450 190T650 340Q615 310 580 340Q515 305 450 340Q385 305 320 340Q285 310 250 340Z',
        c.accent,
      ) +
      shape('M380 322Q390 205 450 190Q510 205 520 322Q485 316 450 340Q415 316 380 322Z', c.light) +
      coins(560, 470, 3, c.sun, c.hills[0]),
  },
  'down-payment': { words: 'house home key buy', palette: 'dawn', motif: house('accent') },
  car: { words: 'drive vehicle automobile road', palette: 'sand', motif: car('accent') },
  vacation: {
    words: 'beach palm sea holiday summer travel island',
    palette: 'sea',
    // Sand, trunk and half of the leaves have fixed colours that stay the same under another
    // palette. All four leaves start at 430 230, where the trunk's line ends, so these points have
    // to move together. The two dots come after the leaves to hang in front of them.
    motif: (c) =>
      shape('M200 490Q450 390 720 490Z', '#f1d9a7') +
      line('M440 460Q470 340 430 230', '#8a5a3b', 20) +
      ['M430 230Q350 170 280 230Q360 215 430 240Z', 'M430 230Q400 140 320 140Q395 180 430 240Z']
        .map((leaf) => shape(leaf, c.hills[1]))
        .join('') +
      ['M430 230Q520 170 580 240Q500 215 430 240Z', 'M430 230Q470 140 540 150Q470 185 430 240Z']
        .map((leaf) => shape(leaf, '#3f8f6b'))
        .join('') +
      dot(436, 246, 12, '#8a5a3b') +
      dot(418, 250, 11, '#6d452c') +
      shape('M540 455Q600 370 670 455Z', c.accent) +
      shape('M582 455Q594 392 606 398Q620 400 628 455Z', c.light) +
      line('M605 395V480', c.light, 6),
  },
  wedding: {
    words: 'rings marriage love party',
    palette: 'dusk',
    // The light ring is painted over the accent one at both crossings. The short arc then repeats
    // the part of the first ring from 439 284 to 483 360, which covers the upper crossing near 450
    // 291, and the rings look linked. It has the ring's radius of 88 and must change with it.
    motif: (c) =>
      `<circle cx="395" cy="360" r="88" fill="none" stroke="${c.accent}" stroke-width="26"/>` +
      `<circle cx="505" cy="360" r="88" fill="none" stroke="${c.light}" stroke-width="26"/>` +
      line('M439 284A88 88 0 0 1 483 360', c.accent, 26) +
      shape('M505 270L465 232L485 205H525L545 232Z', c.sun) +
      line('M465 232H545M485 205L505 262L525 205', c.hills[0], 5),
  },
  education: {
    words: 'school college graduation study university cap',
    palette: 'forest',
    // The board comes after the cap's body and hides its upper part. The tassel starts at 450 300,
    // the middle of the board.
    motif: (c) =>
      box(310, 440, 290, 42, c.accent, 8) +
      box(330, 398, 250, 42, c.light, 8) +
      box(330, 412, 250, 12, c.hills[1]) +
      shape('M360 310V370Q450 420 540 370V310Z', c.deep) +
      shape('M450 220L650 300L450 380L250 300Z', c.hills[1]) +
      line('M450 300L600 325V390', c.accent, 8) +
      dot(600, 400, 14, c.accent),
  },
  savings: {
    words: 'money coins jar plant grow',
    palette: 'forest',
    // The stem ends at 260, behind the lid that spans 245 to 279. The coins follow the jar, whose
    // fill would cover them; the taller stack of 6 tops out at 460 - 5 * 20 = 360, well inside it.
    motif: (c) =>
      line('M450 260V170', c.hills[1], 12) +
      shape('M450 200Q450 130 530 125Q535 200 450 200Z', c.hills[1]) +
      shape('M450 225Q445 165 370 165Q370 230 450 225Z', c.hills[0]) +
      box(345, 270, 210, 220, c.light, 40) +
      box(365, 245, 170, 34, c.deep, 10) +
      coins(410, 460, 4, c.accent, c.deep) +
      coins(490, 460, 6, c.accent, c.deep),
  },
  retirement: {
    words: 'relax chair rest sunset old',
    palette: 'dawn',
    motif: (c) =>
      line('M450 480V190', c.deep, 12) +
      shape('M250 265Q300 150 450 150T650 265Z', c.accent) +
      shape('M350 265Q380 160 450 150Q520 160 550 265Z', c.light) +
      line('M300 480L380 400L560 440M380 400L330 310M400 480L440 415M540 480L560 440', c.deep, 13) +
      shape('M334 305L385 396L560 434L566 418L398 380L352 296Z', c.light),
  },
  'credit-card': {
    words: 'debt card pay shopping',
    palette: 'sand',
    // The parts are placed as if the card lay straight, and the group turns them together by 8
    // degrees anticlockwise about 450 350, close to the card's middle. New details belong inside
    // the group, or they won't tilt with it.
    motif: (c) =>
      `<g transform="rotate(-8 450 350)">${box(270, 240, 360, 225, c.accent, 22)}${box(270, 285, 360, 42, c.deep)}` +
      `${box(305, 360, 58, 42, c.sun, 8)}${line('M305 430H470M540 430H595', c.light, 12)}</g>`,
  },
  'student-loans': {
    words: 'books study school library reading',
    palette: 'dusk',
    // The three closed books are 50 high and start at 430, 380 and 330, so each stands exactly on
    // the next.
    motif: (c) =>
      box(300, 430, 300, 50, c.accent, 8) +
      box(330, 380, 260, 50, c.light, 8) +
      box(310, 330, 270, 50, c.hills[0], 8) +
      box(325, 442, 14, 26, c.light) +
      box(350, 392, 14, 26, c.accent) +
      shape('M450 310Q390 260 300 275V205Q390 190 450 240Q510 190 600 205V275Q510 260 450 310Z', c.light) +
      line('M450 240V306', c.deep, 6) +
      line('M330 226Q385 220 425 246M570 226Q515 220 475 246', c.hills[0], 5),
  },
  'auto-loan': { words: 'car vehicle drive road', palette: 'dusk', motif: car('light') },
  mortgage: { words: 'house home building loan', palette: 'forest', motif: house('deep') },
  'other-debt': {
    words: 'bill paper receipt document invoice',
    palette: 'sea',
    // The torn lower edge swings between 470 and 445 in steps of 35, which takes six steps for the
    // width of 210.
    motif: (c) =>
      shape('M345 180H555V470L520 445L485 470L450 445L415 470L380 445L345 470Z', c.light) +
      line('M380 230H520M380 270H520M380 310H460', c.hills[0], 10) +
      line('M480 370H520', c.accent, 14) +
      coins(590, 470, 2, c.accent, c.deep),
  },

  // What else people save for
  mountains: {
    words: 'mountain hiking hike nature climb peak',
    palette: 'dawn',
    // Each snowcap shares its mountain's peak and has its outer corners on the slopes: from 390
    // 190 to 200 480, the left slope passes 335 at about 274. A moved peak needs a new cap. The
    // second mountain comes after the first one's snow and may cover it.
    motif: (c) =>
      shape('M200 480L390 190L580 480Z', c.deep) +
      shape('M390 190L335 274L370 262L395 290L420 262L446 276Z', c.light) +
      shape('M400 480L560 270L720 480Z', c.hills[1]) +
      shape('M560 270L520 322L552 314L570 332L600 322Z', c.light),
  },
  camping: {
    words: 'tent camp forest outdoors fire',
    palette: 'night',
    motif: (c) =>
      pine(250, 470, 210, c.hills[0], c.deep) +
      pine(660, 475, 240, c.hills[0], c.deep) +
      shape('M300 480L450 260L600 480Z', c.accent) +
      shape('M400 480L450 330L500 480Z', c.deep) +
      line('M450 260L440 240M450 260L462 240', c.light, 7),
  },
  bicycle: {
    words: 'bike cycling sport ride',
    palette: 'forest',
    // The wheels are unfilled rings, so the frame stays visible through them. Their middles, 350
    // and 560 at a height of 410, are also the ends of the frame's path.
    motif: (c) =>
      [350, 560]
        .map((x) => `<circle cx="${x}" cy="410" r="72" fill="none" stroke="${c.deep}" stroke-width="13"/>`)
        .join('') +
      line('M350 410L405 300H530L450 410H350M405 300L450 410M560 410L520 270H558', c.accent, 13) +
      line('M380 292H430', c.deep, 16) +
      dot(450, 410, 16, c.deep),
  },
  sailboat: {
    words: 'boat sailing sea sail water',
    palette: 'sea',
    // The sails start 14 to each side of the mast at 450, which leaves a strip of sky beside its
    // width of 10. The hull begins at 435 and covers the mast's foot at 440.
    motif: (c) =>
      line('M450 440V160', c.deep, 10) +
      shape('M464 180Q590 290 600 410H464Z', c.light) +
      shape('M436 220Q340 310 330 410H436Z', c.accent) +
      shape('M290 435H620Q595 500 540 500H370Q310 500 290 435Z', c.deep) +
      line('M180 520Q220 500 260 520T340 520M560 530Q600 510 640 530T720 530', c.sky[0], 8),
  },
  lighthouse: {
    words: 'sea coast tower light',
    palette: 'dusk',
    // The last two digits of the beam's colour are its opacity, 0x44 of 0xff or about 27 percent,
    // so the sky shows through. It is painted first to come from behind the tower.
    motif: (c) =>
      shape('M480 215L900 120V330Z', '#ffe9b344') +
      shape('M400 480L420 250H480L500 480Z', c.light) +
      shape('M414 320H486L490 370H410ZM405 420H495L500 480H400Z', c.accent) +
      box(422, 195, 56, 45, c.sun, 4) +
      shape('M410 198L450 150L490 198Z', c.deep) +
      box(406, 238, 88, 14, c.deep, 4) +
      shape('M320 490Q450 440 590 490Z', c.deep),
  },
  city: {
    words: 'town skyline buildings apartment downtown rent',
    palette: 'night',
    // Each entry is a building's left side, top and width. The height follows as 480 - y, so all
    // of them stand on the same ground. The zeros are there for the type checker, as every entry
    // has its three numbers.
    motif: (c) =>
      [
        [250, 320, 80],
        [340, 230, 90],
        [440, 290, 70],
        [520, 190, 80],
        [610, 340, 70],
      ]
        .map(([x = 0, y = 0, width = 0], index) => {
          // Three rows of two windows. The lowest ends at y + 24 + 2 * 42 + 20 = y + 128, so a
          // building has to be at least that high: the one that starts at 340 ends its windows at
          // 468, above the ground at 480.
          const windows = [0, 1, 2].flatMap((row) =>
            [0.25, 0.62].map((side) => box(x + width * side, y + 24 + row * 42, 12, 20, c.accent, 2)),
          );
          // Odd and even buildings differ in colour to stand apart. The wall goes before its
          // windows, or they would vanish.
          return box(x, y, width, 480 - y, index % 2 ? c.hills[0] : c.deep, 4) + windows.join('');
        })
        .join(''),
  },
  airplane: {
    words: 'plane flight travel fly trip airport abroad',
    palette: 'sea',
    // The clouds stay outside the group and remain level, while the plane is turned by 14 degrees
    // so that its right end, the nose, points up.
    motif: (c) =>
      cloud(230, 250, c.light) +
      cloud(560, 400, c.light) +
      `<g transform="rotate(-14 450 320)">${shape('M270 320Q270 290 320 290H590Q640 300 650 320Q630 345 580 345H330Q270 345 270 320Z', c.light)}` +
      `${shape('M420 325L340 440H385L505 330ZM430 295L380 215H420L500 292Z', c.accent)}${shape('M280 300L240 235H280L330 292Z', c.accent)}` +
      `${line('M545 312H575', c.deep, 10)}</g>`,
  },
  balloon: {
    words: 'hot air balloon adventure sky birthday experience',
    palette: 'dawn',
    // The basket starts at 442 and comes last, to hide the ends of the ropes at 445.
    motif: (c) =>
      shape('M450 130Q590 130 590 260Q580 340 490 400H410Q320 340 310 260Q310 130 450 130Z', c.accent) +
      shape('M450 130Q510 170 505 270Q500 350 470 400H430Q400 350 395 270Q390 170 450 130Z', c.light) +
      line('M415 400L425 445M485 400L475 445', c.deep, 5) +
      box(415, 442, 70, 46, c.deep, 8),
  },
  camera: {
    words: 'photo photography hobby lens',
    palette: 'sand',
    // The lens is a set of discs about one middle, with radii 82, 58 and 30, and has to be painted
    // from large to small.
    motif: (c) =>
      box(285, 270, 330, 205, c.deep, 26) +
      shape('M385 275L405 235H495L515 275Z', c.deep) +
      box(285, 315, 330, 30, c.accent) +
      dot(450, 375, 82, c.light) +
      dot(450, 375, 58, c.accent) +
      dot(450, 375, 30, c.deep) +
      dot(430, 355, 10, c.light) +
      box(555, 285, 36, 18, c.sun, 5),
  },
  guitar: {
    words: 'music instrument hobby lessons song',
    palette: 'dusk',
    motif: (c) =>
      `<g transform="rotate(28 450 330)">${box(436, 110, 28, 210, c.deep, 4)}${box(428, 85, 44, 50, c.deep, 8)}` +
      `${dot(450, 335, 66, c.accent)}${dot(450, 425, 88, c.accent)}${dot(450, 372, 30, c.deep)}` +
      `${box(416, 455, 68, 14, c.deep, 4)}${line('M443 120V460M457 120V460', c.light, 3)}</g>`,
  },
  dog: {
    words: 'pet puppy animal vet',
    palette: 'sand',
    // The face mirrors itself about x = 450, with eyes at 420 and 480 and ears from 372 and 528.
    // Changing one side calls for the same change on the other.
    motif: (c) =>
      shape('M350 485Q340 380 420 350H480Q560 380 550 485Z', c.light) +
      dot(450, 285, 84, c.light) +
      shape('M372 240Q320 230 325 330Q340 365 380 320ZM528 240Q580 230 575 330Q560 365 520 320Z', c.deep) +
      dot(420, 275, 9, c.deep) +
      dot(480, 275, 9, c.deep) +
      shape('M432 304Q450 294 468 304Q462 324 450 326Q438 324 432 304Z', c.deep) +
      line('M450 326V338Q436 350 424 340M450 338Q464 350 476 340', c.deep, 5) +
      line('M385 368Q450 396 515 368', c.accent, 16) +
      dot(450, 396, 12, c.accent),
  },
  cat: {
    words: 'pet kitten animal vet',
    palette: 'night',
    // The tail goes first, so that the body covers its root.
    motif: (c) =>
      line('M545 470Q640 460 620 370', c.hills[0], 24) +
      shape('M350 485Q345 385 420 350H480Q555 385 550 485Z', c.light) +
      shape('M368 290V190L420 225H480L532 190V290Q525 365 450 368Q375 365 368 290Z', c.light) +
      dot(418, 285, 10, c.deep) +
      dot(482, 285, 10, c.deep) +
      shape('M440 312H460L450 324Z', c.accent) +
      line('M340 300L395 308M340 330L395 322M560 300L505 308M560 330L505 322', c.hills[0], 4),
  },
  baby: {
    words: 'child stroller kid family pram newborn',
    palette: 'sea',
    motif: (c) =>
      shape('M330 320H580Q575 430 455 430T330 320Z', c.accent) +
      shape('M455 320V190Q575 200 580 320Z', c.light) +
      line('M455 190Q470 250 455 320M580 320Q510 290 455 320', c.sky[0], 5) +
      line('M330 320L280 260H250', c.deep, 12) +
      line('M400 425L370 455M510 425L540 455', c.deep, 10) +
      wheel(370, 462, 30, c.deep, c.light) +
      wheel(540, 462, 30, c.deep, c.light),
  },
  gift: {
    words: 'present birthday christmas party holidays',
    palette: 'forest',
    // The lid reaches 16 below the top of the box and is wider by 20 on each side. The ribbon
    // follows both, to run across them in one piece.
    motif: (c) =>
      box(325, 310, 250, 175, c.light, 8) +
      box(305, 270, 290, 56, c.accent, 8) +
      box(430, 270, 40, 215, c.deep) +
      line('M450 268Q360 260 370 205Q400 180 450 268Q500 180 530 205Q540 260 450 268', c.deep, 13),
  },
  cake: {
    words: 'birthday party celebration anniversary',
    palette: 'dawn',
    // Each candle's `x` is its middle: the stick spans 6 to each side and the flame bends out
    // evenly around it. A stick ends at 230 + 56 = 286, just inside the upper layer that starts at
    // 285.
    motif: (c) =>
      box(300, 375, 300, 110, c.accent, 14) +
      box(345, 285, 210, 96, c.light, 14) +
      shape(
        'M300 390V375H600V390Q575 425 550 395Q525 425 500 395Q475 425 450 395Q425 425 400 395Q375 425 350 395Q325 425 300 390Z',
        c.light,
      ) +
      [390, 450, 510]
        .map(
          (x) =>
            box(x - 6, 230, 12, 56, c.deep, 4) +
            shape(`M${x} 192Q${x + 16} 216 ${x} 226Q${x - 16} 216 ${x} 192Z`, c.accent),
        )
        .join(''),
  },
  'winter-holidays': {
    words: 'christmas tree winter snow december holidays',
    palette: 'night',
    // The balls alternate between two colours by their place in the list, so inserting one swaps
    // those after it. The star covers the tree's tip, which is at 480 - 1.12 * 330, about 110;
    // another size for the pine would part them.
    motif: (c) =>
      pine(450, 480, 330, '#3f7f64', '#7a5234') +
      [
        [420, 400],
        [490, 380],
        [455, 320],
        [425, 265],
        [478, 250],
        [380, 425],
        [525, 425],
      ]
        .map(([x = 0, y = 0], index) => dot(x, y, 10, index % 2 ? c.accent : c.light))
        .join('') +
      shape('M450 88L460 112L486 114L466 130L472 156L450 142L428 156L434 130L414 114L440 112Z', c.accent),
  },
  garden: {
    words: 'flowers plants spring yard',
    palette: 'forest',
    motif: (c) =>
      [
        [340, 300, 'accent'],
        [450, 235, 'light'],
        [560, 310, 'accent'],
      ]
        .map(([x, y, color]) => {
          // The entries mix numbers with a colour's name, so the compiler sees each element as
          // either; `Number` settles the type and changes no value.
          const [left, top] = [Number(x), Number(y)];
          // Five petals, 360 / 5 = 72 degrees apart.
          const petals = [0, 72, 144, 216, 288].map((angle) => {
            const turn = (angle * Math.PI) / 180;
            // Angle 0 points straight up, since y grows downwards and the cosine is subtracted,
            // and the petals go round clockwise. For the flower at 450 235, the petal at 72
            // degrees lands at 450 + 30.4 and 235 - 9.9, rounded to 480 225.
            return dot(
              Math.round(left + 32 * Math.sin(turn)),
              Math.round(top - 32 * Math.cos(turn)),
              25,
              color === 'accent' ? c.accent : c.light,
            );
          });
          // The leaf branches off at 440, so a flower's top must stay above that height for it to
          // sit on the stem.
          const stem = line(`M${left} ${top}V480M${left} 440Q${left + 40} 430 ${left + 46} 395`, c.deep, 9);
          // From back to front: the stem runs to the flower's middle, the petals hide its end and
          // the centre hides where they meet.
          return stem + petals.join('') + dot(left, top, 19, c.deep);
        })
        .join(''),
  },
  furniture: {
    words: 'sofa couch living room home lamp decor',
    palette: 'dusk',
    // The lamp comes before the sofa to stand behind it, and the shade hides the top of its pole.
    // The arms follow the cushions and cover their ends.
    motif: (c) =>
      line('M630 480V250', c.deep, 9) +
      shape('M590 260L610 190H650L670 260Z', c.sun) +
      box(290, 300, 290, 120, c.accent, 26) +
      box(310, 375, 250, 66, c.light, 14) +
      box(262, 350, 62, 108, c.accent, 22) +
      box(546, 350, 62, 108, c.accent, 22) +
      line('M300 458V482M570 458V482', c.deep, 12),
  },
  kitchen: {
    words: 'cooking pot remodel renovation appliances food',
    palette: 'dawn',
    motif: (c) =>
      line('M400 215Q380 190 400 165M450 205Q430 175 450 145M500 215Q480 190 500 165', c.light, 10) +
      box(330, 290, 240, 180, c.accent, 26) +
      box(315, 268, 270, 32, c.deep, 14) +
      dot(450, 256, 15, c.deep) +
      line('M330 340H290V375H330M570 340H610V375H570', c.deep, 13) +
      box(360, 330, 16, 90, c.light, 8),
  },
  tools: {
    words: 'repair home improvement hammer renovation fix',
    palette: 'sand',
    // Both tools are drawn upright and turned by 38 degrees in opposite directions about the same
    // point, 450 330, which makes them cross there. The second group lies on top.
    motif: (c) =>
      `<g transform="rotate(-38 450 330)">${box(436, 230, 28, 250, c.accent, 10)}${shape('M380 180H500Q540 185 555 225H500V240H380Z', c.deep)}</g>` +
      `<g transform="rotate(38 450 330)">${box(436, 250, 28, 230, c.deep, 10)}${shape('M450 262Q395 255 400 200Q405 175 425 165V212H475V165Q495 175 500 200Q505 255 450 262Z', c.light)}</g>`,
  },
  laptop: {
    words: 'computer technology work electronics',
    palette: 'sea',
    // The inner screen leaves a margin of 17 on every side: 342 - 325 across and 252 - 235 down,
    // so its size is the lid's less 34 each way.
    motif: (c) =>
      box(325, 235, 250, 180, c.deep, 14) +
      box(342, 252, 216, 146, c.light, 6) +
      line('M370 360L420 310L460 345L525 285', c.accent, 11) +
      shape('M280 415H620L645 462Q640 478 620 478H280Q260 478 255 462Z', c.hills[0]) +
      box(410, 428, 80, 14, c.deep, 6),
  },
  bridge: {
    words: 'travel river city road trip',
    palette: 'dawn',
    // The cable peaks at 337 and 564, the middles of the towers, which are 24 wide from 325 and
    // 552. The water is painted last to cover the towers' feet.
    motif: (c) =>
      box(325, 180, 24, 320, c.accent) +
      box(552, 180, 24, 320, c.accent) +
      line('M120 380Q260 340 337 190Q450 470 564 190Q640 340 780 380', c.accent, 8) +
      [380, 415, 450, 485, 520]
        .map((x) => line(`M${x} ${Math.round(395 - ((x - 450) / 9.4) ** 2)}V410`, c.accent, 4))
        .join('') +
      box(120, 405, 660, 18, c.deep) +
      shape('M0 500Q450 460 900 500V600H0Z', c.sky[0]),
  },
  cabin: {
    words: 'wood cottage forest getaway snow second home',
    palette: 'night',
    // The lines between the logs cross the whole wall; door and windows come later and hide them
    // where they overlap.
    motif: (c) =>
      pine(280, 480, 260, c.hills[0], c.deep) +
      pine(640, 480, 290, c.hills[0], c.deep) +
      box(355, 350, 200, 135, '#8a5a3b') +
      line('M355 380H555M355 412H555M355 444H555', '#6d452c', 5) +
      shape('M325 360L455 240L585 360Z', c.light) +
      box(430, 405, 50, 80, c.deep, 4) +
      box(380, 385, 34, 34, c.accent, 3) +
      box(500, 385, 34, 34, c.accent, 3),
  },
  desert: {
    words: 'cactus road trip travel dry',
    palette: 'sand',
    // Takes nothing from the palette: the cactus and its flowers keep these colours whichever one
    // is set above.
    motif: () =>
      line('M450 485V210', '#4e8a5f', 56) +
      line('M450 390H365V300M450 350H535V255', '#4e8a5f', 38) +
      line('M440 230V470M462 230V470', '#3d6f4c', 5) +
      dot(450, 178, 15, '#d4553a') +
      dot(365, 280, 11, '#d4553a'),
  },
  surfing: {
    words: 'surf board sport beach wave sea',
    palette: 'sea',
    // `T` continues a curve by mirroring its last control point, which keeps the wave free of
    // kinks. The wave stays outside the turned group and is painted over the board's lower end.
    motif: (c) =>
      `<g transform="rotate(12 450 330)">${shape('M450 130Q520 250 505 470H395Q380 250 450 130Z', c.accent)}${shape('M450 130Q470 250 464 470H436Q430 250 450 130Z', c.light)}</g>` +
      shape('M0 530Q180 400 320 470Q380 505 450 470T600 470T900 500V600H0Z', c.hills[0]) +
      line('M200 495Q250 450 320 485', c.light, 8),
  },
  skiing: {
    words: 'ski snow winter sport mountains',
    palette: 'sea',
    motif: (c) =>
      shape('M150 490L420 190L700 490Z', c.light) +
      shape('M420 190L355 262L400 250L430 280L470 252L488 263Z', c.sky[0]) +
      line('M395 480L440 265M505 480L460 265', c.accent, 15) +
      line('M330 480L470 300M570 480L430 300', c.deep, 6) +
      dot(345, 460, 12, c.deep) +
      dot(555, 460, 12, c.deep),
  },
  train: {
    words: 'railway travel commute trip',
    palette: 'forest',
    // The rails spread from 380 and 520 to 330 and 570. At a height of 470 they have reached 355
    // and 545, exactly where the upper tie ends.
    motif: (c) =>
      box(350, 190, 200, 250, c.accent, 44) +
      box(376, 228, 148, 88, c.sun, 14) +
      box(350, 340, 200, 16, c.light) +
      dot(392, 392, 15, c.light) +
      dot(508, 392, 15, c.light) +
      line('M380 440L330 500M520 440L570 500M355 470H545M335 498H565', c.deep, 11),
  },
  health: {
    words: 'medical heart doctor hospital surgery dentist',
    palette: 'dawn',
    motif: (c) =>
      shape(
        'M450 470Q270 350 290 255Q305 185 375 190Q430 195 450 250Q470 195 525 190Q595 185 610 255Q630 350 450 470Z',
        c.accent,
      ) + line('M300 330H385L415 275L455 385L485 330H600', c.light, 13),
  },
  coffee: {
    words: 'cafe cup drink treat',
    palette: 'sand',
    // The handle is a full ring around 560. The cup, whose side is at 565, is painted over it and
    // leaves the outer half.
    motif: (c) =>
      line('M410 215Q390 190 410 160M460 215Q440 190 460 160', c.deep, 9) +
      `<circle cx="560" cy="330" r="42" fill="none" stroke="${c.light}" stroke-width="20"/>` +
      shape('M335 255H565Q565 440 490 450H410Q335 440 335 255Z', c.light) +
      box(335, 255, 230, 26, '#7a4a2c', 8) +
      `<ellipse cx="450" cy="466" rx="165" ry="20" fill="${c.accent}"/>`,
  },
  art: {
    words: 'painting brush creative hobby class',
    palette: 'forest',
    motif: (c) =>
      shape(
        'M450 200Q620 205 625 335Q620 400 550 385Q495 375 500 420Q505 475 440 472Q280 460 280 335Q285 205 450 200Z',
        c.light,
      ) +
      dot(380, 275, 24, c.accent) +
      dot(470, 252, 24, '#3d7ea6') +
      dot(555, 300, 24, '#d4553a') +
      dot(345, 355, 24, c.hills[1]) +
      line('M540 480L660 230', c.deep, 14) +
      shape('M655 245L690 160L675 250Z', c.accent),
  },
  stars: {
    words: 'telescope night dream space sky',
    palette: 'night',
    // The telescope's four parts overlap by 4 to 10, so no gaps show between them. It follows the
    // tripod and covers the point where the legs meet.
    motif: (c) =>
      [
        [300, 150, 8],
        [350, 90, 5],
        [470, 110, 6],
        [760, 260, 7],
        [230, 230, 6],
        [760, 110, 5],
      ]
        .map(([x = 0, y = 0, radius = 0]) => dot(x, y, radius, c.light))
        .join('') +
      line('M430 350L350 490M430 350L430 495M430 350L515 490', c.hills[0], 13) +
      `<g transform="rotate(-32 430 330)">${box(300, 300, 150, 44, c.accent, 8)}${box(440, 290, 120, 64, c.light, 8)}` +
      `${box(550, 282, 26, 80, c.accent, 8)}${box(270, 308, 34, 28, c.light, 6)}</g>`,
  },
  rocket: {
    words: 'space start business launch dream startup',
    palette: 'dusk',
    // Flame and fins come before the body, which hides their inner edges.
    motif: (c) =>
      shape('M410 430Q450 540 490 430Z', c.accent) +
      shape('M380 330L320 420L390 420ZM520 330L580 420L510 420Z', c.accent) +
      shape('M450 120Q550 230 515 430H385Q350 230 450 120Z', c.light) +
      shape('M450 120Q488 160 506 205H394Q412 160 450 120Z', c.deep) +
      dot(450, 285, 34, c.deep) +
      dot(450, 285, 22, c.sky[0]),
  },
  windmill: {
    words: 'holland country farm energy green',
    palette: 'sea',
    // One sail is drawn pointing up and turned about the hub at 450 275. The angles are 90 apart
    // and start at 20, so that the cross stands askew. The hub is painted last, over the place
    // where the arms meet.
    motif: (c) =>
      shape('M395 485L420 270H480L505 485Z', c.light) +
      shape('M412 275Q450 225 488 275Z', c.deep) +
      box(434, 420, 32, 65, c.deep, 4) +
      [20, 110, 200, 290]
        .map(
          (turn) =>
            `<g transform="rotate(${turn} 450 275)">${box(445, 135, 10, 140, c.deep)}${box(455, 140, 34, 105, c.accent, 4)}</g>`,
        )
        .join('') +
      dot(450, 275, 13, c.deep),
  },
  'solar-panels': {
    words: 'energy green roof home improvement electric',
    palette: 'forest',
    // The grid follows the panel's slanting sides: at 306 the left edge has moved from 330 to 314,
    // at 364 to about 297. Other corners need other line ends.
    motif: (c) =>
      line('M450 420V485', c.deep, 16) +
      shape('M330 250H570L620 425H280Z', c.deep) +
      line('M410 250L393 425M490 250L507 425M314 306H586M297 364H603', c.sky[0], 5) +
      line('M620 70V50M510 170H485M545 95L530 80M730 170H755', c.accent, 9),
  },
  canoe: {
    words: 'lake boat river outdoors kayak',
    palette: 'dusk',
    motif: (c) =>
      shape('M0 440Q450 400 900 440V600H0Z', c.sky[1]) +
      shape('M240 400Q450 470 660 400Q640 490 560 490H340Q260 490 240 400Z', c.accent) +
      shape('M262 418Q450 478 638 418L634 434Q450 494 266 434Z', c.light) +
      line('M560 250L400 470', c.deep, 9) +
      shape('M548 236Q580 205 592 215Q598 232 566 262Z', c.deep) +
      line('M210 530Q260 515 310 530M590 540Q640 525 690 540', c.light, 7),
  },
  fitness: {
    words: 'gym sport running weights health training',
    palette: 'sand',
    // The weights mirror each other about 450. The partner of a box is at 900 - x - width, as in
    // 900 - 330 - 44 = 526.
    motif: (c) =>
      line('M300 340H600', c.deep, 22) +
      box(330, 255, 44, 170, c.accent, 12) +
      box(526, 255, 44, 170, c.accent, 12) +
      box(282, 285, 40, 110, c.deep, 12) +
      box(578, 285, 40, 110, c.deep, 12),
  },
  shopping: {
    words: 'bag clothes fashion store',
    palette: 'dusk',
    // The handle's ends at 290 lie behind the bag, which starts at 275. The dark band follows the
    // bag's slant, hence 326 and 574 at its lower edge.
    motif: (c) =>
      line('M390 290V245Q390 185 450 185T510 245V290', c.light, 13) +
      shape('M330 275H570L595 485H305Z', c.accent) +
      shape('M330 275H570L574 310H326Z', c.deep) +
      dot(450, 390, 34, c.light),
  },
};

/**
 * Finished pictures by name, kept as long as the process runs. `readDrawing` adds only names from
 * the table, so it can't outgrow that.
 */
const drawn = new Map<string, string>();

/** The text of a drawing's SVG file, or nothing for an unknown name. */
export function readDrawing(name: string) {
  // An own key is required because a plain look-up of a name such as "constructor" would find
  // something that every object inherits. The cast in the next line relies on this check.
  if (!Object.hasOwn(DRAWINGS, name)) return undefined;
  const { palette, motif } = DRAWINGS[name] as Drawing;
  // The first request for a name draws it and later ones get the same text.
  const svg = drawn.get(name) ?? drawScene(palette, motif);
  drawn.set(name, svg);
  return svg;
}

/** The names of the drawings that every word of a search finds; all of them without one. */
export function findDrawings(search: string) {
  // Comes before the splitting, so an overlong search costs no work. A length of exactly the
  // maximum still passes.
  if (search.length > MAX_SEARCH_LENGTH) throw tooLongSearch();
  // A blank search, or a space at either end, yields empty words. Every text includes those, so
  // they rule nothing out.
  const wanted = search.toLowerCase().split(/\s+/);
  return Object.entries(DRAWINGS).flatMap(([name, { words }]) => {
    // The hyphens become spaces, so that "credit card" reads as two words. A word may match in the
    // middle of another: "car" finds `credit-card` as well, through "card".
    const known = `${name.replaceAll('-', ' ')} ${words}`;
    return wanted.every((word) => known.includes(word)) ? [name] : [];
  });
}
