import type { Feature } from '@/app/feature';
import { usePromptsAfterSignup } from './prompts/promptChain';
import * as routes from './routes';

export const onboarding = { routes, rootDuties: [usePromptsAfterSignup] } satisfies Feature;
