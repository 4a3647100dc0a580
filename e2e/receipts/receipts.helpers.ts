import type { FileChooser, Page } from '@playwright/test';
import sharp from 'sharp';
import { expect, type App } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';

export interface PaperReceipt {
  merchant: string;
  /** Titles and prices. */
  items: [string, number][];
  tax?: number;
  /** Today, unless given as "yyyy-MM-dd". */
  date?: string;
}

const LINE = 46;
const WIDTH = 30;

const money = (amount: number) => amount.toFixed(2);
const sumOf = ({ items, tax = 0 }: PaperReceipt) => items.reduce((sum, [, price]) => sum + price, tax);

function writeReceipt(receipt: PaperReceipt) {
  const { merchant, items, tax, date = new Date().toISOString().slice(0, 10) } = receipt;
  const [year, month, day] = date.split('-');
  const line = (label: string, amount: number) => label.padEnd(WIDTH - money(amount).length) + money(amount);
  return [
    merchant.toUpperCase(),
    '18 Alder Street',
    `${month}/${day}/${year}  10:24`,
    '',
    ...items.map(([title, price]) => line(title, price)),
    '',
    ...(tax ? [line('SUBTOTAL', sumOf(receipt) - tax), line('TAX', tax)] : []),
    line('TOTAL', sumOf(receipt)),
    '',
    'THANK YOU',
  ];
}

/** A photo of a receipt, as a JPEG. */
export function drawReceipt(receipt: PaperReceipt): Promise<Buffer> {
  const lines = writeReceipt(receipt);
  const height = (lines.length + 3) * LINE;
  const texts = lines.map(
    (text, index) => `<text x="60" y="${(index + 2) * LINE}" xml:space="preserve">${text.replace('&', '&amp;')}</text>`,
  );
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="780" height="${height}">
    <rect width="100%" height="100%" fill="#fbfaf6"/>
    <g font-family="DejaVu Sans Mono, Courier New, monospace" font-size="36" fill="#222">${texts.join('')}</g></svg>`;
  return sharp(Buffer.from(svg)).jpeg({ quality: 90 }).toBuffer();
}

/** The list of receipts, and the ways to new ones. */
export function receiptScreens(page: Page, app: App) {
  const detail = page.getByRole('dialog', { name: 'Receipt Details' });

  async function pickFiles(files: Parameters<FileChooser['setFiles']>[0]) {
    await button(page, 'Scan receipts').click();
    const chooser = page.waitForEvent('filechooser');
    await button(page, 'Select existing photos...').click();
    await (await chooser).setFiles(files);
  }

  return {
    detail,
    /** For what waits until a picture is read. */
    whileReading: { timeout: 60_000 },
    open: () => app.open('/scanned-receipts'),

    /** Its own buttons name the merchant as well, by a label. */
    row: (merchant: string | RegExp) =>
      page.getByRole('button', { name: merchant }).and(page.locator(':not([aria-label])')),

    pickFiles,

    /** Chooses pictures from the device; they are still to be sent. */
    async pick(...receipts: PaperReceipt[]) {
      const buffers = await Promise.all(receipts.map(drawReceipt));
      await pickFiles(
        buffers.map((buffer, index) => ({ name: `receipt-${index + 1}.jpg`, mimeType: 'image/jpeg', buffer })),
      );
    },

    /** Corrects one of the amounts on the details, as someone without a mouse does. */
    async correct(label: string, amount: string) {
      await detail.getByRole('button', { name: new RegExp(`^${label}: `) }).press('Enter');
      await expect(detail.getByRole('textbox', { name: label })).toBeFocused();
      await page.keyboard.type(amount);
      await page.keyboard.press('Enter');
      await expect(detail.getByRole('button', { name: `${label}: $${amount}. Edit` })).toBeFocused();
    },

    /** Makes a purchase that the bank has told of. */
    async buy(merchantName: string, dollars: number) {
      const { accounts, categories } = await app.graphql<Record<'accounts' | 'categories', { id: string }[]>>(
        '{ accounts { id } categories { id } }',
      );
      const date = new Date().toISOString().slice(0, 10);
      const input = { merchantName, date, amount: -dollars, accountId: accounts[0]?.id, categoryId: categories[0]?.id };
      await app.graphql(
        `mutation ($input: CreateTransactionMutationInput!) {
          createTransaction(input: $input) { transaction { id } errors { message } }
        }`,
        { input },
      );
    },
  };
}
