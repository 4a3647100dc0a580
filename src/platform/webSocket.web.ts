/** A browser can't set the headers of a socket. */
export function getWebSocketWithHeaders(_headers: Record<string, string>): unknown {
  return WebSocket;
}
