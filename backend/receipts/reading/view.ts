import sharp from 'sharp';

/** A part of a picture, in its own pixels. */
export interface Area {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** A part of a picture as seen from a distance: three bytes a pixel, red, green and blue. */
export interface View {
  width: number;
  height: number;
  pixels: Uint8Array;
}

/** Of a picture that is turned. */
const MAX_LENGTH = 3000;

// The other processors serve others.
sharp.concurrency(1);
sharp.cache(false);

const open = (picture: Uint8Array) => sharp(picture).autoOrient().flatten({ background: '#fff' });

export async function measurePicture(picture: Uint8Array): Promise<Area> {
  const { autoOrient } = await sharp(picture).metadata();
  return { left: 0, top: 0, ...autoOrient };
}

export async function look(picture: Uint8Array, area: Area, scale: number): Promise<View> {
  const [width, height] = [area.width, area.height].map((length) => Math.max(2, Math.round(length * scale)));
  const image = open(picture).extract(area).resize(width, height, { fit: 'fill' }).toColourspace('srgb');
  return { width: width!, height: height!, pixels: await image.raw().toBuffer() };
}

/** The same picture, turned clockwise. */
export async function turnPicture(picture: Uint8Array, radians: number) {
  const smaller = open(picture).resize(MAX_LENGTH, MAX_LENGTH, { fit: 'inside', withoutEnlargement: true });
  return smaller
    .rotate((radians * 180) / Math.PI, { background: '#888' })
    .jpeg({ quality: 95 })
    .toBuffer();
}
