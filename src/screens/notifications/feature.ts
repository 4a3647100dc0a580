import type { Feature } from '@/app/feature';
import { addListeners } from './listeners';
import { useFirstPushPermissionRequest } from './useFirstPushPermissionRequest';

export const notifications = { rootDuties: [useFirstPushPermissionRequest], addListeners } satisfies Feature;
