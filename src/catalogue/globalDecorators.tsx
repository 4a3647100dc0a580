/*
 * Builds the wrappers that stand around every story, as one list for browsing and one for capture
 * mode. While browsing, a story that isn't a screen gets a scroll view; in capture mode the frame
 * takes that place, and it stands outermost so that a top bar drawn beside the story is in the
 * picture.
 */
import type { Decorator } from '@storybook/react-native';
import type { PropsWithChildren } from 'react';
import { ScrollView } from 'react-native';
import { asRoute } from './asRoute';
import { isCaptureMode, resetCaptureDeterminism } from './capture/determinism';
import { ScreenshotFrame } from './capture/ScreenshotFrame';
import { useScreenshotCapture } from './capture/useScreenshotCapture';
import { StorybookApp } from './StorybookApp';
import { StoryTopBar } from './StoryTopBar';

const captureDeterminismDecorator: Decorator = (Story) => {
  // Runs while rendering, as an effect would come after the story had drawn its first numbers.
  resetCaptureDeterminism();
  return <Story />;
};

/**
 * The key mounts the top bar anew for each story, even where two stories share a route, so the
 * bar's old state is restored in between.
 */
const withProviders: Decorator = (Story, { id, component }) => (
  <StorybookApp>
    <StoryTopBar key={id} route={asRoute(component)} />
    <Story />
  </StorybookApp>
);

function CaptureListener({ children }: PropsWithChildren) {
  useScreenshotCapture();
  return children;
}

/** A screen fills the phone and scrolls by itself. */
const isScreen = ({ component, parameters }: Parameters<Decorator>[1]) =>
  parameters.layout === 'fullscreen' || asRoute(component) !== undefined;

const withScrolling: Decorator = (Story, context) =>
  isScreen(context) ? (
    <Story />
  ) : (
    <ScrollView contentContainerClassName="grow" keyboardShouldPersistTaps="handled">
      <Story />
    </ScrollView>
  );

const withCapture: Decorator = (Story, context) => (
  <ScreenshotFrame id={context.id} isScreen={isScreen(context)}>
    <CaptureListener>
      <Story />
    </CaptureListener>
  </ScreenshotFrame>
);

/** Around every story, innermost first. */
export const globalDecorators = isCaptureMode
  ? [captureDeterminismDecorator, withProviders, withCapture]
  : [withScrolling, withProviders];
