/*
 * Joins the onboarding routes with the two hooks that make up its root duties.
 */
import type { Feature } from '@/app/feature';
import { usePromptsAfterSignup } from './prompts/promptChain';
import * as routes from './routes';
import { useSkippedSurvey } from './survey/useSkippedSurvey';

export const onboarding = { routes, rootDuties: [useSkippedSurvey, usePromptsAfterSignup] } satisfies Feature;
