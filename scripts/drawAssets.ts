// Draws everything in assets/ from the brand mark and the tokens. Its output is committed: run it
// (`npx node scripts/drawAssets.ts`) only after changing the mark, the brand colour or the fonts.
import { copyFileSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { range } from 'es-toolkit';
import subsetFont from 'subset-font';
import { MARK_PATH } from '../src/components/icons/brandMark.ts';
import { scales } from '../src/theme/colorSource.ts';
import { COMMON_CHARACTERS, type FontFaceName } from '../src/theme/tokens.ts';
import { findBrowser } from './lib/browser.ts';

const FONT_PACKAGES = 'node_modules/@expo-google-fonts';
const FONT_FILES: Record<FontFaceName, string> = {
  'QuorvanSans-Book': 'inter/400Regular/Inter_400Regular.ttf',
  'QuorvanSans-Medium': 'inter/500Medium/Inter_500Medium.ttf',
  'QuorvanSans-Bold': 'inter/600SemiBold/Inter_600SemiBold.ttf',
  'QuorvanSerif-Book': 'source-serif-4/400Regular/SourceSerif4_400Regular.ttf',
  'QuorvanSerif-Medium': 'source-serif-4/500Medium/SourceSerif4_500Medium.ttf',
};

const [copper] = scales.orange(9);
const [paper] = scales.orange(2);

/** The mark in the middle of a square of 100, at the given width. */
function mark(width: number, color: string) {
  const scale = width / 28;
  // The tail weighs little, so the bowl is nudged towards the middle.
  const transform = `translate(${50 - 13.8 * scale} ${50 - 12 * scale}) scale(${scale})`;
  return `<path d="${MARK_PATH}" fill="${color}" fill-rule="evenodd" transform="${transform}"/>`;
}

const tile = (radius: number) => `<rect width="100" height="100" rx="${radius}" fill="${copper}"/>`;

const PICTURES: [file: string, pixels: number, drawing: string][] = [
  ['icon.png', 1024, tile(0) + mark(62, paper)],
  ['adaptive-icon.png', 1024, mark(42, paper)],
  ['splash.png', 512, mark(64, copper)],
  ['favicon.png', 96, tile(22) + mark(72, paper)],
  ['brand/square-color.png', 192, tile(22) + mark(62, paper)],
];

async function drawPictures() {
  const browser = await chromium.launch({ executablePath: await findBrowser() });
  const page = await browser.newPage();
  for (const [file, pixels, drawing] of PICTURES) {
    await page.setViewportSize({ width: pixels, height: pixels });
    await page.setContent(`<body style="margin:0"><svg viewBox="0 0 100 100" style="display:block">${drawing}</svg>`);
    await page.screenshot({ path: `assets/${file}`, omitBackground: true });
  }
  await browser.close();
}

async function cutFonts() {
  const characters = String.fromCodePoint(...COMMON_CHARACTERS.flatMap(([first, last]) => range(first, last + 1)));
  const options = { targetFormat: 'woff2', noHinting: true, keepFeatures: ['kern', 'liga', 'calt', 'tnum', 'ccmp'] };
  mkdirSync('assets/fonts', { recursive: true });
  for (const [face, file] of Object.entries(FONT_FILES)) {
    const whole = readFileSync(`${FONT_PACKAGES}/${file}`);
    writeFileSync(`assets/fonts/${face}.woff2`, await subsetFont(whole, characters, options));
  }
  for (const family of ['inter', 'source-serif-4']) {
    copyFileSync(`${FONT_PACKAGES}/${family}/LICENSE_FONT`, `assets/fonts/LICENSE-${family}.txt`);
  }
}

await Promise.all([drawPictures(), cutFonts()]);
