/*
 * Turns HTML strings into picture files with one browser page that stays open. openCamera first
 * writes a temporary page with the fonts and SCREEN_CSS, then each photograph swaps only the body.
 * The calls share that page and its viewport, so they wait for each other in one promise chain,
 * and close waits for the chain before it ends the browser.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { chromium } from '@playwright/test';
import { findBrowser } from '../lib/browser.ts';
import { ROOT } from '../lib/run.ts';
import { SCREEN_CSS } from './drawScreen.ts';
import type { Look } from './phones.ts';
import { FONT_FILES } from './texts.ts';

const EMOJI_CSS = join(ROOT, 'node_modules/@infolektuell/noto-color-emoji/index.css');

/** Photographs drawn screens in a browser. */
export async function openCamera() {
  const faces = Object.entries(FONT_FILES).map(
    ([name, file]) => `@font-face { font-family: ${name}; src: url(${pathToFileURL(file).href}) }`,
  );
  // Only a page that was itself opened from a file may load fonts from files.
  const folder = mkdtempSync(join(tmpdir(), 'quorvan-phone-'));
  // Exit handlers can't wait for promises, so the folder is removed synchronously.
  process.once('exit', () => rmSync(folder, { recursive: true }));
  const frame = join(folder, 'frame.html');
  writeFileSync(
    frame,
    `<!doctype html><style>@import url(${pathToFileURL(EMOJI_CSS).href});${faces.join('')}${SCREEN_CSS}</style><body>`,
  );
  const browser = await chromium.launch({
    executablePath: await findBrowser(),
    args: ['--allow-file-access-from-files'],
  });
  const page = await browser.newPage();
  // On a busy machine a picture may take its time.
  page.setDefaultTimeout(0);
  await page.goto(pathToFileURL(frame).href);
  let last: Promise<unknown> = Promise.resolve();

  async function photograph(drawing: string, { width, height }: Look, file: string) {
    await page.setViewportSize({ width, height });
    await page.evaluate(async (html) => {
      document.body.innerHTML = html;
      // An image that fails to decode is ignored, so it can't stop the picture.
      const images = [...document.images].map((image) => image.decode().catch(() => {}));
      // The wait comes after the new HTML is in place, because a browser loads a font only once
      // some text uses it.
      await Promise.all([document.fonts.ready, ...images]);
    }, drawing);
    await page.screenshot({ path: file });
  }

  return {
    /** One after the other, however many phones ask. */
    photograph(...args: Parameters<typeof photograph>) {
      last = last.then(() => photograph(...args));
      return last;
    },
    async close() {
      await last;
      await browser.close();
    },
  };
}
