import type { Decorator } from '@storybook/react-native';
import type { PropsWithChildren } from 'react';
import { isCaptureMode, resetCaptureDeterminism } from './capture/determinism';
import { ScreenshotFrame } from './capture/ScreenshotFrame';
import { useScreenshotCapture } from './capture/useScreenshotCapture';
import { StorybookApp } from './StorybookApp';

const captureDeterminismDecorator: Decorator = (Story) => {
  resetCaptureDeterminism();
  return <Story />;
};

const withProviders: Decorator = (Story) => (
  <StorybookApp>
    <Story />
  </StorybookApp>
);

function CaptureListener({ children }: PropsWithChildren) {
  useScreenshotCapture();
  return children;
}

const withCapture: Decorator = (Story, { id, component, parameters }) => (
  <ScreenshotFrame id={id} isScreen={parameters.layout === 'fullscreen' || 'routeName' in (component ?? {})}>
    <CaptureListener>
      <Story />
    </CaptureListener>
  </ScreenshotFrame>
);

/** Around every story, innermost first. */
export const globalDecorators = isCaptureMode
  ? [captureDeterminismDecorator, withProviders, withCapture]
  : [withProviders];
