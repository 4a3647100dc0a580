/*
 * Gathers the REST calls into groups by theme, built on the shared client, so addresses and form
 * layouts stay in one place. Failures reject with the client's `APIError`, after its `onError` has
 * run.
 */
import { isSafeLinkId } from '@/lib/links/isSafeLinkId';
import { appendFile, type UploadFile } from '@/platform/formFile';
import { randomUUID } from '@/platform/uuid';
import { RetailSyncVendor } from '@common/generated/graphql';

import { api, get, patch, post } from './api';
import { getUserApi } from './userApi';

const notification = {
  createDevice: (data: object) => post('/notifications/devices/', { data }),

  /** The id comes from an outside link: one that could lead to another path is not sent. */
  async updateSentNotification(data: { id: string; opened?: boolean }) {
    // A refused id ends quietly: the promise resolves as it does after a successful call.
    if (isSafeLinkId(data.id)) await patch(`/notifications/sent/${data.id}/`, { data });
  },

  batchUpdate: (data: object) => patch('/notifications/', { data }),
};

const retailSync = {
  async uploadAttachmentPayload({ syncId, attachment }: { syncId: string; attachment: UploadFile }) {
    const metadata = {
      orderId: randomUUID(),
      vendor: RetailSyncVendor.USER_IMPORT,
      payloadType: 'order',
      contentType: attachment.type,
    };
    // The number in a name ties the parts together: `metadata_0` describes `payload_0`, and the
    // count is 1.
    const form = new FormData();
    form.append('payloads_count', '1');
    form.append('metadata_0', JSON.stringify(metadata));
    await appendFile(form, 'payload_0', attachment);
    return post(`/retail-sync/${encodeURIComponent(syncId)}/files`, { data: form });
  },
};

/** The REST calls by theme, as the store hands them to asynchronous actions. */
export const apiGroups = {
  user: getUserApi(api),
  notification,
  retailSync,
  plaid: { exchangePublicToken: (data: object) => post('/plaid/exchange/', { data }) },
  // Takes a path alone, so callers can't pass options such as `skipAuth`.
  get: <T = unknown>(path: string) => get<T>(path),
};

export type ApiGroups = typeof apiGroups;
