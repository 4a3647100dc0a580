import { APIError } from '@/lib/errors/errors';
import { settings } from '@/lib/settings';
import { appendFile, type UploadFile } from '@/platform/formFile';

import { type HttpRequest, isSuccess, resolveUrl, sendRequest } from './http';
import { getSession } from './session';

/** The file first, then the parameters that the backend signed. */
export async function generateFormDataForUpload(file: UploadFile, requestParams: object) {
  const form = new FormData();
  await appendFile(form, 'file', file);
  for (const [name, value] of Object.entries(requestParams)) {
    if (name !== '__typename' && value != null) form.append(name, String(value));
  }
  return form;
}

/** Where an uploaded picture can be seen. Without a host of its own, the household server shows it as it is. */
export function getImageUrl(publicId: string, { transformation }: { transformation: string }) {
  const { imageDeliveryUrl } = settings;
  return imageDeliveryUrl
    ? `${imageDeliveryUrl}/image/upload/t_${transformation}/${publicId}`
    : resolveUrl(getSession().apiUrl, `images/${publicId}`);
}

/** The image host's upload API. The signature lets a request in, so none of the app's headers is sent. */
export const CloudinaryRestApi = {
  async post<T = { public_id: string }>(
    path: string,
    form: FormData,
    { onUploadProgress }: Pick<HttpRequest, 'onUploadProgress'> = {},
  ) {
    const baseUrl = settings.imageHostUrl || getSession().apiUrl;
    const url = resolveUrl(baseUrl, path);
    const response = await sendRequest({ method: 'POST', url, body: form, onUploadProgress });
    if (!isSuccess(response.status)) throw new APIError(response);
    return { status: response.status, data: response.data as T };
  },
};
