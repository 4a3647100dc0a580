/*
 * Fills a sample household with receipts that look as if they had been photographed and read on
 * recent days. Each goes in as a row being read, then through the same `saveContent` that real
 * scans use, with prepared content in place of a reader's result. Those meant to be matched are
 * then tied to a purchase, so the sample's purchases have to be stored before this runs.
 */
import { readFile } from 'node:fs/promises';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import type { Sample } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { tieReceipt } from './matches.ts';
import { listCandidates } from './matching.ts';
import { storePicture } from './pictures.ts';
import type { ReceiptContent, ReceiptItem } from './reading/parseReceipt.ts';
import { saveContent } from './scanning.ts';

interface SampleReceipt {
  /**
   * The name without its ending: `kettle` stands for `kettle.jpg` and `kettle-thumbnail.jpg`.
   */
  picture: string;
  daysAgo: number;
  /** Belongs to one of the sample's purchases. */
  isMatched?: boolean;
  /**
   * Left out for a picture that couldn't be read, whose receipt ends as `failed`.
   */
  content?: ReceiptContent;
}

/**
 * Prices are in cents for one piece. `item('Postcards', 150, 3)` has a total of 450, which with
 * the book's 2495 makes the subtotal of 2945.
 */
const item = (title: string, price: number, quantity = 1): ReceiptItem => {
  return { title, quantity, price, total: quantity * price };
};

/** What the pictures in the folder show. They have no date, since the sample's days move with the calendar. */
const RECEIPTS: SampleReceipt[] = [
  {
    picture: 'books',
    daysAgo: 6,
    content: {
      merchantName: 'Alder Street Books',
      items: [item('Field Guide to Ferns', 2495), item('Postcards', 150, 3)],
      subtotal: 2945,
      total: 2945,
    },
  },
  {
    picture: 'kettle',
    daysAgo: 4,
    isMatched: true,
    content: {
      merchantName: 'The Copper Kettle',
      items: [
        item('Soup of the Day', 800, 2),
        item('Grilled Trout', 2400),
        item('Mushroom Risotto', 1950),
        item('Iced Tea', 350, 2),
        item('Apple Crumble', 550),
      ],
      subtotal: 7200,
      tip: 1440,
      total: 8640,
    },
  },
  {
    picture: 'barrel',
    daysAgo: 3,
    isMatched: true,
    content: {
      merchantName: 'Bulk Barrel',
      items: [
        item('Jasmine Rice 25 lb', 2499),
        item('Olive Oil 2 L', 2149),
        item('Salmon Fillets', 3175),
        item('Coffee Beans', 1350, 2),
        item('Cheddar Block', 1699),
        item('Laundry Detergent', 2499),
        item('Paper Towels 12 ct', 2199),
        item('Hand Soap', 504, 3),
      ],
      subtotal: 18_432,
      total: 18_432,
    },
  },
  { picture: 'blurred', daysAgo: 2 },
  {
    picture: 'wren',
    daysAgo: 1,
    content: {
      merchantName: 'Little Wren Coffee',
      items: [item('Oat Latte', 575, 2), item('Almond Croissant', 450)],
      subtotal: 1600,
      total: 1600,
    },
  },
];

/**
 * Resolved against this module, so the working directory doesn't matter.
 */
const readPicture = async (name: string) => ({
  content: await readFile(new URL(`./sample/${name}.jpg`, import.meta.url)),
  contentType: 'image/jpeg' as const,
  extension: 'jpg' as const,
});

/** Receipts in every state, stored as they were read. */
export async function addSampleReceipts(scope: Scope, { today }: Sample) {
  for (const { picture, daysAgo, isMatched, content } of RECEIPTS) {
    const date = shiftDay(today, { days: -daysAgo });
    const createdAt = `${date}T18:42:00.000Z`;
    const id = newId();
    // `saveContent` updates an existing row, so this comes first. It also moves the status on; a
    // row left `in_progress` would be picked up by the scanning job.
    const unread = await scope.db
      .insertInto('receipt')
      .values({
        id,
        vendor: 'user_import',
        status: 'in_progress',
        createdAt,
        updatedAt: createdAt,
        startedAt: createdAt,
        pictureId: await storePicture(scope, await readPicture(picture)),
        thumbnailId: await storePicture(scope, await readPicture(`${picture}-thumbnail`)),
        filename: 'receipt',
      })
      .returningAll()
      .executeTakeFirstOrThrow();
    // Without content, undefined is passed on rather than an object with only a date.
    const receipt = await saveContent(scope, unread, content && { ...content, date });
    // `saveContent` doesn't look for matches, so receipts without `isMatched` stay at
    // `pending_matches`. The same happens where no candidate turns up.
    const [purchase] = isMatched ? await listCandidates(scope, receipt) : [];
    if (purchase) await tieReceipt(scope, receipt, purchase);
  }
}
