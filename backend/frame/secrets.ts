import { createHash, randomBytes } from 'node:crypto';

/** 256 random bits, safe in an address. */
export const newToken = () => randomBytes(32).toString('hex');

/** What is stored in place of a token. A token is looked up by this, so timing tells nothing about the token itself. */
export const hashToken = (token: string) => createHash('sha256').update(token).digest('hex');
