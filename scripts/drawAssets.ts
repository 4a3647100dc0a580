// Draws everything in assets/ from the brand mark and the tokens, and the logos of the placeholder samples. Its output is
// committed: run it (`npx node scripts/drawAssets.ts`) only after changing the mark, a logo, the brand colour or the fonts.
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
const [ink, chalk] = scales.gray(12);
const [, night] = scales.gray(2);

/** The mark in the middle of a square of 100, at the given width. */
function mark(width: number, color: string) {
  const scale = width / 28;
  // The tail weighs little, so the bowl is nudged towards the middle.
  const transform = `translate(${50 - 13.8 * scale} ${50 - 12 * scale}) scale(${scale})`;
  return `<path d="${MARK_PATH}" fill="${color}" fill-rule="evenodd" transform="${transform}"/>`;
}

const tile = (radius: number, color = copper) => `<rect width="100" height="100" rx="${radius}" fill="${color}"/>`;

const PICTURES: [file: string, pixels: number, drawing: string][] = [
  ['icon.png', 1024, tile(0) + mark(62, paper)],
  ['adaptive-icon.png', 1024, mark(42, paper)],
  ['splash.png', 512, mark(64, copper)],
  // Of a notification's icon, Android draws the shape alone.
  ['notification.png', 96, mark(88, '#fff')],
  ['favicon.png', 96, tile(22) + mark(72, paper)],
  ['brand/square-color.png', 192, tile(22) + mark(62, paper)],
];

/** Equal bands from the top of the mark to its foot. */
function bands(colors: string[]) {
  const stops = colors.flatMap((color, index) =>
    [index, index + 1].map((edge) => `<stop offset="${edge / colors.length}" stop-color="${color}"/>`),
  );
  return `<linearGradient id="bands" x2="0" y2="1">${stops.join('')}</linearGradient>`;
}

const appIcon = (ground: string, color = paper) => tile(0, ground) + mark(62, color);

/** The home-screen icons that people choose from, under the names by which the system knows them. */
const APP_ICONS = {
  'AppIcon-Default': appIcon(copper),
  'AppIcon-Dark': appIcon(night, scales.orange(11)[1]),
  'AppIcon-Light': appIcon(paper, copper),
  'AppIcon-Red': appIcon(scales.red(9)[0]),
  'AppIcon-Blue': appIcon(scales.blue(9)[0]),
  'AppIcon-Green': appIcon(scales.green(9)[0]),
  'AppIcon-Purple': appIcon(scales.purple(9)[0]),
  'AppIcon-Pink': appIcon(scales.pink(9)[0]),
  'AppIcon-Indigo': appIcon(scales.indigo(9)[0]),
  'AppIcon-Black': appIcon('#000', chalk),
  'AppIcon-Yellow': appIcon(scales.yellow(9)[0], ink),
  'AppIcon-Mint': appIcon(scales.mint(9)[0], ink),
  'AppIcon-Sky': appIcon(scales.sky(9)[0], ink),
  'AppIcon-Lime': appIcon(scales.lime(9)[0], ink),
  'AppIcon-Pride':
    bands(['#e5484d', '#f76b15', '#ffc53d', '#30a46c', '#3e8ef7', '#8e4ec6']) + appIcon(night, 'url(#bands)'),
};

const sampleLogo = (color: string, path: string, width = 9) =>
  `<rect width="100" height="100" rx="10" fill="${color}"/>` +
  `<path d="${path}" fill="none" stroke="#fff" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;

/** Marks of our own for the institutions that the placeholder samples name, whose real logos aren't ours to ship. */
const SAMPLE_LOGOS = {
  WELLS_FARGO: sampleLogo('#8f3b2e', 'M28 64C38 64 40 36 50 36S62 64 72 64'),
  CHASE: sampleLogo('#1f5f99', 'M50 28L72 50L50 72L28 50Z'),
  AMEX: sampleLogo('#2b7a78', 'M30 40H70M30 50H56M30 60H70', 7),
  WEALTHFRONT: sampleLogo('#5a4a9c', 'M28 66L44 46L54 56L72 34'),
  ROBINHOOD: sampleLogo('#3f7d3a', 'M34 68C30 44 46 30 68 32C70 54 56 70 34 68ZM34 68L54 46', 7),
};

async function drawPictures() {
  const browser = await chromium.launch({ executablePath: await findBrowser() });
  const page = await browser.newPage();
  async function draw(pixels: number, drawing: string) {
    await page.setViewportSize({ width: pixels, height: pixels });
    await page.setContent(`<body style="margin:0"><svg viewBox="0 0 100 100" style="display:block">${drawing}</svg>`);
    return page.screenshot({ omitBackground: true });
  }

  for (const [file, pixels, drawing] of PICTURES) writeFileSync(`assets/${file}`, await draw(pixels, drawing));

  mkdirSync('assets/appIcons/small', { recursive: true });
  for (const [name, drawing] of Object.entries(APP_ICONS)) {
    writeFileSync(`assets/appIcons/${name}.png`, await draw(1024, drawing));
    writeFileSync(`assets/appIcons/small/${name}.png`, await draw(240, drawing));
  }

  const logos: Record<string, string> = {};
  for (const [name, drawing] of Object.entries(SAMPLE_LOGOS)) {
    logos[name] = (await draw(256, drawing)).toString('base64');
  }
  writeFileSync('src/lib/placeholder/fixtures/sampleLogos.json', `${JSON.stringify(logos, null, 2)}\n`);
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
  // Whoever gets the fonts gets their license with them.
  for (const font of ['inter', 'source-serif-4']) {
    copyFileSync(`${FONT_PACKAGES}/${font}/LICENSE_FONT`, `assets/fonts/${font}.license.txt`);
  }
}

await Promise.all([drawPictures(), cutFonts()]);
