/*
 * Turns colour roles, hue scales and size tokens into a stylesheet, a module of tables for the app
 * and another for the server. Nested roles are flattened and scales listed step by step into
 * `[name, pair]` entries, whose pair holds the light value at index 0 and the dark one at 1.
 * `declare` then writes a table as lines, of CSS or of exports, so the outputs agree on names and
 * values.
 */
import { readFileSync } from 'node:fs';
import { kebabCase, mapValues } from 'es-toolkit';
import { ACCOUNT_TYPE_COLORS } from '../common/rules/accountTypes.ts';
import { MARK_PATH } from '../src/components/icons/brandMark.ts';
import { roles, scales, type ColorPair, type ColorTree } from '../src/theme/colorSource.ts';
import { columnPx, fontFaces, radiusPx, shadowScale, spacePx, textScale, toBrowserFonts } from '../src/theme/tokens.ts';
import { writeGenerated } from './lib/writeGenerated.ts';

const NOTICE = '/* Written by scripts/generateTheme.ts from src/theme. */';

type NamedPair = [name: string, pair: ColorPair];

/**
 * Pairs are arrays and branches are plain objects, which is what tells `flatten` where to stop.
 */
const isPair = (value: ColorPair | ColorTree): value is ColorPair => Array.isArray(value);

/**
 * The path gathers the keys on the way down, each in kebab case: a pair under `textMuted` and then
 * `onCard` would be named `text-muted-on-card`.
 */
function flatten(tree: ColorTree, path: string[] = []): NamedPair[] {
  return Object.entries(tree).flatMap(([key, value]): NamedPair[] => {
    const names = [...path, kebabCase(key)];
    return isPair(value) ? [[names.join('-'), value]] : flatten(value, names);
  });
}

/**
 * Steps count from 1 to 12. The separator '-' gives `orange-1`, for CSS variables, and an empty
 * one gives `orange1`, for keys in code.
 */
const listSteps = (separator: string) =>
  Object.entries(scales).flatMap(([hue, scale]) =>
    Array.from({ length: 12 }, (_, index): NamedPair => [`${hue}${separator}${index + 1}`, scale(index + 1)]),
  );

const declare = <Value>(table: Record<string, Value>, toLine: (name: string, value: Value) => string) =>
  Object.entries(table)
    .map(([name, value]) => toLine(name, value))
    .join('\n');

/**
 * Both sides are written from the same lists, so the light and dark variants declare the same
 * variables and differ only in values.
 */
function writeColorVariables(side: 0 | 1) {
  return [
    ...flatten(roles).map(([name, pair]) => `--color-${name}: ${pair[side]};`),
    ...listSteps('-').map(([name, pair]) => `--${name}: ${pair[side]};`),
  ].join('\n');
}

/**
 * The fonts are declared twice: by face name for the whole theme, then under the web variant as
 * `toBrowserFonts` gives them. Shadows refer to a colour variable instead of holding a value, so
 * they follow the variant in force.
 */
function writeCss() {
  return `${NOTICE}
@theme {
--spacing: 4px;
${declare(spacePx, (name, points) => `--spacing-${name}: ${points}px;`)}
${declare(radiusPx, (name, points) => `--radius-${name}: ${points}px;`)}
${declare(columnPx, (name, points) => `--container-${name}: ${points}px;`)}
${declare(fontFaces, (name, face) => `--font-${name}: '${face}';`)}
${declare(
  textScale,
  (name, { fontSize, lineHeight, letterSpacing }) =>
    `--text-${name}: ${fontSize}px; --text-${name}--line-height: ${lineHeight}px; --text-${name}--letter-spacing: ${letterSpacing}px;`,
)}
${declare(shadowScale, (name, [geometry, color]) => `--shadow-${name}: ${geometry} var(--color-${color});`)}
--tracking-tighter: -0.5px; --tracking-tight: -0.25px; --tracking-wide: 0.25px; --tracking-wider: 0.6px;
}

@layer theme {
:root {
@variant light {
${writeColorVariables(0)}
}
@variant dark {
${writeColorVariables(1)}
}
@variant web {
${declare(fontFaces, (name, face) => `--font-${name}: ${toBrowserFonts(face)};`)}
}
}
}
`;
}

/**
 * `semanticTree` keeps the nesting and the spelling of the keys, while `semantic` has the flat
 * kebab-case names that the CSS variables use.
 */
function writeModule() {
  const tables = {
    newPalette: Object.fromEntries(listSteps('')),
    semanticTree: roles,
    semantic: Object.fromEntries(flatten(roles)),
  };
  return `${NOTICE}\n${declare(tables, (name, table) => `export const ${name} = ${JSON.stringify(table)} as const;`)}\n`;
}

/** The faces go into the page itself: its text is never drawn twice, and it needs no second answer. */
function writeFontFace(name: string) {
  // These are the files that scripts/drawAssets.ts cuts, so a new face has to be drawn there
  // before it can be embedded. The path starts from this script, so the working folder doesn't
  // matter.
  const font = readFileSync(new URL(`../assets/fonts/${name}.woff2`, import.meta.url), 'base64');
  return `@font-face { font-family: ${name}; src: url(data:font/woff2;base64,${font}); }`;
}

function writeServerModule() {
  // Typed as partial because a step is looked up by a plain string. One that no scale has gives an
  // empty colour below; otherwise index 0 takes the light value.
  const steps: Partial<Record<string, readonly string[]>> = Object.fromEntries(listSteps(''));
  // Every face listed here adds its whole font to the module as base64 text, so the list decides
  // much of its size.
  const [sans, sansMedium, serif] = ['primary-book', 'primary-medium', 'secondary-medium'] as const;
  const tables = {
    colors: Object.fromEntries(flatten(roles)),
    // As the app's charts have them in a light theme.
    accountTypeColors: mapValues(ACCOUNT_TYPE_COLORS, (step) => steps[step]?.[0] ?? ''),
    fontFaces: [sans, sansMedium, serif].map((face) => writeFontFace(fontFaces[face])).join('\n'),
    markPath: MARK_PATH,
  };
  return `${NOTICE}\n${declare(tables, (name, table) => `export const ${name} = ${JSON.stringify(table)} as const;`)}\n`;
}

/**
 * Writes the design tokens in the two forms that the app reads, CSS variables for classes and tables for code, and for
 * the server's own pages.
 */
export function generateTheme() {
  writeGenerated('src/generated/theme.css', writeCss());
  writeGenerated('src/generated/colors.ts', writeModule());
  writeGenerated('backend/generated/look.ts', writeServerModule());
}
