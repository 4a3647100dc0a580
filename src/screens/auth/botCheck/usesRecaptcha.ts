/*
 * True only off the web and with a site key set; worked out once, on import.
 */
import { settings } from '@/lib/settings';
import { isWeb } from '@/platform/device';

export const usesRecaptcha = !isWeb && Boolean(settings.recaptcha.siteKey);
