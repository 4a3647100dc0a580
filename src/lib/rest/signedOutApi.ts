import type { QuorvanRestApi } from './QuorvanRestApi';

export type SignupBlockingMessage = { title?: string; message?: string; callToAction?: string; link?: string };

export const getSignupBlockingMessageApi = ({ get }: QuorvanRestApi) => ({
  getSignupBlockingMessage: () =>
    get<SignupBlockingMessage | null | undefined>('/signup-blocking-message/', { skipAuth: true }),
});

/** The server's own bot check. A question takes one answer, right or wrong. */
export const getBotCheckApi = ({ get, post }: QuorvanRestApi) => ({
  getQuestion: () => get<{ id: string; question: string }>('/auth/bot-check/', { skipAuth: true }),
  answer: (data: { id: string; answer: string }) =>
    post<{ captcha_token: string }>('/auth/bot-check/', { data, skipAuth: true }),
});

export const getMailServiceApi = ({ get }: QuorvanRestApi) => ({
  /** Names the page on which a person reads the mails that a household server keeps instead of sending them. */
  getMailService: () => get<{ mailbox?: string }>('/mail-service/', { skipAuth: true }),
});
