import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import type { ConfinedPageProps } from './ConfinedPage';

const SANDBOX = 'allow-scripts allow-forms allow-popups allow-popups-to-escape-sandbox';

export function ConfinedPage({ ref, url, title, keepsStorage, onMessage }: ConfinedPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const loads = useRef(0);
  const { origin } = new URL(url, location.href);
  // A page of our own origin that kept it could reach out of its frame, to the member's token.
  const keepsOrigin = keepsStorage && origin !== location.origin;
  // Without an origin, the page can't be named as the one that may hear: it has to be the first that the frame loaded.
  const isHome = () => keepsOrigin || loads.current < 2;

  useImperativeHandle(ref, () => ({
    post(message) {
      if (isHome()) frame.current?.contentWindow?.postMessage(JSON.stringify(message), keepsOrigin ? origin : '*');
    },
  }));

  const receive = useEffectEvent(({ source, origin: sender, data }: MessageEvent<unknown>) => {
    const isFromPage = source === frame.current?.contentWindow && sender === (keepsOrigin ? origin : 'null');
    if (isFromPage && isHome() && typeof data === 'string') onMessage(data);
  });
  useEffect(() => {
    const listener = (event: MessageEvent<unknown>) => receive(event);
    window.addEventListener('message', listener);
    return () => window.removeEventListener('message', listener);
  }, []);

  return (
    <iframe
      ref={frame}
      src={url}
      title={title}
      sandbox={keepsOrigin ? `${SANDBOX} allow-same-origin` : SANDBOX}
      onLoad={() => (loads.current += 1)}
      style={{ flex: 1, border: 0 }}
    />
  );
}
