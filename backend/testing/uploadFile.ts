import type { Client } from './client.ts';

export const PNG = Buffer.from('89504e470d0a1a0a', 'hex');

export interface UploadInfo {
  path: string;
  requestParams: Record<string, string | number>;
}

/** Uploads a file as the app does: with the given signed parameters, or with those for a business's logo. */
export async function uploadFile(url: string, client: Client, content: Buffer = PNG, info?: UploadInfo) {
  type Signed = { getCloudinaryUploadInfo: { info: UploadInfo } };
  const input = { entityType: 'businessEntity' };
  const { path, requestParams } =
    info ?? (await client.graphql<Signed>('Common_GetCloudinaryUploadInfo', { input })).getCloudinaryUploadInfo.info;

  const form = new FormData();
  form.append('file', new Blob([new Uint8Array(content)], { type: 'image/png' }), 'logo.png');
  for (const [name, value] of Object.entries(requestParams)) form.append(name, String(value));
  const response = await fetch(url + path, { method: 'POST', body: form });
  return { status: response.status, body: (await response.json()) as { public_id: string; secure_url: string } };
}
