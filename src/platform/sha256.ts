import { CryptoDigestAlgorithm, digestStringAsync } from 'expo-crypto';

/** As hexadecimal digits. Only phones need it: browsers refuse it at addresses without https. */
export const sha256 = (text: string) => digestStringAsync(CryptoDigestAlgorithm.SHA256, text);
