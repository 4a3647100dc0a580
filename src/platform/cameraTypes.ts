import type { Ref } from 'react';

/** Why there is no live picture: the person hasn't allowed it, or there is no camera. */
export type CameraProblem = 'refused' | 'missing';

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
