import { isAppleSignInAvailable } from '@/lib/auth/apple';
import { isGoogleSignInAvailable } from '@/lib/auth/google';
import { SUPPORTED_AUTH_PROVIDERS } from '@/lib/auth/providers';
import { areStandInsOn } from '@/lib/auth/standIns';
import { useMemoAsync } from '@/lib/hooks/useMemoAsync';

async function findAvailableProviders() {
  if (await areStandInsOn()) return SUPPORTED_AUTH_PROVIDERS;
  const isAvailable = { apple: await isAppleSignInAvailable(), google: await isGoogleSignInAvailable() };
  return SUPPORTED_AUTH_PROVIDERS.filter((provider) => isAvailable[provider]);
}

/** The providers that are set up and that this device supports; nothing until that is known. */
export const useAvailableProviders = () => useMemoAsync(findAvailableProviders, []);
