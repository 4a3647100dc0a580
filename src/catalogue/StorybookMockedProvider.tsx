import { MockedProvider, type MockedProviderProps } from '@apollo/client/testing/react';
import { isCaptureMode } from './capture/determinism';

const linkOptions = isCaptureMode ? { delay: 0 } : undefined;

/** Answers a story's requests from `mocks`, each as often as it is asked, unless the mock sets a `maxUsageCount`. */
export function StorybookMockedProvider({ mocks, ...rest }: MockedProviderProps) {
  const repeatable = mocks?.map((mock) => ({ maxUsageCount: Infinity, ...mock }));
  return <MockedProvider mockLinkDefaultOptions={linkOptions} {...rest} mocks={repeatable} />;
}
