import { shareAsync } from 'expo-sharing';
import type { ComponentRef } from 'react';
import { Share, type View } from 'react-native';
import { captureRef } from 'react-native-view-shot';
import { isIOS } from './device';

export type PictureToShare = {
  view: ComponentRef<typeof View>;
  /** Without an extension. */
  fileName: string;
  message: string;
};

/** Offers a picture of a view to other apps. Closing the share sheet is no failure. */
export async function sharePicture({ view, fileName, message }: PictureToShare) {
  const url = await captureRef(view, { format: 'png', fileName });
  if (isIOS) await Share.share({ url, message });
  // Android's sheet takes a file or a text from us, never both.
  else await shareAsync(url, { mimeType: 'image/png', dialogTitle: message });
}
