import { noop } from 'es-toolkit';
import { announceChanges } from '@/lib/graphQl/changes';
import { apiGroups } from '@/lib/rest/apiGroups';

/** Whoever came by a notification has seen it, so the bell no longer counts it as new. */
export function reportOpenedNotification(id: string) {
  apiGroups.notification
    .updateSentNotification({ id, opened: true })
    .then(() => announceChanges('notifications'))
    .catch(noop);
}
