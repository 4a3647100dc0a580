import { useEffect, useRef } from 'react';
import { WebView } from 'react-native-webview';
import { openInAppBrowser } from './urlOpener';
import { isWebAddress, WEB_ONLY } from './webAddress';

export interface FinicityConnectProps {
  url: string;
  /** Where an institution's own sign-in page returns to. */
  redirectUrl: string;
  /** "load", "done", "cancel", "error", "route" or "user". */
  onEvent: (type: string, data: Record<string, unknown>) => void;
}

const PING_INTERVAL_MS = 1000;

function parse(text: string): Record<string, unknown> {
  try {
    return Object(JSON.parse(text)) as Record<string, unknown>;
  } catch {
    return {};
  }
}

/** Finicity's linking page. It answers the app's pings once it is ready, and from then on posts its events. */
export function FinicityConnect({ url, redirectUrl, onEvent }: FinicityConnectProps) {
  const page = useRef<WebView<object>>(null);
  const isReady = useRef(false);

  useEffect(() => {
    const timer = setInterval(() => {
      if (isReady.current) return clearInterval(timer);
      page.current?.postMessage(JSON.stringify({ type: 'ping', platform: 'react-native', redirectUrl }));
    }, PING_INTERVAL_MS);
    return () => clearInterval(timer);
  }, [redirectUrl]);

  function receive({ type, ...data }: Record<string, unknown>) {
    if (type === 'ack') {
      if (!isReady.current) onEvent('load', data);
      isReady.current = true;
    } else if (type === 'url') {
      // An institution that signs people in on its own site.
      if (isWebAddress(data.url)) openInAppBrowser(data.url).catch(() => onEvent('error', {}));
    } else if (typeof type === 'string') {
      onEvent(type, data);
    }
  }

  return (
    <WebView
      ref={page}
      source={{ uri: url }}
      {...WEB_ONLY}
      onMessage={({ nativeEvent }) => {
        if (new URL(nativeEvent.url).origin === new URL(url).origin) receive(parse(nativeEvent.data));
      }}
    />
  );
}
