export type UploadFile = { uri: string; name: string; type: string };

/** Adds a picked file to a multipart form. Phones stream it from its address. */
export function appendFile(form: FormData, field: string, { uri, name, type }: UploadFile) {
  // React Native's form takes this record where the standard one takes a blob.
  form.append(field, { uri, name, type } as unknown as Blob);
  return Promise.resolve();
}
