import { WebView, type WebViewMessageEvent } from 'react-native-webview';
import { WEB_ONLY } from './webAddress';

export interface WebPageProps {
  url: string;
  title: string;
  onLoad?: () => void;
  /** Called on phones only: a browser doesn't tell. */
  onError?: () => void;
  /** Gets what the page posts to the app, for as long as it stays on the origin of its address. */
  onMessage?: (message: unknown) => void;
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** A page of the web inside a screen, which it fills. */
export function WebPage({ url, onLoad, onError, onMessage }: WebPageProps) {
  function receive({ nativeEvent }: WebViewMessageEvent) {
    if (new URL(nativeEvent.url).origin === new URL(url).origin) onMessage?.(parse(nativeEvent.data));
  }
  // Without a listener, the page gets no way to post.
  const listener = onMessage && receive;
  return <WebView source={{ uri: url }} {...WEB_ONLY} onLoad={onLoad} onError={onError} onMessage={listener} />;
}
