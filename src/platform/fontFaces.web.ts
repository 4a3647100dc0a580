import { memoize } from 'es-toolkit';

const addresses = new Map<FontFace, string>();

const RETRY_DELAY_MS = 10_000;

/** Gives the page a face whose file the browser fetches only once a text needs one of its characters. */
export function addFontFace(name: string, address: string, unicodeRange: string) {
  // Claiming every weight keeps the browser from thickening a face by itself.
  const face = new FontFace(name, `url("${address}")`, { unicodeRange, weight: '100 900' });
  addresses.set(face, address);
  document.fonts.add(face);
  // A browser never fetches the file of a face twice.
  face.loaded.catch(() => setTimeout(() => replaceFace(face, address), RETRY_DELAY_MS));
  return face;
}

function replaceFace(face: FontFace, address: string) {
  document.fonts.delete(face);
  addresses.delete(face);
  addFontFace(face.family, address, face.unicodeRange);
}

const readAsDataAddress = memoize(async (address: string) => {
  const file = await (await fetch(address)).blob();
  return new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onloadend = () =>
      typeof reader.result === 'string' ? resolve(reader.result) : reject(new Error('A font could not be read'));
    reader.readAsDataURL(file);
  });
});

/** "U+30-39, U+a9" holds "7" and "©". */
function holdsAny(unicodeRange: string, characters: readonly number[]) {
  const ranges = unicodeRange.split(',').map((range) => {
    const [first = 0, last = first] = range
      .slice(range.indexOf('+') + 1)
      .split('-')
      .map((end) => parseInt(end, 16));
    return [first, last] as const;
  });
  return characters.some((character) => ranges.some(([first, last]) => first <= character && character <= last));
}

/** The faces that a text is drawn with, as a style sheet that needs no further file. */
export async function embedFontFaces(text: string) {
  // The emoji faces are large, and hold the digits as well, for keycaps. No text needs its own face for digits alone.
  const characters = [...new Set(text.replace(/[\d#*]/g, ''))].map((character) => character.codePointAt(0) ?? 0);
  const rules = [...addresses]
    .filter(([{ status, unicodeRange }]) => status === 'loaded' && holdsAny(unicodeRange, characters))
    .map(async ([{ family, weight, unicodeRange }, address]) => {
      const source = await readAsDataAddress(address);
      return `@font-face{font-family:${family};font-weight:${weight};unicode-range:${unicodeRange};src:url(${source})}`;
    });
  return (await Promise.all(rules)).join('\n');
}
