/*
 * Joins the routes, the root hooks and the listeners of notifications into one object, checked
 * against `Feature` without losing its narrower type.
 */
import type { Feature } from '@/app/feature';
import { addListeners } from './listeners';
import * as routes from './routes';
import { useFirstPushPermissionRequest } from './useFirstPushPermissionRequest';
import { useNewActivity } from './useNewActivity';

export const notifications = {
  routes,
  rootDuties: [useFirstPushPermissionRequest, useNewActivity],
  addListeners,
} satisfies Feature;
