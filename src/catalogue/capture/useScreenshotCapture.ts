/*
 * Answers two requests from the channel: a change of story with `storyRendered` once the view has
 * come to rest, and a capture request with `frameCaptureReady` and the picture's address. Both
 * listeners live at module level, as does the view that `setCaptureView` keeps for them.
 */
import { useEffect } from 'react';
import type { HostInstance } from 'react-native';
import { addons } from 'storybook/preview-api';
import { photograph, waitForIdle } from './camera';

let captureView: HostInstance | undefined;
let isListening = false;

export function setCaptureView(view: HostInstance | null) {
  // React passes null when a view unmounts; the last view then stays until another takes its
  // place.
  captureView = view ?? captureView;
}

const nextFrame = () => new Promise(requestAnimationFrame);

async function signalRendered(payload: unknown) {
  const hasId = typeof payload === 'object' && payload !== null && 'storyId' in payload;
  await nextFrame();
  await waitForIdle().catch(() => undefined);
  addons.getChannel().emit('storyRendered', hasId ? payload.storyId : JSON.stringify(payload));
}

async function capture() {
  await waitForIdle();
  await nextFrame();
  if (!captureView) throw new Error('captureView is null');
  return { uri: (await photograph(captureView)).replace('file://', '') };
}

async function captureAndSignalReady(request: unknown) {
  // A failed capture is answered too, with null.
  addons.getChannel().emit('frameCaptureReady', request, await capture().catch(() => null));
}

/** Answers the capture tool over the catalogue's channel, for the rest of the run. */
export function useScreenshotCapture() {
  useEffect(() => {
    // The hook may mount again, and a second pair of listeners would answer each request twice.
    if (isListening) return;
    isListening = true;
    addons.getChannel().on('setCurrentStory', (payload) => void signalRendered(payload));
    addons.getChannel().on('requestFrameCapture', (request) => void captureAndSignalReady(request));
  }, []);
}
