/*
 * Compares our merge, which rewrites tokens into bracketed values, with a slower one that has been
 * taught the tokens. The classes come from the app's own sources, so a newly used class is covered
 * without a change here.
 */
import { globSync, readFileSync } from 'node:fs';
import { extendTailwindMerge } from 'tailwind-variants/config';
import { cn, tv } from './classNames';
import { columnPx, radiusPx, shadowScale, spacePx, textScale } from './tokens';

/** The same merge, taught our tokens. */
const mergeTaught = extendTailwindMerge({
  extend: {
    theme: {
      text: Object.keys(textScale),
      spacing: Object.keys(spacePx),
      container: Object.keys(columnPx),
      radius: Object.keys(radiusPx),
      shadow: Object.keys(shadowScale),
    },
  },
});

/**
 * Takes every quoted piece of text in the components and splits it into words. A word counts as a
 * class if the taught merge drops its first copy in "word x word"; unknown words stay twice.
 */
function readClasses() {
  const texts = globSync('src/**/*.tsx').flatMap(
    (file) => readFileSync(file, 'utf8').match(/(?<=['"`])[^'"`\n]+/g) ?? [],
  );
  const words = new Set(texts.flatMap((text) => text.split(/\s+/)));
  // Only a class gives way to another one of its kind.
  return [...words].filter((word) => word && mergeTaught(`${word} x ${word}`) === `x ${word}`);
}

test('of all classes that the app uses, each gives way to the same others as where the merge knows our tokens', () => {
  const classes = readClasses();
  // Without this an empty scan would pass the loop below.
  expect(classes).toEqual(expect.arrayContaining(['p-gutter', 'text-20', 'shadow-inset', 'max-w-form']));
  // Each round moves ten more classes from the front to the end, so that many pairs also meet in
  // the opposite order.
  for (let first = 0; first < classes.length; first += 10) {
    const all = [...classes.slice(first), ...classes.slice(0, first)].join(' ');
    expect(cn(all)).toBe(mergeTaught(all));
  }
});

test('the later class stays, in variants too', () => {
  expect(cn('p-default text-20', ['text-content-secondary', { 'p-xl': true, 'p-sm': false }])).toBe(
    'text-20 text-content-secondary p-xl',
  );
  expect(tv({ base: 'p-default shadow-sm', variants: { isRoomy: { true: 'p-xl' } } })({ isRoomy: true })).toBe(
    'shadow-sm p-xl',
  );
});
