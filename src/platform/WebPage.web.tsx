/*
 * Shows a page in an iframe and passes on what it posts, provided that the message comes from this
 * very frame and from the origin of `url`.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import type { WebPageProps } from './WebPage';

export function WebPage({ url, title, onLoad, onMessage }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);

  const receive = useEffectEvent(({ source, origin, data }: MessageEvent<unknown>) => {
    const isFromPage = source === frame.current?.contentWindow && origin === new URL(url, location.href).origin;
    if (isFromPage) onMessage?.(data);
  });
  // Subscribes once, yet `receive` sees the latest `url` and `onMessage`, being an effect event.
  useEffect(() => {
    const listener = (event: MessageEvent<unknown>) => receive(event);
    window.addEventListener('message', listener);
    return () => window.removeEventListener('message', listener);
  }, []);

  return <iframe ref={frame} src={url} title={title} onLoad={onLoad} style={{ flex: 1, border: 0 }} />;
}
