import type { UploadFile } from './formFile';

/** Adds a picked file to a multipart form. The browser's pickers give "blob:" and "data:" addresses. */
export async function appendFile(form: FormData, field: string, { uri, name, type }: UploadFile) {
  const content = await (await fetch(uri)).blob();
  form.append(field, new File([content], name, { type }));
}
