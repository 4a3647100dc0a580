import { CameraView } from 'expo-camera';
import { File } from 'expo-file-system';
import { useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';
import type { LiveCameraProps } from './cameraTypes';

/** At full quality a modern camera's photo can exceed the upload limits. */
const QUALITY = 0.8;

export const canFlash = true;

/** Whether `LiveCamera` asks for the permission by itself. */
export const asksWhenOpened = false;

export { requestCamera } from './cameraPermission';

/** What the camera on the back sees, filling its parent. */
export function LiveCamera({ ref, isFlashOn, onReady, onProblem }: LiveCameraProps) {
  const camera = useRef<CameraView>(null);
  useImperativeHandle(ref, () => ({
    async takePhoto() {
      const photo = await camera.current?.takePictureAsync({ quality: QUALITY });
      if (!photo) throw new Error('The camera gave no photo');
      return { uri: photo.uri, size: new File(photo.uri).size };
    },
  }));

  return (
    <CameraView
      ref={camera}
      facing="back"
      flash={isFlashOn ? 'on' : 'off'}
      onCameraReady={onReady}
      onMountError={() => onProblem('missing')}
      style={StyleSheet.absoluteFill}
    />
  );
}
