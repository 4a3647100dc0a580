/** A silent video that fills its parent and plays over and over. What lies behind it shows until then. */
export function LoopingVideo({ url }: { url: string }) {
  return (
    <video
      aria-hidden
      autoPlay
      loop
      muted
      playsInline
      src={url}
      style={{ position: 'absolute', width: '100%', height: '100%', objectFit: 'cover' }}
    />
  );
}
