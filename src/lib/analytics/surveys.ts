import { noop } from 'es-toolkit';

import { createLoader } from '@/lib/loader';
import { settings } from '@/lib/settings';
import { getStore } from '@/state/storeRef';
import { getUser } from '@/state/user/selectors';

import type { EventProperties } from './pipeline';
import type { SurveyService } from './surveyService';

const service = createLoader(async () => {
  const { surveyService } = await import('./surveyService');
  surveyService.configure(settings.surveyEnvironmentId);
  return surveyService;
});

/** Without the setting, nothing is loaded or told. */
function tell(message: (to: SurveyService) => unknown) {
  if (settings.surveyEnvironmentId) service.load().then(message).catch(noop);
}

/** Without a user, it forgets the last one. */
export function identifyUserToSprig(userId?: string, email?: string) {
  tell((surveys) => surveys.identify(userId, email));
}

/** A survey that is due after the event shows at once. */
export function trackWithSprig(name: string, properties: EventProperties) {
  const userId = getUser(getStore().getState()).external_id || undefined;
  tell(async (surveys) => {
    if (await surveys.track({ name, userId, properties })) surveys.present();
  });
}
