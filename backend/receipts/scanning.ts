import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { defineJob, type Job, type JobScope } from '../frame/jobs.ts';
import { Refusal } from '../frame/refusal.ts';
import { readItemCategories } from './itemCategories.ts';
import { tryToMatch } from './matching.ts';
import { toHouseholdName } from './merchantNames.ts';
import { parseReceipt, type ReceiptContent } from './reading/parseReceipt.ts';
import { readReceipts } from './reading/readReceipts.ts';
import { copyPicture } from './pictures.ts';
import { changeReceipt, requireReceipt, type Receipt } from './receipts.ts';

const selectNext = ({ db }: Scope) =>
  db.selectFrom('receipt').selectAll().where('status', '=', 'in_progress').orderBy('startedAt').orderBy('id').limit(1);

/** One job of a household reads one receipt after the other. */
const queue = (scope: Scope) => scope.schedule(scanReceipts, null, { key: 'queue' });

/** Keeps what was read. Without any sum there is no receipt that anybody could use. */
export async function saveContent(scope: Scope, { id }: Receipt, content?: ReceiptContent) {
  const endedAt = scope.now().toISOString();
  if (content?.total === undefined) return changeReceipt(scope, id, { status: 'failed', endedAt });

  const { items, date, subtotal, tax, tip, fees, discount, giftCard, total } = content;
  const merchantName = content.merchantName ? await toHouseholdName(scope, content.merchantName) : null;
  const categoryOf = await readItemCategories(scope, content, merchantName);
  const rows = items.map((item, position) => ({
    id: newId(),
    receiptId: id,
    position,
    title: item.title,
    quantity: item.quantity,
    priceCents: item.price,
    totalCents: item.total,
    categoryId: categoryOf(item.title),
  }));
  await insertMany(scope.db, 'receiptItem', rows);
  return changeReceipt(scope, id, {
    status: 'pending_matches',
    merchantName,
    date,
    currency: content.currency ?? null,
    subtotalCents: subtotal,
    taxCents: tax,
    tipCents: tip,
    feesCents: fees,
    discountCents: discount,
    giftCardCents: giftCard,
    totalCents: total,
    isTotalGuessed: content.isTotalGuessed ?? false,
    mayHideAnother: content.mayHideAnother ?? false,
  });
}

/** Makes a further receipt for another one in the same picture. */
async function addBeside(scope: Scope, { vendor, createdAt, startedAt, pictureId, thumbnailId, filename }: Receipt) {
  const values = {
    ...{ id: newId(), vendor, createdAt, updatedAt: createdAt, startedAt, filename },
    pictureId: await copyPicture(scope, pictureId),
    thumbnailId: await copyPicture(scope, thumbnailId),
  };
  return scope.db.insertInto('receipt').values(values).returningAll().executeTakeFirstOrThrow();
}

/**
 * Ends the reading of a receipt, which may have been deleted meanwhile, and goes on with the next. Where its picture
 * tells no total, the text of its mail may.
 */
async function finish(scope: Scope, id: string, [ofPicture, ...others]: ReceiptContent[] = []) {
  const receipt = await scope.db
    .selectFrom('receipt')
    .selectAll()
    .where('id', '=', id)
    .where('status', '=', 'in_progress')
    .executeTakeFirst();
  if (receipt) {
    const { mailText } = receipt;
    const isInText = mailText && (ofPicture?.total === undefined || ofPicture.isTotalGuessed);
    const ofText = isInText ? parseReceipt(mailText, scope.today()) : undefined;
    const content = ofText?.total === undefined ? ofPicture : ofText;
    await tryToMatch(scope, await saveContent(scope, receipt, content));
    for (const other of others) {
      await tryToMatch(scope, await saveContent(scope, await addBeside(scope, receipt), other));
    }
  }
  if (await selectNext(scope).executeTakeFirst()) await queue(scope);
}

async function findNext(scope: JobScope) {
  const receipt = await selectNext(scope).executeTakeFirst();
  const picture = await scope.db
    .selectFrom('image')
    .select('content')
    .where('id', '=', receipt?.pictureId ?? '')
    .executeTakeFirst();
  return receipt && { ...receipt, picture: picture?.content, today: scope.today() };
}

export const scanReceipts: Job<null> = defineJob({
  name: 'receipts.scan',
  async run({ transact, signal }) {
    const next = await transact(findNext);
    if (!next) return;
    const { id, householdId, picture, today } = next;
    const contents = picture && (await readReceipts(picture, { householdId, today, signal }));
    await transact(async (scope) => {
      await finish(scope, id, contents);
    });
  },
  isWaitedFor: true,
  // The receipts behind it wait as well.
  pausesMs: [1000],
  async giveUp(scope) {
    const next = await selectNext(scope).executeTakeFirst();
    if (next) await finish(scope, next.id);
  },
});

/** Has a receipt read that has its picture, or the text of its mail. Started again, it goes on as it was. */
export async function startReceipt(scope: Scope, id: string) {
  const receipt = await requireReceipt(scope, id);
  if (receipt.status !== 'pending') return receipt;
  if (!receipt.pictureId && !receipt.mailText) throw new Refusal('This receipt has no picture yet.');
  await queue(scope);
  return changeReceipt(scope, id, { status: 'in_progress', startedAt: scope.now().toISOString() });
}
