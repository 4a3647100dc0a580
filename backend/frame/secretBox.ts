import { createCipheriv, createDecipheriv, createHmac, randomBytes } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { StartError, type Settings } from '../settings.ts';
import { newToken } from './secrets.ts';

const CIPHER = 'aes-256-gcm';
const TAG = { authTagLength: 16 };
const KEY_FILE = 'secret.key';

/** Begins every sealed text. */
export const SEALED_PREFIX = `${CIPHER}$`;

function readKeyFile(file: string) {
  if (!existsSync(file)) writeFileSync(file, newToken(), { mode: 0o600, flag: 'wx', flush: true });
  return readFileSync(file, 'utf8').trim();
}

function readKey({ secretKey, dataDir }: Pick<Settings, 'secretKey' | 'dataDir'>) {
  const file = join(dataDir, KEY_FILE);
  const key = secretKey ?? readKeyFile(file);
  if (!/^[\da-f]{64}$/i.test(key)) {
    throw new StartError(`${secretKey ? 'QUORVAN_SECRET_KEY' : file} must hold 64 hexadecimal digits.`);
  }
  return Buffer.from(key, 'hex');
}

/**
 * Encrypts the secrets that the server must read again, and so can't hash. The key is never in the database: it is a
 * setting, or else a file that the first start makes.
 */
export function createSecretBox(settings: Pick<Settings, 'secretKey' | 'dataDir'>) {
  const key = readKey(settings);
  const markKey = createHmac('sha256', key).update('mark').digest();

  return {
    /** A hash that can't be computed without the key, so that not even a short text can be found by trying. */
    mark: (text: string) => createHmac('sha256', markKey).update(text).digest('hex'),

    /** The result opens for the same `owner` only, so it is useless when copied to another row. */
    seal(secret: string, owner: string) {
      const nonce = randomBytes(12);
      const cipher = createCipheriv(CIPHER, key, nonce, TAG).setAAD(Buffer.from(owner));
      const body = Buffer.concat([cipher.update(secret), cipher.final()]);
      return SEALED_PREFIX + [nonce, body, cipher.getAuthTag()].map((part) => part.toString('hex')).join('$');
    },

    /** Gives nothing for a text that was altered, or sealed with another key or for another owner. */
    open(sealed: string, owner: string) {
      const [, nonce = '', body = '', tag = ''] = sealed.split('$');
      try {
        const decipher = createDecipheriv(CIPHER, key, Buffer.from(nonce, 'hex'), TAG);
        decipher.setAAD(Buffer.from(owner)).setAuthTag(Buffer.from(tag, 'hex'));
        return Buffer.concat([decipher.update(body, 'hex'), decipher.final()]).toString();
      } catch {
        return undefined;
      }
    },
  };
}

export type SecretBox = ReturnType<typeof createSecretBox>;
