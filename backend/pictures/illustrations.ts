import { box, dot, line, shape } from './scenes.ts';

interface Tones {
  paper: string;
  edge: string;
  faint: string;
  text: string;
}

const LIGHT: Tones = { paper: '#ffffff', edge: '#e6e1da', faint: '#f0ebe3', text: '#8b8378' };
const DARK: Tones = { paper: '#2b2a28', edge: '#45423e', faint: '#3a3835', text: '#a8a199' };

const ACCENT = '#d9643a';
const GREEN = '#4f9d69';
const BLUE = '#3d86a8';
const GOLD = '#e5ac45';

const svg = (width: number, height: number, drawing: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${drawing}</svg>`;

const sheet = (x: number, y: number, width: number, height: number, { paper, edge }: Tones) =>
  box(x, y, width, height, edge, 16) + box(x + 2, y + 2, width - 4, height - 4, paper, 14);

const tick = (x: number, y: number) =>
  dot(x, y, 13, GREEN) + line(`M${x - 6} ${y}L${x - 1} ${y + 5}L${x + 7} ${y - 5}`, '#ffffff', 4);

/** A jar that fills, before the goals that it is for. */
function drawGoalsHero(tones: Tones) {
  const goal = (x: number, y: number, color: string, share: number) =>
    sheet(x, y, 210, 78, tones) +
    box(x + 16, y + 16, 46, 46, color, 10) +
    box(x + 76, y + 22, 90, 10, tones.text, 5) +
    box(x + 76, y + 46, 116, 10, tones.faint, 5) +
    box(x + 76, y + 46, 116 * share, 10, color, 5);
  const coin = (x: number, y: number) => box(x, y, 62, 15, GOLD, 7) + box(x + 6, y + 4, 50, 3, '#f6d58c', 1);
  return svg(
    552,
    400,
    `<ellipse cx="276" cy="356" rx="230" ry="22" fill="${tones.faint}"/>` +
      goal(26, 60, BLUE, 0.7) +
      goal(58, 158, GREEN, 0.45) +
      goal(26, 256, ACCENT, 0.85) +
      line('M402 140V60', GREEN, 9) +
      shape('M402 92Q402 34 464 30Q468 92 402 92Z', GREEN) +
      shape('M402 112Q398 62 340 62Q340 114 402 112Z', '#77bd8d') +
      box(300, 158, 204, 202, tones.edge, 38) +
      box(304, 162, 196, 194, tones.paper, 35) +
      box(322, 134, 160, 30, ACCENT, 10) +
      [0, 1, 2, 3, 4].map((row) => coin(330, 326 - row * 20) + coin(410, 326 - row * 20)).join('') +
      coin(370, 226) +
      coin(374, 190),
  );
}

/** A month with what has been paid, and what comes next. */
function drawManagedBills(tones: Tones) {
  const days = Array.from({ length: 20 }, (_, index) => {
    const [x, y] = [178 + (index % 5) * 52, 128 + Math.floor(index / 5) * 52];
    if ([2, 6, 9].includes(index)) return tick(x, y);
    return dot(x, y, [13, 17].includes(index) ? 13 : 5, [13, 17].includes(index) ? GOLD : tones.edge);
  });
  return svg(
    600,
    400,
    sheet(130, 40, 304, 300, tones) +
      box(132, 42, 300, 44, ACCENT, 14) +
      line('M200 28V58M364 28V58', tones.text, 10) +
      days.join('') +
      sheet(330, 230, 190, 120, tones) +
      box(350, 252, 80, 12, tones.text, 6) +
      box(350, 280, 150, 10, tones.faint, 5) +
      box(350, 310, 70, 22, GREEN, 11) +
      box(430, 310, 70, 22, tones.faint, 11),
  );
}

/** A card whose statement arrives by itself. */
function drawBillSync(tones: Tones) {
  return svg(
    600,
    400,
    `<g transform="rotate(-7 210 220)">${box(70, 130, 270, 172, BLUE, 18)}${box(70, 164, 270, 30, '#1f4d63')}` +
      `${box(94, 220, 44, 32, GOLD, 6)}${box(94, 270, 130, 10, '#b9d9e6', 5)}</g>` +
      line('M330 120Q400 70 440 120M425 116L442 124L448 104', ACCENT, 9) +
      sheet(340, 140, 190, 210, tones) +
      box(362, 166, 90, 12, tones.text, 6) +
      [0, 1, 2]
        .map((row) => box(362, 200 + row * 28, 84, 9, tones.faint, 4) + box(470, 200 + row * 28, 38, 9, tones.edge, 4))
        .join('') +
      tick(376, 312) +
      box(400, 307, 100, 11, GREEN, 5),
  );
}

/** Larger drawings for empty and explaining screens, by file name. */
export const ILLUSTRATIONS: Record<string, () => string> = {
  'goals-hero-light': () => drawGoalsHero(LIGHT),
  'goals-hero-dark': () => drawGoalsHero(DARK),
  'recurring-manage-bills': () => drawManagedBills(LIGHT),
  'recurring-bill-sync': () => drawBillSync(LIGHT),
};
