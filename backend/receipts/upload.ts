/*
 * Takes a receipt's picture from an uploaded form and stores it together with a thumbnail. The
 * work runs in two transactions, with the picture prepared between them, so neither stays open
 * during that step. Both refuse a receipt that isn't pending.
 */
import { MAX_FILE_SIZE_BYTES } from '../../common/rules/limits.ts';
import type { Context, Scope, Transact } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import { readForm, slowMemberRoute, type RestRequest } from '../frame/rest.ts';
import { deleteImage } from '../images/images.ts';
import { storePicture } from './pictures.ts';
import { prepareReceiptPicture } from './reading/receiptPicture.ts';
import { changeReceipt, requireReceipt } from './receipts.ts';

/** A picture, with what the parts of a form add to it. */
export const MAX_FORM_BYTES = MAX_FILE_SIZE_BYTES + 100_000;

const MAX_FILENAME_LENGTH = 100;

async function requireUnstarted(scope: Scope, id: string | undefined) {
  const receipt = await requireReceipt(scope, id);
  if (receipt.status !== 'pending') throw new Refusal('This receipt has its picture already.');
  return receipt;
}

/** Takes the one picture of a receipt that hasn't been started. Sent again, it takes the place of the first. */
async function upload(transact: Transact<Context>, request: RestRequest) {
  const { id } = request.params;
  const { householdId } = await transact((context) => requireUnstarted(context, id));
  const [file] = readForm(request).files('payload_0');
  if (!file) throw new Refusal('An upload needs a picture.');
  const { picture, thumbnail } = await prepareReceiptPicture(file.content, householdId);

  return transact(async (context) => {
    // Checked again, since the receipt may have been started or given another picture while this
    // one was prepared. `before` so names the pictures that are replaced now, not those of the
    // first look.
    const before = await requireUnstarted(context, id);
    // The ending goes before the name is cut to length: `scan.final.pdf` becomes `scan.final`,
    // while a bare `.jpg` leaves nothing and becomes `Receipt`.
    const receipt = await changeReceipt(context, before.id, {
      pictureId: await storePicture(context, picture),
      thumbnailId: await storePicture(context, thumbnail),
      filename: file.name.replace(/\.\w+$/, '').slice(0, MAX_FILENAME_LENGTH) || 'Receipt',
    });
    // The former pictures go only once the receipt points to the new ones.
    await deleteImage(context, before.pictureId);
    await deleteImage(context, before.thumbnailId);
    return { id: receipt.id, filename: receipt.filename };
  });
}

export const uploadRoute = slowMemberRoute('POST', '/retail-sync/:id/files', upload, {
  maxBodyBytes: MAX_FORM_BYTES,
});
