import { networkInterfaces } from 'node:os';
import { partition } from 'es-toolkit';

const EVERYWHERE = ['0.0.0.0', '::'];

/** Their addresses lead to this machine's containers, virtual machines and tunnels, and seldom from other devices. */
const INNER_ADAPTER = /^(docker|br-|bridge|veth|vEthernet|virbr|vmnet|vboxnet|lxc|tun|tap|utun|wg|tailscale|zt)/;

const toUrl = (host: string, port: number) => `http://${host.includes(':') ? `[${host}]` : host}:${port}`;

function findNetworkAddress(interfaces: ReturnType<typeof networkInterfaces>) {
  const adapters = partition(Object.entries(interfaces), ([name]) => !INNER_ADAPTER.test(name)).flat();
  return adapters
    .flatMap(([, addresses = []]) => addresses)
    .find(({ family, internal, address }) => family === 'IPv4' && !internal && !address.startsWith('169.254.'))
    ?.address;
}

/** Where this machine itself finds a server that listens on a host. */
export const localUrl = (host: string, port: number) => toUrl(EVERYWHERE.includes(host) ? '127.0.0.1' : host, port);

/** Where other devices find it at this moment: the machine may change its network while the server runs. */
export function networkUrl(host: string, port: number, interfaces = networkInterfaces()) {
  const address = EVERYWHERE.includes(host) ? findNetworkAddress(interfaces) : undefined;
  return address ? toUrl(address, port) : localUrl(host, port);
}
