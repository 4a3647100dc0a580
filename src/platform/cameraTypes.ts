import type { Ref } from 'react';

/**
 * Why there is no live picture: the person hasn't allowed it, there is no camera, or a browser keeps it from a page
 * without https.
 */
export type CameraProblem = 'refused' | 'missing' | 'insecure';

/** `uri` is an address on this device, and `size` is in bytes. */
export type Photo = { uri: string; size: number };

export type LiveCameraHandle = { takePhoto: () => Promise<Photo> };

export type LiveCameraProps = {
  ref?: Ref<LiveCameraHandle>;
  isFlashOn: boolean;
  /** From then on photos can be taken. */
  onReady: () => void;
  onProblem: (problem: CameraProblem) => void;
};
