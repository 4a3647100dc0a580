import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { chromium } from '@playwright/test';
import { run } from './run.ts';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome', 'chrome.exe'];
const USUAL_PLACES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
];

/** The browser for flows and pictures: the one in `QUORVAN_BROWSER`, an installed one, or else one that we fetch. */
export async function findBrowser(): Promise<string> {
  if (process.env.QUORVAN_BROWSER) return process.env.QUORVAN_BROWSER;

  const onPath = (process.env.PATH ?? '').split(delimiter).flatMap((folder) => NAMES.map((name) => join(folder, name)));
  const installed = [...onPath, ...USUAL_PLACES, chromium.executablePath()].find((file) => existsSync(file));
  if (installed) return installed;

  if (process.platform === 'linux' && process.arch === 'x64') {
    const { default: packaged } = await import('@sparticuz/chromium');
    return packaged.executablePath();
  }
  await run(['playwright', 'install', 'chromium']);
  return chromium.executablePath();
}
