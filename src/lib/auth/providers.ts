/*
 * Holds the sign-in providers the app knows, and turns keys into their labels.
 */
import type { AuthProvider } from '../rest/userApi';

export const SUPPORTED_AUTH_PROVIDERS: readonly AuthProvider[] = ['apple', 'google'];

export const AUTH_PROVIDER_TO_LABEL: Record<AuthProvider, string> = { apple: 'Apple', google: 'Google' };

export const isSupportedAuthProvider = (key: string): key is AuthProvider =>
  SUPPORTED_AUTH_PROVIDERS.some((provider) => provider === key);

/**
 * Unknown keys are dropped and the order stays: `['google', 'other', 'apple']` gives `['Google',
 * 'Apple']`.
 */
export const getProviderLabels = (keys: readonly string[]) =>
  keys.filter(isSupportedAuthProvider).map((key) => AUTH_PROVIDER_TO_LABEL[key]);
