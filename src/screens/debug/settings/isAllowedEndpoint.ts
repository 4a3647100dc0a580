const ADDRESS = /^(https?):\/\/([\w.-]+|\[[\da-f:]+\])(:\d+)?(\/[\w./-]*)?$/i;

const NEARBY =
  /^(localhost|127(\.\d+){3}|10(\.\d+){3}|192\.168(\.\d+){2}|172\.(1[6-9]|2\d|3[01])(\.\d+){2}|[\w-]+\.local|\[::1\]|\[f[cd][\da-f]{2}:[\da-f:]+\])$/i;

/** Only this machine and a private network may be reached without encryption: the address gets people's tokens. */
export function isAllowedEndpoint(address: string) {
  const [, scheme = '', host = ''] = ADDRESS.exec(address) ?? [];
  return scheme.toLowerCase() === 'https' || (scheme !== '' && NEARBY.test(host));
}
