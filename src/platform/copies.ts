import { attempt } from 'es-toolkit';
import { Directory, File, Paths } from 'expo-file-system';

const OWN_FOLDER = 'copies';

/** Of the cache: this one's own, and those of the camera, the pickers, the smaller copies and the share sheet. */
const CACHE_FOLDERS = [OWN_FOLDER, 'Camera', 'DocumentPicker', 'Download', 'ImageManipulator', 'ImagePicker'];

function listCopies() {
  const folders = CACHE_FOLDERS.map((name) => new Directory(Paths.cache, name));
  // An iPhone puts there, among what it backs up, the files that other apps open in this one.
  const inbox = new Directory(Paths.document, 'Inbox');
  return [...folders, inbox].flatMap((folder) => (folder.exists ? folder.list() : []));
}

/** A place for a copy of something personal, such as a receipt on its way to the server. */
export function placeCopy(name: string): File {
  const folder = new Directory(Paths.cache, OWN_FOLDER);
  folder.create({ idempotent: true, intermediates: true });
  return new File(folder, name);
}

/** Deletes a copy that has served its purpose. Links from outside name files too, and can reach no other file by it. */
export function deleteCopy(uri: string) {
  const name = Paths.basename(uri);
  // One that can't be deleted now goes with the next sign-out.
  attempt(() => listCopies().forEach((copy) => copy.name === name && copy.delete()));
}

/** Deletes the copies of all that people have photographed, chosen, been sent or shared. */
export const deleteCopies = () => listCopies().forEach((copy) => copy.delete());
