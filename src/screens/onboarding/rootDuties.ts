/*
 * Registers the hook for prompts after signup when the module is imported.
 */
import { registerRootDuty } from '@/navigation/roots/rootDuties';
import { usePromptsAfterSignup } from './prompts/promptChain';

registerRootDuty('promptsAfterSignup', usePromptsAfterSignup);
