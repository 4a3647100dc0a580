import { StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';

const toPage = (url: string) => `
  <meta name="viewport" content="width=device-width, initial-scale=1">
  <style>body { margin: 0; background: transparent } video { width: 100vw; height: 100vh; object-fit: cover }</style>
  <video autoplay loop muted playsinline src="${encodeURI(url)}"></video>`;

/** A silent video that fills its parent and plays over and over. What lies behind it shows until then. */
export function LoopingVideo({ url }: { url: string }) {
  return (
    <WebView
      aria-hidden
      allowsInlineMediaPlayback
      mediaPlaybackRequiresUserAction={false}
      scrollEnabled={false}
      pointerEvents="none"
      source={{ html: toPage(url) }}
      style={styles.video}
    />
  );
}

const styles = StyleSheet.create({ video: { ...StyleSheet.absoluteFill, backgroundColor: 'transparent' } });
