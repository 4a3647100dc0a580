import { MAX_ATTACHMENTS_PER_TRANSACTION } from '../../common/rules/limits.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { optionalText } from '../frame/input.ts';
import { defineListLoader, defineRowLoader } from '../frame/loaders.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import type { TransactionAddAttachmentMutationInput } from '../generated/resolvers.ts';
import { claimImage, deleteImage } from '../images/images.ts';
import { requireTransaction } from './transactions.ts';

export const loadAttachment = defineRowLoader(({ db }, ids) =>
  db.selectFrom('attachment').selectAll().where('id', 'in', ids).execute(),
);

export const loadAttachmentsOf = defineListLoader(
  ({ db }, transactionIds) =>
    db.selectFrom('attachment').selectAll().where('transactionId', 'in', transactionIds).orderBy('id').execute(),
  (attachment) => attachment.transactionId,
);

export async function requireRoomForAttachment(scope: Scope, transactionId: string) {
  await requireTransaction(scope, transactionId);
  if ((await loadAttachmentsOf(scope, transactionId)).length >= MAX_ATTACHMENTS_PER_TRANSACTION) {
    throw new Refusal(`A transaction can have at most ${MAX_ATTACHMENTS_PER_TRANSACTION} attachments.`);
  }
}

/** Kind and size are those of the file that arrived, whatever the input says. Sent twice, it attaches once. */
export async function addAttachment(scope: Scope, input: TransactionAddAttachmentMutationInput) {
  const { transactionId, publicId } = input;
  const { extension, sizeBytes } = await claimImage(scope, publicId, 'publicId');
  const known = await scope.db.selectFrom('attachment').selectAll().where('publicId', '=', publicId).executeTakeFirst();
  if (known?.transactionId === transactionId) return known;
  if (known) throw new Refusal('This file is attached to another transaction.', { field: 'publicId' });

  await requireRoomForAttachment(scope, transactionId);
  const filename = optionalText(input.filename, 'filename') ?? 'Attachment';
  return scope.db
    .insertInto('attachment')
    .values({ id: newId(), transactionId, publicId, filename, extension, sizeBytes })
    .returningAll()
    .executeTakeFirstOrThrow();
}

async function remove(scope: Scope, attachments: Row<'attachment'>[]) {
  for (const { id, publicId } of attachments) {
    await scope.db.deleteFrom('attachment').where('id', '=', id).execute();
    await deleteImage(scope, publicId);
  }
}

export async function deleteAttachment(scope: Scope, id: string) {
  await remove(scope, [found(await loadAttachment(scope, id), 'attachment')]);
}

/** Deletes the files of these transactions and of their parts. */
export async function deleteAttachmentsOf(scope: Scope, transactionIds: string[]) {
  const parts = scope.db.selectFrom('transaction').select('id').where(isAmong('parentId', transactionIds));
  const attachments = await scope.db
    .selectFrom('attachment')
    .selectAll()
    .where((eb) => eb.or([isAmong('transactionId', transactionIds), eb('transactionId', 'in', parts)]))
    .execute();
  await remove(scope, attachments);
}
