import { credentials } from './credentials';
import { isIOS } from './device';

/** Replaces the record that the iOS widgets read. It holds the token, so it lives in the keychain. */
export async function setSharedRecord(text: string): Promise<void> {
  if (isIOS) await credentials.setItem('widgetRecord', text);
}
