/*
 * Turns SVG files of the icon libraries into one table of single-path drawings, written as a
 * module. `readPath` finds a file by its `set/name` source, picks out shapes and attributes with
 * regular expressions, has `shapeToPath` rewrite each shape as path data, and joins the results.
 * `generateIcons` does so for the plain icons and aliases, then for filled forms, then for company
 * marks.
 */
import { readFileSync } from 'node:fs';
import { aliases, companies, feather, filled, lucide } from '../src/components/icons/iconList.ts';
import { writeGenerated } from './lib/writeGenerated.ts';

const FOLDERS: Record<string, string> = {
  feather: 'feather-icons/dist/icons',
  lucide: 'lucide-static/icons',
  simple: 'simple-icons/icons',
};

type Drawing = [name: string, layers: object[]];

/**
 * Only the shapes themselves are read: attributes of the `svg` element or of a group don't reach
 * the path.
 */
const SHAPE = /<(path|line|polyline|polygon|circle|ellipse|rect)\b([^>]*)>/g;
const ATTRIBUTE = /([\w-]+)="([^"]*)"/g;

/**
 * Drops the noise of floating-point sums: 0.1 + 0.2 becomes 0.3.
 */
const round = (value: number) => Number(value.toFixed(3));

/**
 * Two half arcs, because SVG draws nothing for an arc that ends where it starts. A circle at 12,
 * 12 with radius 10 becomes `M2 12a10 10 0 1 0 20 0a10 10 0 1 0 -20 0z`.
 */
function ellipseToPath(cx: number, cy: number, rx: number, ry: number) {
  const half = `a${rx} ${ry} 0 1 0`;
  return `M${round(cx - rx)} ${cy}${half} ${2 * rx} 0${half} ${-2 * rx} 0z`;
}

/**
 * Goes clockwise from just after the top left corner. Each side is shorter by the radius at both
 * ends, so a width of 18 with radius 2 gives `h14`. With radius 0 the corners are empty and the
 * sides meet.
 */
function rectToPath(x: number, y: number, width: number, height: number, radius: number) {
  const corner = (dx: number, dy: number) => (radius ? `a${radius} ${radius} 0 0 1 ${dx * radius} ${dy * radius}` : '');
  const [across, down] = [round(width - 2 * radius), round(height - 2 * radius)];
  return `M${x + radius} ${y}h${across}${corner(1, 1)}v${down}${corner(-1, 1)}h${-across}${corner(-1, -1)}v${-down}${corner(1, -1)}z`;
}

function shapeToPath(shape: string, attributes: Record<string, string>) {
  // A missing attribute counts as 0, which is also SVG's default for positions.
  const read = (name: string) => Number(attributes[name] ?? 0);
  switch (shape) {
    case 'line':
      return `M${read('x1')} ${read('y1')}L${read('x2')} ${read('y2')}`;
    case 'polyline':
      // After the first pair, SVG reads further pairs of an `M` as line ends, so the points need
      // no `L`.
      return `M${attributes.points}`;
    case 'polygon':
      return `M${attributes.points}z`;
    case 'circle':
      return ellipseToPath(read('cx'), read('cy'), read('r'), read('r'));
    case 'ellipse':
      return ellipseToPath(read('cx'), read('cy'), read('rx'), read('ry'));
    case 'rect':
      // A rect may state just one of its radii, which then holds for both directions.
      return rectToPath(read('x'), read('y'), read('width'), read('height'), read('rx') || read('ry'));
    default:
      // Joined to others, a relative start would go on from where the last shape ended.
      return attributes.d?.replace(/^m/, 'M0 0m');
  }
}

/** Reads a drawing ("feather/bell") as a single path, which is one native view to draw instead of several. */
function readPath(source: string) {
  const [set = '', name] = source.split('/');
  const svg = readFileSync(new URL(`../node_modules/${FOLDERS[set]}/${name}.svg`, import.meta.url), 'utf8');
  return [...svg.matchAll(SHAPE)]
    .map(([, shape = '', attributes = '']) =>
      shapeToPath(
        shape,
        Object.fromEntries([...attributes.matchAll(ATTRIBUTE)].map(([, key = '', value = '']) => [key, value])),
      ),
    )
    .join('');
}

/** Writes the drawings that src/components/icons/iconList.ts names. */
export function generateIcons() {
  // Later entries win: an alias replaces a library icon of the same name.
  const sources: Record<string, string> = {
    ...Object.fromEntries(feather.map((name) => [name, `feather/${name}`])),
    ...Object.fromEntries(lucide.map((name) => [name, `lucide/${name}`])),
    ...aliases,
  };
  // A filled form is drawn from the source of the plain icon with that name. If there is none, the
  // name itself is read as a `set/name` source.
  const drawings = Object.fromEntries([
    ...Object.entries(sources).map(([name, source]): Drawing => [name, [{ d: readPath(source) }]]),
    ...filled.map((name): Drawing => [`${name}-filled`, [{ d: readPath(sources[name] ?? name), paint: 'both' }]]),
    ...Object.entries(companies).map(([name, { slug, color }]): Drawing => [
      name,
      [{ d: readPath(`simple/${slug}`), paint: 'fill', color }],
    ]),
  ]);

  writeGenerated(
    'src/generated/icons.ts',
    `/* Written by scripts/generateIcons.ts. */\nexport const libraryDrawings = ${JSON.stringify(drawings, null, 1)} as const;\n`,
  );
}
