/** Downloads a text as a file. The mark at its start tells spreadsheets that it is UTF-8. */
export function saveTextFile(fileName: string, parts: string[]) {
  const uri = URL.createObjectURL(new Blob(['\uFEFF', ...parts], { type: 'text/csv;charset=utf-8' }));
  const link = document.createElement('a');
  link.href = uri;
  link.download = fileName;
  link.click();
  // Some browsers only begin to read it after this turn.
  setTimeout(() => URL.revokeObjectURL(uri), 60_000);
}
