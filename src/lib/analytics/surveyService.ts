import { noop } from 'es-toolkit';

import type { EventProperties } from './pipeline';

/** A service that asks users in the app, and draws its questions itself. */
export interface SurveyService {
  configure: (environmentId: string) => void;
  identify: (userId: string | undefined, email?: string) => void;
  /** Resolves with whether this event is followed by a survey. */
  track: (event: { name: string; userId?: string; properties: EventProperties }) => Promise<boolean>;
  /** Shows the survey that `track` has told of. */
  present: () => void;
}

/** Stands in until a service is chosen, and has no surveys. */
export const surveyService: SurveyService = {
  configure: noop,
  identify: noop,
  track: () => Promise.resolve(false),
  present: noop,
};
