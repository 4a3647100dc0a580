import type { Corners, Point } from './findPaper.ts';

export interface GreyImage {
  width: number;
  height: number;
  pixels: Uint8Array;
}

const distance = (a: Point, b: Point) => Math.hypot(a[0] - b[0], a[1] - b[1]);

/** The sheet's size, seen from straight above. */
export const measureSheet = ([topLeft, topRight, bottomRight, bottomLeft]: Corners) => ({
  width: (distance(topLeft, topRight) + distance(bottomLeft, bottomRight)) / 2,
  height: (distance(topLeft, bottomLeft) + distance(topRight, bottomRight)) / 2,
});

/** Where a point of the unit square lies between the corners, as a camera sees it. */
export function projectFrom([a, b, c, d]: Corners) {
  const [dx1, dy1, dx2, dy2] = [b[0] - c[0], b[1] - c[1], d[0] - c[0], d[1] - c[1]];
  const [sumX, sumY] = [a[0] - b[0] + c[0] - d[0], a[1] - b[1] + c[1] - d[1]];
  const divisor = dx1 * dy2 - dx2 * dy1;
  const g = (sumX * dy2 - dx2 * sumY) / divisor;
  const h = (dx1 * sumY - sumX * dy1) / divisor;
  const across: Point = [b[0] - a[0] + g * b[0], b[1] - a[1] + g * b[1]];
  const down: Point = [d[0] - a[0] + h * d[0], d[1] - a[1] + h * d[1]];
  return (u: number, v: number): Point => {
    const depth = g * u + h * v + 1;
    return [(across[0] * u + down[0] * v + a[0]) / depth, (across[1] * u + down[1] * v + a[1]) / depth];
  };
}

/** Draws what lies between the corners as a rectangle, and white where the picture has ended. */
export function straighten(
  { width, height, pixels }: GreyImage,
  corners: Corners,
  size: { width: number; height: number },
): GreyImage {
  const project = projectFrom(corners);
  const result = new Uint8Array(size.width * size.height).fill(255);
  for (let row = 0; row < size.height; row++) {
    for (let column = 0; column < size.width; column++) {
      const [x, y] = project((column + 0.5) / size.width, (row + 0.5) / size.height);
      const [left, top] = [Math.floor(x - 0.5), Math.floor(y - 0.5)];
      if (left < 0 || top < 0 || left >= width - 1 || top >= height - 1) continue;
      const [right, below] = [x - 0.5 - left, y - 0.5 - top];
      const place = top * width + left;
      const upper = pixels[place]! * (1 - right) + pixels[place + 1]! * right;
      const lower = pixels[place + width]! * (1 - right) + pixels[place + width + 1]! * right;
      result[row * size.width + column] = upper * (1 - below) + lower * below;
    }
  }
  return { ...size, pixels: result };
}
