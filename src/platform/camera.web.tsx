/*
 * Shows the browser's live camera in a video element and makes a JPEG of its current frame.
 * Mounting `LiveCamera` opens the stream; the video calls `onReady` once it has data, and
 * `takePhoto` then copies a frame through a canvas. A stream that fails to open reaches
 * `onProblem` as a `CameraProblem`. `requestCamera` opens a stream of its own and stops it at
 * once, just to settle the permission.
 */
import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import type { CameraProblem, LiveCameraProps, Photo } from './cameraTypes';

/** Small print needs all the dots that the camera has; browsers give 640 by 480 unless asked. */
const CONSTRAINTS: MediaStreamConstraints = {
  audio: false,
  video: { facingMode: 'environment', width: { ideal: 3840 }, height: { ideal: 2160 } },
};

const QUALITY = 0.9;

export const canFlash = false;

export const asksWhenOpened = true;

const stop = (stream: MediaStream) => stream.getTracks().forEach((track) => track.stop());

const openStream = () =>
  'mediaDevices' in navigator
    ? navigator.mediaDevices.getUserMedia(CONSTRAINTS)
    : Promise.reject(new DOMException('The page came without https', 'SecurityError'));

/**
 * Names other than these two, such as "NotFoundError", and errors that are no `DOMException` count
 * as "missing".
 */
function toProblem(error: unknown): CameraProblem {
  const name = error instanceof DOMException ? error.name : undefined;
  if (name === 'NotAllowedError') return 'refused';
  return name === 'SecurityError' ? 'insecure' : 'missing';
}

/**
 * False only after a refusal. Without a camera or https it is still true, and `LiveCamera` reports
 * that problem when it opens.
 */
export async function requestCamera(): Promise<boolean> {
  try {
    stop(await openStream());
    return true;
  } catch (error) {
    return toProblem(error) !== 'refused';
  }
}

async function takePhoto(video: HTMLVideoElement | null): Promise<Photo> {
  // The width is 0 until the stream's metadata has loaded, and an empty canvas gives no blob.
  if (!video?.videoWidth) throw new Error('The camera gives no picture yet');
  const canvas = document.createElement('canvas');
  canvas.width = video.videoWidth;
  canvas.height = video.videoHeight;
  canvas.getContext('2d')?.drawImage(video, 0, 0);
  const file = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', QUALITY));
  if (!file) throw new Error('The photo could not be made');
  return { uri: URL.createObjectURL(file), size: file.size };
}

/** What the camera sees, filling its parent. The browser asks the person for it. */
export function LiveCamera({ ref, onReady, onProblem }: LiveCameraProps) {
  const video = useRef<HTMLVideoElement>(null);
  useImperativeHandle(ref, () => ({ takePhoto: () => takePhoto(video.current) }));
  const report = useEffectEvent((problem: CameraProblem) => onProblem(problem));

  useEffect(() => {
    let stream: MediaStream | undefined;
    let isClosed = false;
    openStream().then(
      (opened) => {
        stream = opened;
        // The person may answer the browser after this component has gone. The cleanup had no
        // stream to stop then, so without this the camera would stay on.
        if (isClosed) stop(opened);
        else if (video.current) video.current.srcObject = opened;
      },
      (error) => !isClosed && report(toProblem(error)),
    );
    return () => {
      isClosed = true;
      if (stream) stop(stream);
    };
  }, []);

  return (
    <video
      ref={video}
      aria-label="Camera"
      autoPlay
      muted
      playsInline
      onLoadedData={onReady}
      style={{ position: 'absolute', width: '100%', height: '100%', objectFit: 'cover' }}
    />
  );
}
