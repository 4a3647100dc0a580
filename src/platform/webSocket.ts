type NativeWebSocket = new (
  url: string,
  protocols: string | string[] | undefined,
  options: { headers: Record<string, string> },
) => WebSocket;

/** A WebSocket class that opens its connections with the given headers. */
export function getWebSocketWithHeaders(headers: Record<string, string>): unknown {
  return class extends (WebSocket as NativeWebSocket) {
    constructor(url: string, protocols?: string | string[]) {
      super(url, protocols, { headers });
    }
  };
}
