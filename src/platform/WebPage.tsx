import { WebView } from 'react-native-webview';

export interface WebPageProps {
  url: string;
  title: string;
  onLoad?: () => void;
}

/** A page of the web inside a screen, which it fills. */
export const WebPage = ({ url, onLoad }: WebPageProps) => <WebView source={{ uri: url }} onLoad={onLoad} />;
