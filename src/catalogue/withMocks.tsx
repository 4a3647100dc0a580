/*
 * Binds a list of mocks to a decorator. The provider lets a mock answer repeatedly by default, so
 * a story that mounts again or refetches still gets its data.
 */
import type { MockedProviderProps } from '@apollo/client/testing/react';
import type { Decorator } from '@storybook/react-native';
import { StorybookMockedProvider } from './StorybookMockedProvider';

/** Answers a story's requests from `mocks`. */
export const withMocks = (mocks: MockedProviderProps['mocks']): Decorator =>
  function Mocked(Story) {
    return (
      <StorybookMockedProvider mocks={mocks}>
        <Story />
      </StorybookMockedProvider>
    );
  };
