import { crc32, deflateSync } from 'node:zlib';

const SIZE = 128;
const SHADES = 16;
const PNG_SIGNATURE = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);

/** A point's distance from a shape's edge, negative inside. The picture runs from -1 to 1, with y pointing down. */
type Shape = (x: number, y: number) => number;

const disc = (x: number, y: number, radius: number) => Math.hypot(x, y) - radius;

const bar = (x: number, y: number, halfHeight: number) => disc(x, Math.max(0, Math.abs(y) - halfHeight), 0.1);

const SHAPES = {
  ring: (x, y) => Math.min(Math.abs(disc(x, y, 0.44)) - 0.08, disc(x, y, 0.17)),
  leaf: (x, y) => Math.max(disc(x - 0.28, y - 0.28, 0.7), disc(x + 0.28, y + 0.28, 0.7)),
  peak: (x, y) => Math.max((2 * Math.abs(x) - y - 0.56) / Math.sqrt(5), y - 0.38, -disc(x, y - 0.4, 0.2)),
  waves: (x, y) => Math.max(Math.abs(Math.abs(y - 0.08 * Math.sin(x * 7)) - 0.19) - 0.085, Math.abs(x) - 0.52),
  bars: (x, y) => Math.min(bar(x + 0.32, y - 0.24, 0.1), bar(x, y - 0.12, 0.22), bar(x - 0.32, y, 0.34)),
  diamond: (x, y) => Math.abs((Math.abs(x) + Math.abs(y) - 0.46) / Math.SQRT2) - 0.085,
  moon: (x, y) => Math.max(disc(x, y, 0.5), -disc(x - 0.26, y + 0.16, 0.4)),
  clover: (x, y) => disc(Math.abs(x) - 0.24, Math.abs(y) - 0.24, 0.2),
} satisfies Record<string, Shape>;

export interface Mark {
  shape: keyof typeof SHAPES;
  /** As #rrggbb. */
  color: string;
}

function chunk(type: string, data: Uint8Array) {
  const body = Buffer.concat([Buffer.from(type), data]);
  const framed = Buffer.alloc(body.length + 8);
  framed.writeUInt32BE(data.length);
  body.copy(framed, 4);
  framed.writeUInt32BE(crc32(body), body.length + 4);
  return framed;
}

function draw({ shape, color }: Mark) {
  // Eight bits a pixel, each an index into a palette that runs from the colour to white.
  const header = Buffer.from([0, 0, 0, SIZE, 0, 0, 0, SIZE, 8, 3, 0, 0, 0]);
  const channels = [...Buffer.from(color.slice(1), 'hex')];
  const palette = Array.from({ length: SHADES }, (_, shade) =>
    channels.map((channel) => Math.round(channel + ((255 - channel) * shade) / (SHADES - 1))),
  );
  // Each line begins with one byte more: its filter, which is none.
  const lines = Buffer.alloc(SIZE * (SIZE + 1));
  const toUnit = (pixel: number) => (2 * pixel + 1) / SIZE - 1;
  for (let row = 0; row < SIZE; row++) {
    for (let column = 0; column < SIZE; column++) {
      const cover = 0.5 - (SHAPES[shape](toUnit(column), toUnit(row)) * SIZE) / 2;
      lines[row * (SIZE + 1) + column + 1] = Math.round(Math.min(1, Math.max(0, cover)) * (SHADES - 1));
    }
  }
  return Buffer.concat([
    PNG_SIGNATURE,
    chunk('IHDR', header),
    chunk('PLTE', Buffer.from(palette.flat())),
    chunk('IDAT', deflateSync(lines)),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

const drawn = new Map<string, Buffer<ArrayBuffer>>();

/** The logo of a made-up company as a PNG: a white shape on its colour. */
export function drawMark(mark: Mark) {
  const key = mark.shape + mark.color;
  const png = drawn.get(key) ?? draw(mark);
  drawn.set(key, png);
  return png;
}
