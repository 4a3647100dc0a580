/*
 * Shows Google's reCAPTCHA widget in a web view, on a page built from a string. The page posts its
 * token as a message, which the component hands to `onToken`, or to `onError` when it is empty.
 */
import { WebView } from 'react-native-webview';

export interface RecaptchaProps {
  siteKey: string;
  /** An address of the domain that the key is registered for. */
  baseUrl: string;
  onToken: (token: string) => void;
  /**
   * Called when Google's script doesn't load, when the widget reports an error, or when the web
   * view fails to load its page.
   */
  onError: () => void;
}

// An empty message stands for a failure.
const makePage = (siteKey: string) => `<!doctype html>
<meta name="viewport" content="width=device-width, initial-scale=1">
<script>function tell(token) { ReactNativeWebView.postMessage(typeof token === 'string' ? token : ''); }</script>
<script src="https://www.google.com/recaptcha/api.js" async onerror="tell()"></script>
<body style="display: flex; justify-content: center; padding-top: 32px">
<div class="g-recaptcha" data-sitekey="${encodeURIComponent(siteKey)}" data-callback="tell" data-error-callback="tell"></div>`;

export function Recaptcha({ siteKey, baseUrl, onToken, onError }: RecaptchaProps) {
  return (
    <WebView
      source={{ html: makePage(siteKey), baseUrl }}
      startInLoadingState
      onMessage={({ nativeEvent: { data } }) => (data ? onToken(data) : onError())}
      onError={onError}
    />
  );
}
