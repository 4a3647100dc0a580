import { useImperativeHandle, useRef, type Ref } from 'react';
import { WebView } from 'react-native-webview';

export interface ConfinedPageHandle {
  /** Gives the page a message, as the JSON text that its window receives. */
  post: (message: object) => void;
}

export interface ConfinedPageProps {
  ref?: Ref<ConfinedPageHandle>;
  url: string;
  title: string;
  /** Lets a page of another host keep its cookies. In a browser, one of ours never does. */
  keepsStorage?: boolean;
  /** Gets the texts that the page posts. */
  onMessage: (text: string) => void;
  /** A link of the page leads elsewhere. In a browser it opens by itself. */
  onLeave: (url: string) => void;
}

/** An address without its query and fragment, so that no other address can pass for it by naming it there. */
function placeOf(address: string) {
  try {
    const { origin, pathname } = new URL(address);
    return { origin, path: pathname.replace(/\/$/, '') };
  } catch {
    return undefined;
  }
}

/** A page of the web that is held to its own address, and hears from the app only there. */
export function ConfinedPage({ ref, url, onMessage, onLeave }: ConfinedPageProps) {
  const view = useRef<WebView<object>>(null);
  const home = placeOf(url);
  const isHome = (address: string) => {
    const place = placeOf(address);
    return place !== undefined && place.origin === home?.origin && place.path === home.path;
  };

  useImperativeHandle(ref, () => ({
    post(message) {
      // Encoded twice: the page's script gets a text, whatever is in the message.
      const text = JSON.stringify(JSON.stringify(message));
      view.current?.injectJavaScript(`window.postMessage(${text}, ${JSON.stringify(home?.origin)}); true;`);
    },
  }));

  return (
    <WebView
      ref={view}
      source={{ uri: url }}
      // Without this, the library hands other schemes to the system before it asks.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({ url: address, isTopFrame }) => {
        // What the page shows in frames of its own stays there.
        if (isHome(address) || isTopFrame === false) return true;
        onLeave(address);
        return false;
      }}
      onMessage={({ nativeEvent }) => {
        if (isHome(nativeEvent.url)) onMessage(nativeEvent.data);
      }}
    />
  );
}
