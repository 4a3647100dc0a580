/*
 * Sets, replaces and removes the member's picture, keeping the user's row and the stored image in
 * step. An upload is claimed before the row refers to it, and the former image is deleted only
 * after the row has let go of it.
 */
import type { Scope } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import { claimImage, deleteImage } from '../images/images.ts';
import { readMe } from './members.ts';

async function replacePicture(scope: Scope, pictureId: string | null) {
  const me = await readMe(scope);
  await scope.db.updateTable('user').set({ pictureId }).where('id', '=', me.id).execute();
  // Setting the same picture again must not delete it.
  if (me.pictureId !== pictureId) await deleteImage(scope, me.pictureId);
  return { ...me, pictureId };
}

/** Makes an upload the member's picture. */
export async function setPicture(scope: Scope, publicId: string) {
  await claimImage(scope, publicId, 'cloudinaryPublicId');
  return replacePicture(scope, publicId);
}

export async function deletePicture(scope: Scope, id: string) {
  // An outdated id, say from another device, must not remove a newer picture.
  if ((await readMe(scope)).pictureId !== id) throw new Refusal('This picture is no longer there.');
  await replacePicture(scope, null);
}
