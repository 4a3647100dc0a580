/*
 * Puts a file into each of four folders, deletes by address and then all at once, and checks after
 * both stages which files are left.
 */
import { Directory, File, Paths } from 'expo-file-system';
import { deleteCopies, deleteCopy, placeCopy } from './copies';

function write(folder: Directory, name: string) {
  folder.create({ idempotent: true, intermediates: true });
  const file = new File(folder, name);
  file.create();
  return file;
}

test('copies go one by one or all at once, and nothing else does', () => {
  const shared = placeCopy('a.jpg');
  shared.create();
  const statement = write(new Directory(Paths.document, 'Inbox'), 'My Card.csv');
  const photo = write(new Directory(Paths.cache, 'Camera'), 'b.jpg');
  const database = write(new Directory(Paths.document, 'SQLite'), 'app.db');
  const getLeft = () => [shared, statement, photo, database].filter(({ exists }) => exists);

  deleteCopy(shared.uri);
  // An iPhone has two ways to write the same folder.
  deleteCopy('/private/documents/Inbox/My Card.csv');
  // Its folder is not among those that are searched, so the name finds nothing.
  deleteCopy(database.uri);
  // This ends in ".." and not in the photo's name, so the photo stays until `deleteCopies`.
  deleteCopy(`${photo.uri}/..`);
  expect(getLeft()).toEqual([photo, database]);

  deleteCopies();
  expect(getLeft()).toEqual([database]);
});
