import { showErrorAlert } from '@/lib/errors/alerts';
import { chooseFile } from '@/platform/filePicker';

// A system that knows no media type for the file's ending calls it a plain text.
const FILE_TYPES = ['text/csv', 'text/comma-separated-values', 'text/plain'];

export interface StatementFile {
  filepath: string;
  filename?: string;
}

/** Gives nothing when no file was chosen. */
export async function chooseStatement(): Promise<StatementFile | undefined> {
  const file = await chooseFile(FILE_TYPES).catch(showErrorAlert);
  return file ? { filepath: file.uri, filename: file.fileName } : undefined;
}
