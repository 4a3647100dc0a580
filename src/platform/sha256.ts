import { CryptoDigestAlgorithm, digestStringAsync } from 'expo-crypto';

/** As hexadecimal digits. */
export const sha256 = (text: string) => digestStringAsync(CryptoDigestAlgorithm.SHA256, text);
