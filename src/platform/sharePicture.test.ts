/*
 * Shares one picture with each app and tells the way it took by the receiver: the app's own name
 * after `shareSingle`, or what the share sheet reports.
 */
import { File } from 'expo-file-system';
import Share from 'react-native-share';
import { isIOS } from './device';
import { sharePictureTo, type SocialApp } from './sharePicture';

test.each<[SocialApp, hasForm: boolean]>([
  ['instagram', true],
  ['facebook', !isIOS],
  ['twitter', !isIOS],
])('%s gets a picture at once: %s; otherwise through the share sheet', async (app, hasForm) => {
  // Instagram and Facebook get the content within the address, and no real file exists here to
  // read.
  jest.spyOn(File.prototype, 'base64').mockResolvedValue('AAAA');
  jest.mocked(Share.shareSingle).mockResolvedValue({ success: true, message: '' });
  jest.mocked(Share.open).mockResolvedValue({ success: true, message: 'com.example.mail' });
  const receiver = sharePictureTo(app, { fileName: 'Stats.png', uri: 'file:///Stats.png' });
  await expect(receiver).resolves.toBe(hasForm ? app : 'com.example.mail');
});
