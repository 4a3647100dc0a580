import { File } from 'expo-file-system';
import type { ComponentRef } from 'react';
import type { View } from 'react-native';
import Share, { Social } from 'react-native-share';
import { captureRef } from 'react-native-view-shot';
import { placeCopy } from './copies';
import { isIOS } from './device';

export type Picture = {
  fileName: string;
  uri: string;
  /** In a browser, what `uri` leads to. */
  file?: Blob;
};

export type SocialApp = 'instagram' | 'facebook' | 'twitter';

export type PictureWords = { title?: string; message?: string };

const SOCIALS = { instagram: Social.Instagram, facebook: Social.Facebook, twitter: Social.Twitter } as const;

/** Draws a view as it is laid out, whatever its ancestors' scale. The name is given without an extension. */
export async function takePicture(view: ComponentRef<typeof View> | null, name: string): Promise<Picture> {
  if (!view) throw new Error('The view is not on the screen');
  const picture = new File(await captureRef(view, { format: 'png', quality: 1 }));
  // The receiving app shows this name.
  const named = placeCopy(`${name}.png`);
  if (named.exists) named.delete();
  await picture.move(named);
  return { fileName: named.name, uri: named.uri };
}

/** Offers a picture to other apps. Gives the one that took it, where it is known; closing the sheet is no failure. */
export async function sharePicture({ uri }: Picture, words?: PictureWords): Promise<string | undefined> {
  const { success, message } = await Share.open({ ...words, url: uri, type: 'image/png', failOnCancel: false });
  return success ? message : undefined;
}

/** Hands a picture to one app. Gives the one that took it, where it is known. */
export async function sharePictureTo(app: SocialApp, picture: Picture, words: PictureWords = {}) {
  // iOS has retired its forms for these two. Where it gives none, the library would end the app.
  if (isIOS && app !== 'instagram') return sharePicture(picture, words);
  const { uri } = picture;
  const { title, message } = words;
  // Twitter alone takes a file by its address.
  const content =
    app === 'twitter'
      ? { url: uri }
      : { url: `data:image/png;base64,${await new File(uri).base64()}`, type: 'image/*', forceDialog: true };
  const social = SOCIALS[app];
  const { success } = await Share.shareSingle({ ...content, title, message, social, useInternalStorage: true });
  return success ? app : undefined;
}
