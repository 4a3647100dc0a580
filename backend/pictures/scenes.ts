/** The colours of one drawing. `light`, `accent` and `deep` are for what it shows. */
interface Palette {
  sky: [top: string, bottom: string];
  sun: string;
  hills: [far: string, near: string];
  light: string;
  accent: string;
  deep: string;
}

const PALETTES = {
  dawn: {
    sky: ['#f7c8a0', '#fbe9d2'],
    sun: '#fff4dd',
    hills: ['#e2a07c', '#b9694f'],
    light: '#fffaf1',
    accent: '#d4553a',
    deep: '#5a2f2c',
  },
  sea: {
    sky: ['#8fc9d4', '#dff1ee'],
    sun: '#fffbe6',
    hills: ['#4f9fae', '#2a6f83'],
    light: '#fdfdf8',
    accent: '#ef8354',
    deep: '#17414f',
  },
  forest: {
    sky: ['#b7d5b0', '#eef5dd'],
    sun: '#fffdec',
    hills: ['#7fae7b', '#47795a'],
    light: '#fbfaee',
    accent: '#e0a03c',
    deep: '#24463a',
  },
  dusk: {
    sky: ['#5b5f97', '#e9a6a6'],
    sun: '#ffe3c2',
    hills: ['#7d5a8c', '#4a3c6b'],
    light: '#fdf2ea',
    accent: '#f2a65a',
    deep: '#2b2547',
  },
  sand: {
    sky: ['#f4dca8', '#fcf4df'],
    sun: '#fffdf3',
    hills: ['#e3b876', '#c28a4a'],
    light: '#fffbf0',
    accent: '#3f8f8a',
    deep: '#5b3d1e',
  },
  night: {
    sky: ['#1f2a4d', '#4f6d98'],
    sun: '#f6efd4',
    hills: ['#33496f', '#1c2b4a'],
    light: '#f3f0e4',
    accent: '#f0b65c',
    deep: '#101a33',
  },
} satisfies Record<string, Palette>;

export type PaletteName = keyof typeof PALETTES;

export const box = (x: number, y: number, width: number, height: number, fill: string, radius = 0) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}"/>`;

export const dot = (x: number, y: number, radius: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`;

export const shape = (path: string, fill: string) => `<path d="${path}" fill="${fill}"/>`;

export const line = (path: string, stroke: string, width = 10) =>
  `<path d="${path}" fill="none" stroke="${stroke}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;

/** What stands in the landscape, in the middle of 900 by 600, so that a square cut out of it shows it whole. */
export type Motif = (colors: Palette) => string;

/** The landscape with its motif, as the text of an SVG file. */
export function drawScene(paletteName: PaletteName, motif: Motif) {
  const colors: Palette = PALETTES[paletteName];
  const [top, bottom] = colors.sky;
  const [far, near] = colors.hills;
  return [
    '<svg xmlns="http://www.w3.org/2000/svg" width="900" height="600" viewBox="0 0 900 600">',
    `<linearGradient id="sky" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient>`,
    box(0, 0, 900, 600, 'url(#sky)'),
    dot(620, 170, 78, colors.sun),
    shape('M0 430C150 350 300 380 470 420S780 350 900 400V600H0Z', far),
    shape('M0 480C200 430 420 500 600 470S820 450 900 470V600H0Z', near),
    motif(colors),
    '</svg>',
  ].join('');
}
