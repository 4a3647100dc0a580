import type { WebPageProps } from './WebPage';

export const WebPage = ({ url, title, onLoad }: WebPageProps) => (
  <iframe src={url} title={title} onLoad={onLoad} style={{ flex: 1, border: 0 }} />
);
